// Draws something in this frame without a scene object: effects whose corners a shader makes from buffers,
// forests of equal meshes. Ask again in every frame.
//
//   ExtraDraw({.material = plasma, .values = block, .corners = quads * 6, .camera = worldCamera});
//   ExtraDraw({.material = trees, .values = matrices, .mesh = tree, .copies = 5000, .castsShadows = true});
//
// The shader tells corners and copies apart by gl_VertexID and gl_InstanceID.
#pragma once

#include <memory>

#include "engine/graphics/shaders/PropertyBlock.h"
#include "engine/math/Bounds.h"
#include "engine/scene/Ref.h"

class Camera;
class Material;
class Mesh;

struct ExtraDrawing {
    std::shared_ptr<const Material> material;
    PropertyBlock values;              // of this drawing alone
    std::shared_ptr<const Mesh> mesh;  // or, without one:
    int corners = 0;                   // of triangles
    int copies = 1;
    Ref<Camera> camera;  // the only one that draws it; none: all
    int layer = 0;
    Bounds bounds;  // in the world; empty: always drawn
    bool castsShadows = false;
};

void ExtraDraw(ExtraDrawing drawing);
const std::vector<ExtraDrawing>& ExtraDrawings();  // of this frame
