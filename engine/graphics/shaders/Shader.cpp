/*
 * Keeps shaders in one map by name, reads a file at the first request for it, and hands out
 * references that stay valid because a map does not move its elements.
 */
#include "engine/graphics/shaders/Shader.h"

#include "engine/graphics/shaders/ShaderFile.h"
#include "engine/log/Log.h"

// These stand here because ShaderPass is complete only with ShaderFile.h.
Shader::Shader() = default;
Shader::Shader(Shader&&) noexcept = default;
Shader::~Shader() = default;

namespace {
std::map<std::string, Shader, std::less<>>& Known() {
    static std::map<std::string, Shader, std::less<>> known;
    return known;
}
}

const Shader& Shader::Find(std::string_view name) {
    if (const auto found = Known().find(name); found != Known().end()) return found->second;
    try {
        return Known().emplace(name, ShaderFile::Read(name)).first->second;
    } catch (const std::exception& error) {
        Log::Error("Shader \"" + std::string(name) + "\": " + error.what());
        // Without Missing there is nothing to fall back on. Other names keep a Missing of their
        // own, so they are not read again.
        if (name == "Missing") throw;
        return Known().emplace(name, ShaderFile::Read("Missing")).first->second;
    }
}

const Shader& Shader::Make(std::string_view name, std::string_view text) {
    return Known().emplace(name, ShaderFile::Parse(name, text)).first->second;
}

int Shader::passCount() const { return int(passes.size()); }

bool Shader::HasKeyword(std::string_view keyword) const {
    return std::find(keywords.begin(), keywords.end(), keyword) != keywords.end();
}
