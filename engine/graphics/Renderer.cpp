#include "engine/graphics/Renderer.h"

#include "engine/scene/SceneObject.h"

#include "engine/fields/Fields.h"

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
    drawn[place] = drawn.back();
    drawn[place]->place = place;
    drawn.pop_back();
}

Material& Renderer::OwnMaterial(int index) {
    own.resize(std::max(own.size(), std::size_t(index) + 1));
    std::shared_ptr<Material>& material = materials[index];
    if (own[index] != material.get()) material = std::make_shared<Material>(*material);
    own[index] = material.get();
    return *material;
}

const PropertyBlock& Renderer::block(int material) const {
    return material < int(valuesOfMaterials.size()) ? valuesOfMaterials[material] : noValues;
}

void Renderer::SetBlock(int material, PropertyBlock block) {
    valuesOfMaterials.resize(std::max(valuesOfMaterials.size(), std::size_t(material) + 1));
    valuesOfMaterials[material] = std::move(block);
}

Bounds Renderer::bounds() const { return mesh ? mesh->bounds().MovedBy(transform().localToWorld()) : Bounds(); }
