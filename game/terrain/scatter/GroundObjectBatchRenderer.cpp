/*
 * Draws all copies of one mesh of a scatter with a single drawing. Quads add and remove patches of
 * copies, which only marks the buffer as stale; the next Render then rebuilds it once, however
 * many have changed. Places in the buffer are relative to an origin that moves to the viewer when
 * he is too far from it.
 */
#include "game/terrain/scatter/GroundObjectBatchRenderer.h"

#include <bit>

#include "engine/graphics/ExtraDraw.h"
#include "engine/graphics/Material.h"
#include "engine/graphics/Mesh.h"
#include "engine/graphics/shaders/GpuBuffer.h"
#include "engine/shapes/Shape.h"
#include "engine/shapes/ShapeObject.h"
#include "game/world/WorldView.h"

namespace {
constexpr double farthestOrigin = 1000;  // metres: beyond it, copies would begin to tremble
}

GroundObjectBatchRenderer::GroundObjectBatchRenderer(const GroundObjectScatter& scatter, std::size_t mesh)
    : mesh(mesh),
      castsShadows(scatter.instancingMaterial.shadows && scatter.nearest == 0),
      shape(MeshOf(Shapes::Get(scatter.meshes[mesh]))),
      material(std::make_shared<Material>("GroundObject")) {
    const GroundObjectLook& look = scatter.instancingMaterial;
    material->Set("_Nearest", double(scatter.nearest));
    material->Set("_Farthest", double(scatter.loadDistance));
    material->Set("_Tall", double(shape->bounds().highest.y));
    material->Set("_Foot", double(look.foot));
    material->Set("_Spread", double(look.spread));
    material->Set("_Soft", double(look.soft));
    material->Set("_Tint", Colour(look.tint));
}

void GroundObjectBatchRenderer::AddQuad(const QuadID& quad, Patch objects) {
    // A quad that is already there keeps its patch: try_emplace changes nothing then, and the
    // buffer stays as it is.
    isStale |= patches.try_emplace(quad, std::move(objects)).second;
}

void GroundObjectBatchRenderer::RemoveQuad(const QuadID& quad) { isStale |= patches.erase(quad) > 0; }

void GroundObjectBatchRenderer::Rebuild() {
    isStale = false;
    std::vector<InstanceData> all;
    for (const auto& [quad, objects] : patches) {
        // Subtracted before it becomes a Vector3, so only the short way between the two origins is
        // rounded. The patch itself stays relative to its own origin, which is why copies are
        // moved and not the originals.
        const Vector3 from = objects->origin - origin;
        for (InstanceData copy : objects->ofMesh[mesh]) {
            copy.matrix[3] += glm::vec4(from, 0);
            all.push_back(copy);
        }
    }
    copies = int(all.size());
    if (all.empty()) return buffer.reset();
    // Room grows by powers of two: 100 copies get space for 128, so 28 more need no new buffer. It
    // shrinks only when no copies are left and the buffer is dropped.
    if (!buffer || buffer->count < copies)
        buffer = std::make_shared<GpuBuffer>(int(std::bit_ceil(unsigned(copies))), int(sizeof(InstanceData)));
    buffer->Set(all);
}

void GroundObjectBatchRenderer::Render(const Double3& view) {
    // Has to come before Rebuild, which places the copies relative to the new origin; _Offset
    // below must be that same origin.
    if ((view - origin).IsLongerThan(farthestOrigin)) {
        origin = view;
        isStale = true;
    }
    if (isStale) Rebuild();
    if (!copies) return;
    ExtraDrawing drawing{.material = material, .mesh = shape, .copies = copies, .castsShadows = castsShadows};
    drawing.values.Set("instanceDataBuffer", std::shared_ptr<const GpuBuffer>(buffer));
    drawing.values.Set("_Offset", WorldView::FromPlanet_Pos(origin));
    drawing.values.Set("_Up", view.normalized());
    ExtraDraw(std::move(drawing));
}
