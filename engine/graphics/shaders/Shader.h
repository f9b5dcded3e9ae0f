// A way of drawing surfaces, read from content/shaders/NAME.glsl:
//
//   #property colour _Color #FFFFFF        also: float, int, vector, matrix, texture, textures, cube, volume;
//   #property texture _MainTex white       float[8], vector[8], matrix[8] without a default
//   #keywords STRIPED                      each is a #define where it is on, in the material or globally
//   #queue solid                           or cutout, transparent, a number
//   #pass                                  may be left out when there is only one
//   #blend off | alpha | premultiplied | add | multiply
//   #depth on | test | always | off        test: without writing; always: without testing
//   #cull back | front | off
//   #stencil equal 1 keep                  comparison, reference, then keep, replace, raise, lower or zero
//   #write rgba                            or fewer, or none
//   #vertex                                left out: SurfaceVertex.glsl
//   #fragment
//   #compute                               a kernel, in place of both: see ComputeShader.h
//
// Lines before the first pass belong to all passes, lines before #vertex to both stages. #include "File.glsl" looks
// beside the shader, then in include/. Buffers and images need no #property: `buffer Points { ... }` and
// `uniform image2D result` take what is set as "Points" and "result". What every shader knows stands in
// Engine.glsl.
#pragma once

#include <string>
#include <string_view>
#include <vector>

#include "engine/graphics/shaders/PropertyBlock.h"

struct ShaderPass;

enum class PropertyType : std::uint8_t {
    Float,
    Int,
    Vector,
    Matrix,
    Texture,
    TextureArray,
    Cube,
    Volume,
    Buffer,
    Image
};

struct ShaderProperty {
    PropertyName name;
    PropertyType type;
    int count = 1;           // more: an array
    PropertyValue fallback;  // what it is when nobody sets it
    int place = 0;           // bytes in the block of values, or the number among its kind
    bool IsTexture() const { return type >= PropertyType::Texture; }  // or a buffer or image
};

class Shader {
public:
    // A missing or broken one is logged once, and everything drawn with it stands out by its loud colour.
    static const Shader& Find(std::string_view name);
    static const Shader& Make(std::string_view name, std::string_view text);  // without a file; found by its name

    const std::string& name() const { return title; }
    int queue() const { return place; }
    const std::vector<ShaderProperty>& properties() const { return values; }
    bool HasKeyword(std::string_view keyword) const;
    int passCount() const;

    Shader(Shader&&) noexcept;
    ~Shader();

private:
    Shader();
    friend class ShaderFile;
    friend class Programs;
    std::string title;
    int place = 2000;
    std::vector<ShaderProperty> values;
    int blockSize = 0;  // bytes of all values but textures
    std::vector<std::string> keywords;
    std::uint64_t lampBit = 0, lightBits = 0;  // of the keywords that tell what light there is
    std::vector<ShaderPass> passes;
};
