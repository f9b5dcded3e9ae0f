/*
 * Reads each shader once by name and keeps it for the rest of the program.
 */
#include "engine/graphics/Shader.h"

#include "engine/graphics/drawing/ShaderFile.h"
#include "engine/log/Log.h"

Shader::Shader() = default;
Shader::Shader(Shader&&) noexcept = default;
Shader::~Shader() = default;

const Shader& Shader::Find(std::string_view name) {
    // A map's entries don't move when others are added, so references handed out stay valid.
    static std::map<std::string, Shader, std::less<>> known;
    if (const auto found = known.find(name); found != known.end()) return found->second;
    try {
        return known.emplace(name, ShaderFile::Read(name)).first->second;
    } catch (const std::exception& error) {
        Log::Error("Shader \"" + std::string(name) + "\": " + error.what());
        // Nothing is left to fall back on if the replacement itself can't be read.
        if (name == "Missing") throw;
        // Kept under the name asked for, so the failure is logged once and not tried again.
        return known.emplace(name, ShaderFile::Read("Missing")).first->second;
    }
}

int Shader::passCount() const { return int(passes.size()); }

bool Shader::HasKeyword(std::string_view keyword) const {
    return std::find(keywords.begin(), keywords.end(), keyword) != keywords.end();
}
