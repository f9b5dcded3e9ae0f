// What a part is to wind, water and other bodies.
#include <algorithm>

#include "engine/graphics/SkinnedRenderer.h"
#include "engine/physics/Collider.h"
#include "game/ships/aero/DragModule.h"
#include "game/ships/aero/reentry/ReentryColliders.h"
#include "game/ships/aero/water/PartWater.h"
#include "game/ships/parts/Part.h"
#include "game/tools/core/scene/SceneState.h"

// Wind and water matter in a world alone. Elsewhere, colliders that only the wind meets are in the way.
void Part::SetupColliders() {
    if (!SceneState::IsWorldScene()) {
        for (Collider* collider : object().GetAllBelow<Collider>(true))
            if (collider->object().name.starts_with("Drag")) collider->DestroyNow();
        return;
    }
    const PartColliderUtility::Meshes meshes = PartColliderUtility::GetColliderMeshes(*this, true);
    if (DragModule* drag = DragModule::Of(*this)) drag->InitializeDrag(meshes.drag);
    reentryCollider = std::make_shared<ReentryColliders>();
    reentryCollider->CreateColliders(meshes.drag);
    waterCollider = std::make_shared<PartWater>();
    waterCollider->CreateColliders(meshes.water);
}

void Part::SetCollidersEnabled(bool enabled) {
    for (Collider* collider : object().GetAllBelow<Collider>(true)) collider->SetEnabled(enabled);
}

float Part::GetPartSize() const {
    double size = 0;
    for (const Collider* collider : object().GetAllBelow<Collider>())
        if (collider->IsEnabled()) size = std::max(size, collider->worldBox().size().magnitude());
    return float(size);
}

std::vector<Renderer*> Part::visualMeshes() const {
    std::vector<Renderer*> meshes = object().GetAllBelow<Renderer>(true);
    // Whoever sits in it is no part of it.
    std::erase_if(meshes, [](const Renderer* mesh) {
        return mesh->object().layer == Layer::ColliderMesh || dynamic_cast<const SkinnedRenderer*>(mesh);
    });
    return meshes;
}
