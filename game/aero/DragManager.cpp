/*
 * Adds up the drag of a rocket in two steps. OnSetParts picks the parts that stand in the wind and
 * stores them in the rocket's dragParts; GetDrag then goes through that list for a given flow and
 * takes off the faces hidden by joints. The list is only as fresh as the last OnSetParts.
 */
#include "game/aero/DragManager.h"

#include <algorithm>

#include "engine/log/Log.h"
#include "game/aero/DragCoverArea.h"
#include "game/parts/PartsLoader.h"
#include "game/rockets/Rocket.h"

namespace {
std::vector<const DragCoverArea*> CoversOf(const Rocket& rocket) {
    std::vector<const DragCoverArea*> covers;
    for (const Part* part : rocket.jointGroup.parts)
        part->object().ForEachBelow<DragCoverArea>(
            [&](const DragCoverArea& cover) {
                if (!cover.IsMarked()) covers.push_back(&cover);
            },
            true);
    return covers;
}

// The face under a joint is out of the wind. In the units of the part's faces, which PartsLoader enlarges.
DragSample CoveredBy(const Magnet& joint, const Transform& part, const Vector3& flow) {
    const Vector3 direction = part.VectorToWorld(Double3(joint.direction)) / PartsLoader::partScale;
    // The area goes in as a negative, so adding this sample takes away from what the part's own
    // module counted.
    return Face::Evaluate(flow, part.PointToWorld(Double3(joint.occupiedAreaPos)), direction, -joint.occupiedArea);
}
}

void DragManager::OnSetParts(Rocket& rocket) {
    // The covers are gathered from all parts first, because a cover on one part may enclose any
    // other.
    const auto covers = CoversOf(rocket);
    rocket.dragParts.clear();
    for (Part* part : rocket.jointGroup.parts) {
        DragModule* module = DragModule::Of(*part);
        if (!module) continue;
        const bool covered =
            std::ranges::any_of(covers, [&](const DragCoverArea* cover) { return cover->IsFullyEnclosed(*module); });
        if (!covered) rocket.dragParts.push_back({part, module});
    }
}

DragSample DragManager::GetDrag(const Rocket& rocket, const Vector3& flow) {
    DragSampleSum total;
    for (const DragPart& one : rocket.dragParts) {
        const Part* part = one.part.get();
        const DragModule* module = one.module.get();
        // A part or module may have gone since the list was made.
        if (!part || !module) continue;
        DragSampleSum sum;
        sum.Add(module->GetDrag(flow));
        for (const Magnet& joint : part->magnetData)
            if (joint.occupied && !std::isnan(joint.occupiedArea)) sum.Add(CoveredBy(joint, part->transform(), flow));
        // Each part gets its own sum, so the log can name the one that falls below zero. Its
        // sample still counts in the total.
        const DragSample sample = sum.ToSample();
        if (sample.weight < 0)
            Log::Error("Part " + part->object().name + " has negative drag: " + std::to_string(sample.weight));
        total.Add(sample);
    }
    return total.ToSample();
}
