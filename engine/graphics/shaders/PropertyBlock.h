// Named values for shaders. Materials are made of them; renderers and the whole program can hold some, too.
// A value comes from the first of these that sets it: the renderer's block for that material, the renderer's block,
// the material, the global block, the default in the shader's file.
#pragma once

#include <memory>
#include <string_view>
#include <variant>
#include <vector>

#include <glm/mat4x4.hpp>

#include "engine/graphics/Colour.h"
#include "engine/math/Double3.h"

class GpuBuffer;
class Texture;

// A property's name, known by its number. Keep one as a constant where a name is used every frame.
class PropertyName {
public:
    template <class T>
    requires(std::is_convertible_v<const T&, std::string_view>) PropertyName(const T& text) : number(Number(text)) {}
    std::string_view text() const;
    auto operator<=>(const PropertyName&) const = default;

private:
    static int Number(std::string_view text);
    int number;
};

using TexturePointer = std::shared_ptr<const Texture>;
using BufferPointer = std::shared_ptr<const GpuBuffer>;
using PropertyValue = std::variant<glm::vec4, Colour, int, glm::mat4, TexturePointer, BufferPointer, std::vector<float>,
                                   std::vector<glm::vec4>, std::vector<glm::mat4>>;

class PropertyBlock {
public:
    void Set(PropertyName name, double value) { Put(name, glm::vec4(float(value), 0, 0, 0)); }
    void Set(PropertyName name, int value) { Put(name, value); }
    void Set(PropertyName name, const Vector2& value) { Put(name, glm::vec4(value, 0, 0)); }
    void Set(PropertyName name, const Vector3& value) { Put(name, glm::vec4(value, 0)); }
    void Set(PropertyName name, const Double3& value) { Set(name, value.ToVector3()); }
    void Set(PropertyName name, const glm::vec4& value) { Put(name, value); }
    void Set(PropertyName name, const Colour& value) { Put(name, value); }
    void Set(PropertyName name, const glm::mat4& value) { Put(name, value); }
    void Set(PropertyName name, TexturePointer value) { Put(name, std::move(value)); }
    void Set(PropertyName name, BufferPointer value) { Put(name, std::move(value)); }
    void Set(PropertyName name, std::vector<float> value) { Put(name, std::move(value)); }
    void Set(PropertyName name, std::vector<glm::vec4> value) { Put(name, std::move(value)); }
    void Set(PropertyName name, std::vector<glm::mat4> value) { Put(name, std::move(value)); }

    const PropertyValue* Find(PropertyName name) const;  // null when it is not set here
    float Number(PropertyName name) const;               // 0, zero or none when it is not set here
    glm::vec4 Vector(PropertyName name) const;
    Colour ColourOf(PropertyName name) const;
    TexturePointer TextureOf(PropertyName name) const;

    void Remove(PropertyName name);
    void Clear();
    bool IsEmpty() const { return values.empty(); }
    std::uint32_t version() const { return changes; }  // rises with every change

private:
    void Put(PropertyName name, PropertyValue value);
    std::vector<std::pair<PropertyName, PropertyValue>> values;  // by name's number
    std::uint32_t changes = 1;
};

template <> struct FieldForm<PropertyBlock> : CopiedForm<PropertyBlock> {};
