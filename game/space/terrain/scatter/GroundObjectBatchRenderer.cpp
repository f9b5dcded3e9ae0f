/*
 * Keeps the copies of one mesh in a packed list that mirrors a buffer on the card. AddQuad and
 * RemoveQuad only note what comes and goes; Rebuild then fills and closes the holes and records
 * which places changed; Send uploads those, and Render draws what was sent last. Send has to
 * follow Rebuild before the new copies are seen. Since the worker may already move `origin` while
 * drawing goes on, Render uses `sentOrigin`, which changes only in Send.
 */
#include "game/space/terrain/scatter/GroundObjectBatchRenderer.h"

#include <algorithm>
#include <bit>

#include "engine/graphics/ExtraDraw.h"
#include "engine/graphics/Material.h"
#include "engine/graphics/Mesh.h"
#include "engine/graphics/shaders/GpuBuffer.h"
#include "engine/shapes/Shape.h"
#include "engine/shapes/ShapeObject.h"
#include "game/space/terrain/scatter/Clearing.h"
#include "game/space/world/WorldView.h"

namespace {
constexpr double farthestOrigin = 1000;  // metres: beyond it, copies would begin to tremble
constexpr int nearby = 16;               // copies: changes so close to each other are sent in one go
const PropertyName offsetName("_Offset"), upName("_Up"), copiesName("instanceDataBuffer"), clearingName("_Clearing"),
    openName("_Open");
}

GroundObjectBatchRenderer::GroundObjectBatchRenderer(const GroundObjectScatter& scatter, std::size_t mesh)
    : mesh(mesh),
      castsShadows(scatter.instancingMaterial.shadows && scatter.nearest == 0),
      fades(castsShadows && scatter.instancingMaterial.upright > 0),  // boulders don't
      shape(MeshOf(Shapes::Get(scatter.meshes[mesh]))),
      material(std::make_shared<Material>("GroundObject")) {
    const GroundObjectLook& look = scatter.instancingMaterial;
    material->Set("_Nearest", double(scatter.nearest));
    material->Set("_Farthest", double(scatter.loadDistance));
    material->Set("_Tall", double(shape->bounds().highest.y));
    material->Set("_Wide", shape->bounds().size().x / 2);
    material->Set("_Foot", double(look.foot));
    material->Set("_Spread", double(look.spread));
    material->Set("_Thinning", double(scatter.isLast ? look.thinning : 0));
    material->Set("_Soft", double(look.soft));
    material->SetKeyword("MEADOW", look.soft > 0);
    material->Set("_Tint", Colour(look.tint));
}

void GroundObjectBatchRenderer::AddQuad(const QuadID& quad, Patch objects) {
    // Only a quad that is new to the map is queued, or its copies would be packed twice.
    if (patches.try_emplace(quad, objects).second) added.push_back(std::move(objects));
}

void GroundObjectBatchRenderer::RemoveQuad(const QuadID& quad) {
    const auto found = patches.find(quad);
    if (found == patches.end()) return;
    // A patch that goes before the next Rebuild was never packed, and must not be now.
    std::erase(added, found->second);
    for (std::size_t i = 0; i < owners.size(); ++i)
        if (owners[i] == found->second.get()) {
            // The copies themselves stay in the list, and are drawn, until Rebuild has closed the
            // holes and Send has run.
            owners[i] = nullptr;
            holes.push_back(int(i));
        }
    patches.erase(found);
}

void GroundObjectBatchRenderer::Rebuild(const Double3& view) {
    // Every place counts from the origin, so moving it means packing all patches anew. The old
    // holes and owners belong to the old list and go with it.
    if ((view - origin).IsLongerThan(farthestOrigin)) {
        origin = view;
        packed.clear(), owners.clear(), holes.clear(), added.clear();
        for (const auto& [quad, patch] : patches) added.push_back(patch);
    }
    for (const Patch& patch : added) PutIn(*patch);
    added.clear();
    // The last ones move into the holes that are left.
    std::sort(holes.begin(), holes.end(), std::greater());
    for (const int hole : holes) {
        packed[hole] = packed.back();
        owners[hole] = owners.back();
        // This may be a place that the list no longer reaches; Send cuts those off.
        changed.push_back(hole);
        packed.pop_back();
        owners.pop_back();
    }
    holes.clear();
}

void GroundObjectBatchRenderer::PutIn(const GroundObjects& patch) {
    // Subtracted before it is narrowed, so that the large distances from the planet's middle
    // cancel out at full precision.
    const Vector3 from = patch.origin - origin;
    for (InstanceData copy : patch.ofMesh[mesh]) {
        copy.matrix[3] += glm::vec4(from, 0);
        int place = int(packed.size());
        // Holes are used up before the list grows, which leaves the other copies where they are.
        if (holes.empty()) packed.emplace_back(), owners.emplace_back();
        else place = holes.back(), holes.pop_back();
        packed[place] = copy;
        owners[place] = &patch;
        changed.push_back(place);
    }
}

void GroundObjectBatchRenderer::Send() {
    copies = int(packed.size());
    // The list can't have changed its length without an entry here: both growing and shrinking
    // note a place.
    if (changed.empty()) return;
    std::sort(changed.begin(), changed.end());
    sentOrigin = origin;
    material->Set(upName, origin.normalized());
    if (copies && (!buffer || buffer->count < copies)) {
        // Leaves room to grow: 300 copies get a buffer for 1024. A new buffer takes the whole
        // list, so the single changes needn't be sent.
        buffer = std::make_shared<GpuBuffer>(int(std::bit_ceil(2 * unsigned(copies))), sizeof(InstanceData));
        material->Set(copiesName, std::shared_ptr<const GpuBuffer>(buffer));
        buffer->Set(packed);
        return changed.clear();
    }
    const auto all = std::as_bytes(std::span(packed));
    for (std::size_t i = 0; i < changed.size();) {
        const int first = changed[i];
        int end = first;
        while (i < changed.size() && changed[i] <= end + nearby) end = changed[i++] + 1;
        // Places behind the shortened list have nothing to send; a range that lies wholly there
        // comes out empty.
        end = std::min(end, copies);
        if (first < end)
            buffer->Write(all.subspan(first * sizeof(InstanceData), (end - first) * sizeof(InstanceData)), first);
    }
    changed.clear();
}

void GroundObjectBatchRenderer::Render() {
    if (!copies) return;
    const Double3 place = WorldView::FromPlanet_Pos(sentOrigin);
    // The exchange remembers the new place while comparing it with the old, so the material is
    // touched only when the place has moved.
    if (place != std::exchange(drawnAt, place)) material->Set(offsetName, place);
    if (fades) {
        const auto& [middle, radius, open] = Clearing::now;
        material->SetKeyword("CLEARING", open > 0);
        if (open > 0) {
            material->Set(clearingName, glm::vec4(middle.ToVector3(), radius));
            material->Set(openName, open);
        }
    }
    ExtraDraw({.material = material, .mesh = shape, .copies = copies, .castsShadows = castsShadows});
}
