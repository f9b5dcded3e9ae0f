/*
 * Adds up drag samples, merges faces that look the same way, and carries faces and flows between
 * spaces. Weights may be negative, since faces under joints take away.
 */
#include "game/ships/aero/DragFace.h"

#include <algorithm>

#include "engine/log/Log.h"
#include "engine/scene/Transform.h"

namespace {
constexpr float nothing = 0.001f;

float Rounded(float value) { return float(std::nearbyint(double(value) * 10000) / 10000); }
}

DragSample DragSampleSum::ToSample() const {
    // Near zero there is no meaningful centre, and the division would throw it far off. A clearly
    // negative sum is kept.
    return std::abs(weight) < nothing ? DragSample{} : DragSample{weight, position / weight};
}

DragSample DragSampleSum::ToWorldSample(const Transform& space) const {
    const DragSample local = ToSample();
    return local.weight == 0 ? local : DragSample{local.weight, space.PointToWorld(Double3(local.position))};
}

void FaceCollector::AddFace(const Face& face) {
    if (face.area == 0) return Log::Warning("Face area is 0, skipping");
    const Vector3 direction{Rounded(face.dir.x), Rounded(face.dir.y), Rounded(face.dir.z)};
    const auto known = std::ranges::find(directions, direction);
    // `directions` and `faces` grow together, so that one index serves both. The rounded direction
    // is only for comparing: the face keeps its exact one.
    if (known == directions.end()) {
        directions.push_back(direction);
        faces.push_back(face);
        return;
    }
    Face& held = faces[known - directions.begin()];
    // The position must come before the area, as it needs the old one. Area 1 at x = 0 and area 3
    // at x = 4 meet at x = 3.
    held.pos = (held.pos * held.area + face.pos * face.area) / (held.area + face.area);
    held.area += face.area;
}

Face Face::MovedTo(const Transform& space, const Transform& from) const {
    // The axes are brought to length 1, so that an uneven scale doesn't tilt the direction. The
    // area is taken over unscaled.
    const glm::dmat3 axes(from.localToWorld());
    const glm::dvec3 world = glm::normalize(axes[0]) * double(dir.x) + glm::normalize(axes[1]) * double(dir.y) +
                             glm::normalize(axes[2]) * double(dir.z);
    return {space.PointToLocal(from.PointToWorld(Double3(pos))), space.DirectionToLocal(FromGlm(world)), area};
}

Vector3 FlowInSpaceOf(const Transform& space, const Vector3& flow) {
    const glm::dmat3 axes(space.localToWorld());
    const auto along = [&](int axis) {
        return float(glm::dot(axes[axis], glm::dvec3(flow)) / glm::length(axes[axis]));
    };
    return {along(0), along(1), along(2)};
}
