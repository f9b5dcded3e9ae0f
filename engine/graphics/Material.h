// How a surface looks: a shader and the values it is drawn with. Shared by many renderers;
// a copy takes values, keywords and queue with it.
//
//   auto paint = std::make_shared<Material>("Standard");
//   paint->Set("_Color_1", Colour::FromHex("#E9E6DF"));
#pragma once

#include <optional>
#include <set>
#include <string>

#include "engine/graphics/shaders/PropertyBlock.h"

class Shader;

class Material : public PropertyBlock {
public:
    explicit Material(std::string_view shader);
    explicit Material(const Shader& shader) : surface(&shader) {}

    std::string name;
    const Shader& shader() const { return *surface; }
    void SetShader(std::string_view name);

    // A keyword counts when it is on here or globally (engine/graphics/Graphics.h).
    void SetKeyword(std::string_view keyword, bool on = true);
    bool HasKeyword(std::string_view keyword) const;

    // Lower is drawn first: 2000 solid, 2450 with holes, 3000 see-through. Else as the shader says.
    std::optional<int> ownQueue;
    int queue() const;

private:
    const Shader* surface;
    std::set<std::string, std::less<>> keywords;
};
