/*
 * Keeps the list of enabled renderers and answers what the drawing needs of each: its bounds, its
 * values and whether a camera sees it. A renderer outside any LODGroup is shown to every camera.
 */
#include "engine/graphics/Renderer.h"

#include "engine/scene/SceneObject.h"

#include "engine/fields/Fields.h"
#include "engine/graphics/LODGroup.h"
#include "engine/graphics/drawing/Missing.h"

DEFINE_FIELDS_UNSAVED(Renderer, (castsShadows, sortingOrder), (mesh, materials, values, valuesOfMaterials))
COMPONENT(Renderer)

namespace {
std::vector<Renderer*> drawn;
const PropertyBlock noValues;
}

const std::vector<Renderer*>& Renderer::All() { return drawn; }

void Renderer::OnEnabled() {
    place = drawn.size();
    drawn.push_back(this);
}

void Renderer::OnDisabled() {
    // The last renderer moves into the gap, which saves shifting the rest but changes the order of
    // All(). Leaving place 1 of five, entry 4 moves to 1 and must learn its new place, or its own
    // removal would hit another.
    drawn[place] = drawn.back();
    drawn[place]->place = place;
    drawn.pop_back();
}

const PropertyBlock& Renderer::block(int material) const {
    return material < int(valuesOfMaterials.size()) ? valuesOfMaterials[material] : noValues;
}

void Renderer::SetBlock(int material, PropertyBlock block) {
    // Grows to reach this material and never shrinks; blocks in between are empty.
    valuesOfMaterials.resize(std::max(valuesOfMaterials.size(), std::size_t(material) + 1));
    valuesOfMaterials[material] = std::move(block);
}

bool Renderer::IsShownTo(const Camera& camera) const { return !group || group->Shows(*this, camera); }

Bounds Renderer::bounds() const {
    // With materials but no mesh, the mesh that stands in for it gives the bounds.
    if (!mesh && materials.empty()) return {};
    return (mesh ? *mesh : MissingMesh()).bounds().MovedBy(transform().localToWorld());
}
