#include "game/ships/aero/water/WaterCollider.h"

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

    explicit WetPart(const Corner (&triangle)[3]) {
        for (int i = 0; i < 3; ++i) {
            const Corner &from = triangle[i], &to = triangle[(i + 1) % 3];
            const bool wet = from.height < 0, nextWet = to.height < 0;
            if (wet) corners[count++] = from;
            if (wet == nextWet) continue;
            const double share = from.height / (from.height - to.height);
            corners[count++] = {from.place + (to.place - from.place) * share, 0};
        }
    }
};

// Adds up the columns between triangles and the surface. Over a closed solid, what looks up takes away from what
// looks down: the displaced water remains, with its true middle. A guess at the middle would turn floating things for
// ever.
class Displaced {
public:
    explicit Displaced(const Double3& up) : up(up) {}

    void Add(const Corner& a, const Corner& b, const Corner& c) {
        const double shadow = -Double3::Dot(Double3::Cross(b.place - a.place, c.place - a.place), up) / 2;
        const double depths = -(a.height + b.height + c.height);
        const double squares = a.height * a.height + b.height * b.height + c.height * c.height;
        volume += shadow * depths / 3;
        moment +=
            ((a.place + b.place + c.place) * depths - a.place * a.height - b.place * b.height - c.place * c.height) *
            (shadow / 12);
        moment += up * ((depths * depths + squares) * shadow / 24);
    }
    WaterCollider::Submersion Sum() const {
        if (volume < 1e-9) return {};
        return {float(volume), moment / volume};
    }

private:
    const Double3 up;
    double volume = 0;
    Double3 moment;
};

template <class F> void ForEachTriangle(const MeshData& mesh, F visit) {
    for (const auto& triangles : mesh.subMeshes)
        for (std::size_t i = 0; i + 2 < triangles.size(); i += 3)
            visit(Double3(mesh.positions[triangles[i]]), Double3(mesh.positions[triangles[i + 1]]),
                  Double3(mesh.positions[triangles[i + 2]]));
}
}

WaterCollider::WaterCollider(const ColliderMesh& solid) : solid(solid) {
    for (const Vector3& point : solid.mesh->positions) localBounds.Add(Double3(point));
    whole = SumTriangles(Double3::up, -localBounds.highest.y);
    whole.volume *= float(Enlargement(solid.holder->transform));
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
    const double reach = std::abs(upwards.x) * half.x + std::abs(upwards.y) * half.y + std::abs(upwards.z) * half.z;
    if (middleHeight - reach >= 0) return {};
    if (middleHeight + reach <= 0) return {whole.volume, holder.PointToWorld(whole.centre)};

    const Submersion local = SumTriangles(upwards, height);
    return {float(local.volume * Enlargement(holder)), holder.PointToWorld(local.centre)};
}

WaterCollider::Submersion WaterCollider::SumTriangles(const Double3& upwards, double height) const {
    const double steepness = upwards.magnitude();
    Displaced water(upwards / steepness);
    ForEachTriangle(*solid.mesh, [&](const Double3& a, const Double3& b, const Double3& c) {
        const auto at = [&](const Double3& point) {
            return Corner{point, (height + Double3::Dot(point, upwards)) / steepness};
        };
        const WetPart wet({at(a), at(b), at(c)});
        for (int i = 2; i < wet.count; ++i) water.Add(wet.corners[0], wet.corners[i - 1], wet.corners[i]);
    });
    return water.Sum();
}
