// `state` tells how far drawn and solid ground lie apart around the player, at most: metres.
#include <nlohmann/json.hpp>

#include "engine/graphics/Renderer.h"
#include "engine/physics/Physics.h"
#include "engine/scene/AtStart.h"
#include "engine/scene/SceneObject.h"
#include "game/ships/players/Player.h"
#include "game/ships/rockets/FlightState.h"
#include "game/space/world/ObjectPhysics.h"

namespace {
// A player higher than `reach` isn't measured, as the rays end that far below him.
constexpr double reach = 20, around = 3;  // metres up and down, and to all sides

// How far below `from` the triangles lie; none: beside them.
std::optional<double> DepthOf(const Renderer& ground, const Double3& from, const Double3& down) {
    // The direction is the difference of two converted points, so it takes on the scale of the
    // mesh. That keeps the result in lengths of `down`: metres, as long as `down` is a unit
    // vector.
    const Double3 origin = ground.transform().PointToLocal(from),
                  way = ground.transform().PointToLocal(from + down) - origin;
    const auto& [corners, triangles] = std::tie(ground.mesh->data().positions, ground.mesh->data().subMeshes[0]);
    for (std::size_t i = 0; i < triangles.size(); i += 3) {
        const Double3 a(corners[triangles[i]]), b(corners[triangles[i + 1]]), c(corners[triangles[i + 2]]);
        // Solves for the place where the ray meets the triangle's plane: u and v are the shares of
        // the sides ab and ac, and the point lies inside when neither is negative and their sum is
        // at most 1. A ray along the plane makes `size` zero; the infinities or NaNs that follow
        // fail the test below, so that triangle is passed over.
        const Double3 ab = b - a, ac = c - a, p = Double3::Cross(way, ac), q = Double3::Cross(origin - a, ab);
        const double size = Double3::Dot(ab, p), u = Double3::Dot(origin - a, p) / size,
                     v = Double3::Dot(way, q) / size;
        if (u >= 0 && v >= 0 && u + v <= 1) return Double3::Dot(ac, q) / size;
    }
    return {};
}

std::optional<double> DrawnDepth(const Double3& from, const Double3& down) {
    std::optional<double> highest;
    for (const Renderer* renderer : Renderer::All()) {
        // Without the test of the name, other things drawn above the ground, such as a ship, could
        // count as its highest surface.
        if (!renderer->mesh || renderer->object().name != "Quad") continue;
        const auto depth = DepthOf(*renderer, from, down);
        if (depth && (!highest || *depth < *highest)) highest = depth;
    }
    return highest;
}

Json GapUnder(Player& player) {
    if (!player.physics || !player.IsLoaded() || player.location->GetHeightFromTerrain() > reach) return {};
    const Double3 place = player.physics->physicsObject->Position(), up = player.location->Value().pos.normalized();
    // A cross product with a nearly parallel axis has almost no length to normalize, so near the
    // poles another axis takes over.
    const Double3 along = Double3::Cross(up, std::abs(up.y) < 0.9 ? Double3::up : Double3::right).normalized();
    const Double3 across = Double3::Cross(up, along);
    double widest = 0;
    // Steps of 1.5 m from -3 to 3 give 5 values a side, 25 points in all.
    for (double x = -around; x <= around; x += around / 2)
        for (double z = -around; z <= around; z += around / 2) {
            // Both depths count from 20 m above the player's level. Solid ground at 20.1 and drawn
            // ground at 19.8 make a gap of 0.3 m.
            const Double3 from = place + along * x + across * z + up * reach;
            const auto solid = Physics::FirstRayHit(from, -up, 2 * reach, Layer::Mask(Layer::TerrainCollider));
            const auto drawn = DrawnDepth(from, -up);
            // One point without either ground voids the whole measurement, so a number stands for
            // all 25 points.
            if (!solid || !drawn) return {};
            widest = std::max(widest, std::abs(solid->distance - *drawn));
        }
    return widest;
}

AT_START { FlightState::AddOfPlayer("groundGap", GapUnder); };
}
