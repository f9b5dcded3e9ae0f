// Draws any mesh in the interface. Its places are canvas units from the element's pivot; turn and scale count.
// A mesh that is rebuilt in place shows at once. For shaders with #include "InterfaceMesh.glsl".
#pragma once

#include "engine/canvas/Graphic.h"

class Material;
class Mesh;

class UIMeshRenderer : public Graphic {
public:
    static const FieldList& Fields();
    std::shared_ptr<Mesh> mesh;
    std::shared_ptr<Material> material;  // none: the mesh's own colours, tinted
    bool maskable = true;                // off: masks above it hide nothing of it

    bool TakeChanges() override;
    void Paint(Painter&) const override {}
    Picture OwnPicture() const override { return {.material = material.get(), .mesh = mesh.get(), .clips = maskable}; }

private:
    std::tuple<Colour, std::shared_ptr<Mesh>, std::shared_ptr<Material>, bool> painted;
};
