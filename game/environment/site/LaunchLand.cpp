/*
 * Builds a round piece of ground as a mesh: a middle point and rings of 192 corners around it,
 * each lifted to the planet's terrain height. The points are found in the planet's axes around its
 * -z side and then rewritten with y up and the origin at sea level. The mesh is finished within
 * AddTo, so later changes to the planet don't reach it.
 */
#include "game/environment/site/LaunchLand.h"

#include <cmath>

#include "engine/graphics/Renderer.h"
#include "engine/scene/SceneObject.h"
#include "game/planets/Planet.h"

namespace {
constexpr double levelWithin = 907, reach = 6000;  // metres from the site's middle
constexpr int corners = 192;

// Close together where the coast runs, then ever wider.
std::vector<double> Rings() {
    // Must ascend, as MakeMesh joins each ring to the one before it.
    std::vector<double> rings = {250, 500, 700};
    for (double ring = levelWithin; ring < 1350; ring += 18) rings.push_back(ring);
    // Growing by 4 % nearly matches the gap between corners, 2 pi / 192 or 3.3 % of the radius, so
    // triangles get larger but keep their shape.
    for (double ring = 1350; ring < reach; ring *= 1.04) rings.push_back(ring);
    return rings;
}

MeshData MakeMesh(const Planet& planet) {
    MeshData data;
    std::vector<std::uint32_t> triangles;
    const auto add = [&](double away, double angle) {
        const double east = away * std::sin(angle), north = away * std::cos(angle);
        const Double3 direction = Double3(east, north, -planet.radius).normalized();
        // Without a generator the ground is a smooth ball at sea level.
        const double height = planet.heightGenerator ? planet.heightGenerator->GetTerrainHeight(direction) : 0;
        const Double3 place = direction * (planet.radius + height);
        // The middle point at a height of 10 lies at z = -radius - 10 and so gets y = 10. Far from
        // the middle y sinks with the curve of the planet.
        data.positions.emplace_back(place.x, -place.z - planet.radius, place.y);
    };
    add(0, 0);
    const std::vector<double> rings = Rings();
    for (std::uint32_t ring = 0; ring < rings.size(); ++ring)
        for (std::uint32_t i = 0; i < corners; ++i) {
            add(rings[ring], i * 2 * pi / corners);
            // Point 0 is the middle, so ring 0 starts at 1 and ring 1 at 193. After corner 191,
            // next goes back to 0 and closes the ring.
            const std::uint32_t row = 1 + ring * corners, next = (i + 1) % corners;
            // The first ring is a fan around the middle; the others make two triangles per corner
            // with the ring before, which lies 192 indices lower.
            if (ring == 0) triangles.insert(triangles.end(), {0, row + i, row + next});
            else
                triangles.insert(triangles.end(), {row + i, row + next, row - corners + i, row + next,
                                                   row - corners + next, row - corners + i});
        }
    data.subMeshes = {std::move(triangles)};
    return data;
}
}

SceneObject& LaunchLand::AddTo(SceneObject& site, const Planet& planet) {
    SceneObject& land = site.AddChild("Land");
    // Turns the mesh's up to the parent's -z, which is outward at the launch site.
    land.transform.SetLocalRotation(FromEuler({270, 0, 0}));
    land.Add<Renderer>([&](Renderer& renderer) {
        renderer.mesh = std::make_shared<Mesh>(MakeMesh(planet));
        renderer.materials = {std::make_shared<Material>("LaunchLand")};
        renderer.materials[0]->Set("_PlanetRadius", planet.radius);
        renderer.castsShadows = false;
    });
    return land;
}
