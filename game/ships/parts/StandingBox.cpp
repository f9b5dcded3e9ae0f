/*
 * Merges the world boxes of the unmarked colliders below each part, then adds the lowest point of
 * each wheel. Marked colliders don't count.
 */
#include "game/ships/parts/StandingBox.h"

#include "engine/physics/Collider.h"
#include "game/ships/parts/Part.h"
#include "game/ships/parts/gear/WheelModule.h"

Bounds StandingBox(const std::vector<Part*>& parts) {
    Bounds all;
    for (const Part* part : parts) {
        part->object().ForEachBelow<Collider>([&](const Collider& collider) {
            if (!collider.IsMarked()) all.Add(collider.worldBox());
        });
        for (const WheelModule* wheel : part->GetModules<WheelModule>()) all.Add(wheel->LowestPoint());
    }
    return all;
}
