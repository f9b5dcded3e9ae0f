/*
 * Ties a shader to its own values, keywords and queue. The shader is only pointed to: Shader::Find
 * keeps the ones it returns.
 */
#include "engine/graphics/Material.h"

#include "engine/graphics/shaders/Shader.h"

Material::Material(std::string_view shader) : surface(&Shader::Find(shader)) {}

void Material::SetShader(std::string_view name) { surface = &Shader::Find(name); }

void Material::SetKeyword(std::string_view keyword, bool on) {
    if (on) keywords.emplace(keyword);
    else if (const auto found = keywords.find(keyword); found != keywords.end()) keywords.erase(found);
}

bool Material::HasKeyword(std::string_view keyword) const { return keywords.contains(keyword); }

// Asked afresh each time, so without an own queue a change of shader changes the order too.
int Material::queue() const { return ownQueue.value_or(surface->queue()); }
