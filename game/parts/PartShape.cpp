// What a part is to wind, water and other bodies.
#include <algorithm>

#include "engine/graphics/Renderer.h"
#include "engine/log/Log.h"
#include "engine/physics/Collider.h"
#include "game/aero/DragModule.h"
#include "game/core/scene/SceneState.h"
#include "game/parts/Part.h"

// Colliders for the wind alone have no place among solid ones: in a world the drag takes their shape first,
// elsewhere nobody wants them.
void Part::SetupColliders() {
    if (SceneState::IsWorldScene() && GetModuleCount<DragModule>() != 1)
        Log::Error("Part " + object().name + " has " + std::to_string(GetModuleCount<DragModule>()) +
                   " drag modules. It should have a single one.");
    for (Collider* collider : object().GetAllBelow<Collider>(true))
        if (collider->object().name.starts_with("Drag")) collider->DestroyNow();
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
    std::erase_if(meshes, [](const Renderer* mesh) { return mesh->object().layer == Layer::ColliderMesh; });
    return meshes;
}

void Part::Load(bool loaded) {
    if (!loaded) LoadWaterColliders(false);
}

void Part::LoadWaterColliders(bool) {}  // begins when there is water
