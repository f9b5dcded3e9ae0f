/*
 * Swaps the materials of a renderer for their waiting looks and back. Two maps lead from a
 * material to its look and from the look to its original, so renderers that share a material also
 * share the look.
 */
#include "game/screens/build/tools/MaterialSets.h"

#include <map>

#include "engine/graphics/Renderer.h"
#include "engine/graphics/shaders/Shader.h"
#include "engine/graphics/shaders/ShaderText.h"

namespace {
const std::string ending = "_Waiting";  // of the shaders for it

using Counterparts = std::map<std::shared_ptr<Material>, std::shared_ptr<Material>>;
Counterparts waiting, normal;

bool HasCounterpart(const Material& material) {
    // Remembers the answer by shader name, so the file is looked up once for each name.
    static std::map<std::string, bool> known;
    const std::string& name = material.shader().name();
    const auto [found, isNew] = known.emplace(name, false);
    if (isNew) found->second = !ShaderText::FileOf(name + ending + ".glsl").empty();
    return found->second;
}

std::shared_ptr<Material> WaitingLookOf(const std::shared_ptr<Material>& material) {
    // A look that is already waiting is returned as it is, so hiding a mesh twice does no harm.
    if (normal.contains(material) || !HasCounterpart(*material)) return material;
    std::shared_ptr<Material>& look = waiting[material];
    if (!look) {
        look = std::make_shared<Material>(*material);
        look->SetShader(material->shader().name() + ending);
        // Without this entry the way back in NormalLookOf would be lost.
        normal[look] = material;
    }
    return look;
}

std::shared_ptr<Material> NormalLookOf(const std::shared_ptr<Material>& material) {
    const auto found = normal.find(material);
    return found == normal.end() ? material : found->second;
}
}

void MaterialSets::Show(Renderer& mesh, bool active) {
    for (std::shared_ptr<Material>& material : mesh.materials)
        material = active ? NormalLookOf(material) : WaitingLookOf(material);
    mesh.castsShadows = active;
}
