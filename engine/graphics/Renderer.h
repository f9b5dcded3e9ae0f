// Draws a mesh where its object is, with one material for each of the mesh's sub-meshes.
// Disabled, it is not drawn. Where there are materials and no mesh, or too few materials, something is missing:
// that shows in a loud colour, and the log says so once.
#pragma once

#include "engine/graphics/Material.h"
#include "engine/graphics/Mesh.h"
#include "engine/scene/Component.h"

class Camera;
class LODGroup;

class Renderer : public Component {
public:
    static const FieldList& Fields();

    std::shared_ptr<Mesh> mesh;
    std::vector<std::shared_ptr<Material>> materials;  // shared; compare and swap them freely

    // Values of this renderer only. Setting a block replaces the old one: read, change and write back to keep it.
    const PropertyBlock& block() const { return values; }
    void SetBlock(PropertyBlock block) { values = std::move(block); }
    const PropertyBlock& block(int material) const;
    void SetBlock(int material, PropertyBlock block);

    bool castsShadows = true;
    int sortingOrder = 0;  // among see-through things: lower is drawn first, whatever the distance

    virtual Bounds bounds() const;               // in the world
    bool IsShownTo(const Camera& camera) const;  // or another level of detail is: see LODGroup.h

    static const std::vector<Renderer*>& All();  // that are drawn

protected:
    void OnEnabled() override;
    void OnDisabled() override;
    virtual void BeforeDrawing() {}  // the last chance to change the mesh

private:
    friend class SceneDrawing;
    friend class LODGroup;
    const LODGroup* group = nullptr;
    PropertyBlock values;
    std::vector<PropertyBlock> valuesOfMaterials;
    std::size_t place = 0;  // in All()
};
