/*
 * Works out how much of a solid lies under a flat water surface, and where the middle of that part
 * is. The constructor measures bounds and full volume once; ComputeSubmersion uses them to answer
 * quickly for solids wholly above or below the water. Only a solid that may cross the surface goes
 * through SumTriangles, which clips each triangle with WetPart and adds up columns of water.
 */
#include "game/aero/water/WaterCollider.h"

#include "engine/graphics/MeshData.h"
#include "engine/scene/SceneObject.h"

namespace {
double Enlargement(const Transform& holder) { return std::abs(glm::determinant(glm::dmat3(holder.localToWorld()))); }

// A corner, and how high it stands over the water.
struct Corner {
    Double3 place;
    double height;
};

// What the water's surface leaves of a triangle. Corners at the surface count as dry.
struct WetPart {
    Corner corners[4];
    int count = 0;

    // Walks round the edges and keeps the order, so the result can be split into a fan. One wet
    // corner leaves 3 corners, two leave 4.
    explicit WetPart(const Corner (&triangle)[3]) {
        for (int i = 0; i < 3; ++i) {
            const Corner &from = triangle[i], &to = triangle[(i + 1) % 3];
            const bool wet = from.height < 0, nextWet = to.height < 0;
            if (wet) corners[count++] = from;
            if (wet == nextWet) continue;
            // From -1 to 3 the surface is at -1 / (-1 - 3) = 0.25 of the edge. One end is below 0
            // and the other isn't, so the divisor can't be 0.
            const double share = from.height / (from.height - to.height);
            corners[count++] = {from.place + (to.place - from.place) * share, 0};
        }
    }
};

template <class F> void ForEachTriangle(const MeshData& mesh, F visit) {
    for (const auto& triangles : mesh.subMeshes)
        for (std::size_t i = 0; i + 2 < triangles.size(); i += 3)
            visit(Double3(mesh.positions[triangles[i]]), Double3(mesh.positions[triangles[i + 1]]),
                  Double3(mesh.positions[triangles[i + 2]]));
}
}

WaterCollider::WaterCollider(const ColliderMesh& solid) : solid(solid) {
    double sum = 0;
    for (const Vector3& point : solid.mesh->positions) localBounds.Add(Double3(point));
    ForEachTriangle(*solid.mesh, [&](const Double3& a, const Double3& b, const Double3& c) {
        // Each triangle forms a tetrahedron with the origin, and the signed volumes cancel outside
        // a closed mesh. The sign of the sum depends on the winding, hence the abs below.
        sum += Double3::Dot(a, Double3::Cross(b, c)) / 6;
    });
    volume = float(std::abs(sum) * Enlargement(solid.holder->transform));
}

// The surface comes into the solid's own space, so that no corner has to leave it.
WaterCollider::Submersion WaterCollider::ComputeSubmersion(const WaterSurface& surface) const {
    if (!solid.holder || !solid.holder->IsActive() || localBounds.IsEmpty()) return {};
    const Transform& holder = solid.holder->transform;
    const glm::dmat4& toWorld = holder.localToWorld();
    const Double3 upwards = FromGlm(glm::transpose(glm::dmat3(toWorld)) * ToGlm(surface.up));  // rise along each axis
    const double height = Double3::Dot(holder.position() - surface.point, surface.up);         // of the local origin

    const Double3 middle = localBounds.centre(), half = localBounds.size() / 2;
    const double middleHeight = height + Double3::Dot(middle, upwards);
    // How far the box extends above and below its middle: with the middle at 0.5 and a reach of 1
    // it spans -0.5 to 1.5, so its triangles must be summed.
    const double reach = std::abs(upwards.x) * half.x + std::abs(upwards.y) * half.y + std::abs(upwards.z) * half.z;
    if (middleHeight - reach >= 0) return {};
    if (middleHeight + reach <= 0) return {volume, holder.PointToWorld(middle)};

    Submersion local = SumTriangles(upwards, height);
    return {float(local.volume * Enlargement(holder)), holder.PointToWorld(local.centre)};
}

WaterCollider::Submersion WaterCollider::SumTriangles(const Double3& upwards, double height) const {
    // In a holder enlarged twofold `upwards` has length 2, so a world height of -4 is -2 in local
    // units. The caller enlarges the volume again.
    const double steepness = upwards.magnitude();
    const Double3 up = upwards / steepness;
    double displaced = 0, weight = 0;
    Double3 centre;
    ForEachTriangle(*solid.mesh, [&](const Double3& a, const Double3& b, const Double3& c) {
        const auto at = [&](const Double3& point) {
            return Corner{point, (height + Double3::Dot(point, upwards)) / steepness};
        };
        const WetPart wet({at(a), at(b), at(c)});
        const double looksDown = -Double3::Dot(Double3::Cross(b - a, c - a).normalized(), up);
        for (int i = 2; i < wet.count; ++i) {
            const Corner &p = wet.corners[0], &q = wet.corners[i - 1], &r = wet.corners[i];
            const double area = Double3::Cross(q.place - p.place, r.place - p.place).magnitude() / 2;
            // The water between this piece and the surface. Faces that look down add, those that
            // look up take away: a unit cube with its bottom at depth 3 and its top at 2 displaces
            // 3 - 2 = 1. The cut at the surface needs no lid, as its column would have no height.
            const double column = -(p.height + q.height + r.height) / 3 * area * looksDown;
            displaced += column;
            weight += std::abs(column);
            // Each piece pulls the centre towards its own middle by the size of its column,
            // whatever the sign.
            centre += (p.place + q.place + r.place) * (std::abs(column) / 3);
        }
    });
    // Nothing is wet, or only upright faces are, and there is no weight to divide by.
    if (weight <= 0) return {};
    return {float(std::max(displaced, 0.0)), centre / weight};
}
