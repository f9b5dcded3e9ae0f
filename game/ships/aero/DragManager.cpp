#include "game/ships/aero/DragManager.h"

#include <algorithm>

#include "engine/log/Log.h"
#include "game/ships/aero/DragCoverArea.h"
#include "game/ships/parts/PartsLoader.h"
#include "game/ships/rockets/Rocket.h"

namespace {
constexpr float roundedOff = 0.1f;  // m² that a disc has over a collider with corners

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

// The faces under a part's joints are out of the wind. Their size is in the part's own units, which PartsLoader
// enlarges.
void TakeAwayJoints(const Part& part, const Transform& space, std::vector<Face>& faces) {
    const Transform& place = part.transform();
    for (const Magnet& joint : part.magnetData)
        if (joint.occupied && !std::isnan(joint.occupiedArea))
            faces.push_back(
                {space.PointToLocal(place.PointToWorld(Double3(joint.occupiedAreaPos))),
                 space.DirectionToLocal(place.VectorToWorld(Double3(joint.direction))) / PartsLoader::partScale,
                 -joint.occupiedArea});
}

DragSample Sum(const std::vector<Face>& faces, const Vector3& localFlow) {
    DragSampleSum sum;
    for (const Face& face : faces) sum.Add(face.Evaluate(localFlow));
    return sum.ToSample();
}

// A joint larger than the face it covers: its part would push itself ahead.
void ReportNegativeDrag(const Part& part, const std::vector<Face>& faces) {
    float least = 0;
    for (const Double3& way : {Double3::right, Double3::up, Double3::forward})
        for (const double side : {-1.0, 1.0}) least = std::min(least, Sum(faces, way * side).weight);
    if (least < -roundedOff) Log::Error("Part " + part.object().name + " has negative drag: " + std::to_string(least));
}

RocketDrag DragOf(const Rocket& rocket) {
    const auto covers = CoversOf(rocket);
    const Transform& space = rocket.partHolder->transform;
    RocketDrag drag;
    for (const Part* part : rocket.jointGroup.parts) {
        DragModule* module = DragModule::Of(*part);
        if (!module) continue;
        const bool covered =
            std::ranges::any_of(covers, [&](const DragCoverArea* cover) { return cover->IsFullyEnclosed(*module); });
        if (covered) continue;
        std::vector<Face> faces;
        const bool isFixed = module->AddFixedFaces(space, faces);
        if (!isFixed) drag.own.emplace_back(module);
        TakeAwayJoints(*part, space, faces);
        if (isFixed) ReportNegativeDrag(*part, faces);
        drag.fixed.insert(drag.fixed.end(), faces.begin(), faces.end());
    }
    return drag;
}
}

// Parts still learn from each other what they cover when a rocket takes them on: it waits until the wind asks.
void DragManager::OnSetParts(Rocket& rocket) { rocket.drag.reset(); }

DragSample DragManager::GetDrag(const Rocket& rocket, const Vector3& flow) {
    const Transform& space = rocket.partHolder->transform;
    const Vector3 localFlow = space.DirectionToLocal(Double3(flow));
    if (!rocket.drag) rocket.drag = DragOf(rocket);
    DragSampleSum fixed, total;
    for (const Face& face : rocket.drag->fixed) fixed.Add(face.Evaluate(localFlow));
    total.Add(fixed.ToWorldSample(space));
    for (const Ref<DragModule>& module : rocket.drag->own)
        if (module) total.Add(module->GetDrag(flow));
    return total.ToSample();
}
