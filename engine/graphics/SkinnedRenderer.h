// Draws a mesh that bends with bones. The mesh is made for the bones at rest: unturned, each at its joint. Its second
// coordinates tell which bones hold a corner: see Skin.h. Its materials need a shader that reads them: Suit.glsl.
#pragma once

#include "engine/graphics/Renderer.h"

class SkinnedRenderer : public Renderer {
public:
    static const FieldList& Fields();

    std::vector<Ref<SceneObject>> bones;
    std::vector<Double3> joints;  // where they are in the mesh
    double reach = 1;             // metres from the first bone, in whatever pose

    Bounds bounds() const override;

protected:
    void BeforeDrawing() override;
};
