// Reads the text of a shader: properties, passes and the code of their stages.
#pragma once

#include <map>
#include <memory>

#include "engine/graphics/GpuName.h"
#include "engine/graphics/Shader.h"
#include "engine/graphics/drawing/PassState.h"

// Code with its origin: `#line` marks lead back to the files, by their place in `files`.
struct ShaderCode {
    std::string shared, vertex, fragment, compute;
};

struct ShaderPass {
    std::string name;
    PassState state;
    ShaderCode code;
    mutable std::map<std::uint64_t, GpuName> programs;  // by the keywords that are on
};

class ShaderFile {
public:
    // Throws with file and line.
    static Shader Read(std::string_view name);
    static Shader Parse(std::string_view name, std::string_view text);

    static std::string CodeOf(const std::string& file);  // plain, with `#line` marks
    static const std::string& FileName(int number);      // of a `#line` mark
};
