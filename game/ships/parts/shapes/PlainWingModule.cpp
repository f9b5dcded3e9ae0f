/*
 * Stretches a template mesh and its colliders into the wing that the measures describe. Initialize
 * must run first, as it keeps the unstretched shapes from which every BuildMeshes starts. Dragging
 * a handle changes the measures and then rebuilds.
 */
#include "game/ships/parts/shapes/PlainWingModule.h"

#include <algorithm>

#include "engine/graphics/Renderer.h"
#include "engine/physics/Collider.h"
#include "game/ships/parts/Part.h"
#include "game/ships/parts/SavedValues.h"

COMPONENT(PlainWingModule)

void PlainWingModule::Initialize() {
    // Kept apart from the drawn mesh: stretching an already stretched one would add up with every
    // pull.
    if (const Renderer* renderer = object().Get<Renderer>()) templateMesh = renderer->mesh;
    for (ConvexCollider* collider : object().GetAllBelow<ConvexCollider>(true))
        solids.push_back({collider, collider->hull});
    BuildMeshes();
}

// y is the share of the span.
Vector3 PlainWingModule::Stretched(const Vector3& point) const {
    // Halfway out, a chord of 2 at the base and 1 at the tip gives 1.5. Points beyond either end
    // keep that end's chord, but their y still grows with the span.
    const float share = std::clamp(point.y, 0.0f, 1.0f), size = std::lerp(baseSize(), tipSize(), share);
    const float middle = std::lerp(base_Forward + base_Backward, tip_Forward + tip_Backward, share) / 2;
    return {point.x * size + middle, point.y * width, point.z * size};
}

void PlainWingModule::BuildMeshes() {
    if (templateMesh) {
        MeshData data = templateMesh->data();
        for (Vector3& position : data.positions) position = Stretched(position);
        data.normals.clear();  // worked out anew
        // Needs the stretched positions, so it comes after the loop.
        LaySheets(data);
        object().Get<Renderer>()->mesh = std::make_shared<Mesh>(std::move(data));
    }
    for (const Solid& solid : solids) {
        if (!solid.collider) continue;
        std::vector<Double3> points;
        for (const Double3& point : solid.templateHull.points()) points.emplace_back(Stretched(point));
        solid.collider->hull = Hull(std::move(points));
        // The collider takes up its new hull here.
        solid.collider->Reshape();
    }
}

std::vector<ShapeAnchor> PlainWingModule::GetShapeAnchors() {
    // Looks up the wing in the part it is given and not in this one, so the same step works on
    // each symmetric twin.
    return AnchorsOf(*this, object(), [](Part& part, Handle handle, float step) {
        if (PlainWingModule* wing = part.GetModule<PlainWingModule>()) {
            wing->Pull(handle, step);
            wing->BuildMeshes();
        }
    });
}

SavedValues PlainWingModule::Saved() { return SavedMeasures(); }

void PlainWingModule::SetValues(const Texts& texts) {
    // Measures that make no wing are refused as a whole: all the old ones come back, not just the
    // bad one.
    const WingShape before = *this;
    I_PartVariables::SetValues(texts);
    if (!IsWing()) static_cast<WingShape&>(*this) = before;
}
