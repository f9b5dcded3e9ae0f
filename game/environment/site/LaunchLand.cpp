#include "game/environment/site/LaunchLand.h"

#include <algorithm>

#include "engine/graphics/Renderer.h"
#include "engine/physics/Collider.h"
#include "engine/scene/Layers.h"
#include "engine/scene/SceneObject.h"

namespace {
constexpr double plainHeight = 5.1, seaBed = -4;    // metres
constexpr double levelWithin = 807, reach = 14000;  // metres from the site's middle
constexpr double beach = 45;                        // metres from grass to water
constexpr int corners = 192;

// The coast from south to north, metres from the site's middle
const struct {
    double north, east;
} coast[] = {{-7650, 1062}, {-2210, 978}, {-1615, 927}, {-1105, 986}, {-833, 960}, {-646, 927},
             {-476, 944},   {-323, 986},  {-170, 978},  {0, 939},     {170, 944},  {357, 978},
             {578, 952},    {765, 927},   {1275, 995},  {1785, 935},  {2210, 978}, {7650, 1020}};

const struct {
    double east, north, radius, height;
} hills[] = {{-3230, 510, 1700, 130},   {-2800, 2210, 1500, 160},  {-3310, -1270, 1900, 120}, {-2040, 3650, 1700, 150},
             {-2210, -3140, 1700, 140}, {-600, 4420, 1700, 120},   {-760, -4420, 1800, 130},  {-5600, 1500, 2600, 260},
             {-5300, -2100, 2500, 230}, {-4700, 4600, 2600, 250},  {-4200, -5200, 2600, 220}, {-8200, 0, 3200, 330},
             {-1500, 7400, 2600, 240},  {-2000, -7800, 2600, 230}, {-7600, 4300, 3000, 300}};

double Smooth(double low, double high, double value) {
    const double part = std::clamp((value - low) / (high - low), 0.0, 1.0);
    return part * part * (3 - 2 * part);
}

double CoastAt(double north) {
    const auto* after = std::find_if(std::begin(coast) + 1, std::end(coast) - 1,
                                     [&](const auto& point) { return point.north > north; });
    const auto& [northBefore, eastBefore] = after[-1];
    return eastBefore + (after->east - eastBefore) * Smooth(northBefore, after->north, north);
}

double HillsAt(double east, double north) {
    double height = 0;
    for (const auto& hill : hills) {
        const double away = std::hypot(east - hill.east, north - hill.north) / hill.radius;
        height += hill.height * Smooth(1, 0, away);
    }
    return height;
}

// Close together where the coast runs, then ever wider.
std::vector<double> Rings() {
    std::vector<double> rings = {250, 500, 700};
    for (double ring = levelWithin; ring < 1250; ring += 18) rings.push_back(ring);
    for (double ring = 1250; ring < reach; ring *= 1.055) rings.push_back(ring);
    return rings;
}
}

double LaunchLand::Drop(double east, double north) const { return (east * east + north * north) / (2 * radius); }

double LaunchLand::HeightAt(double east, double north) const {
    const double away = std::hypot(east, north);
    if (away > reach) return 0;
    const double level = plainHeight + std::min(Drop(east, north), Drop(levelWithin, 0));
    const double land = (level + HillsAt(east, north)) * Smooth(reach, 0.8 * reach, away);
    const double inland = CoastAt(north) - east;
    return seaBed + (land - seaBed) * Smooth(-beach, beach, inland);
}

double LaunchLand::GetTerrainHeight(const Double3& direction) const {
    if (direction.z >= 0) return 0;
    const Double3 place = direction.normalized() * radius;
    return std::max(HeightAt(place.x, place.y), 0.0);
}

MeshData LaunchLand::MakeMesh() const {
    MeshData data;
    std::vector<std::uint32_t> triangles;
    const auto add = [&](double away, double angle) {
        const double east = away * std::sin(angle), north = away * std::cos(angle);
        data.positions.emplace_back(east, HeightAt(east, north) - Drop(east, north), north);
    };
    add(0, 0);
    const std::vector<double> rings = Rings();
    for (std::uint32_t ring = 0; ring < rings.size(); ++ring)
        for (std::uint32_t i = 0; i < corners; ++i) {
            add(rings[ring], i * 2 * pi / corners);
            const std::uint32_t row = 1 + ring * corners, next = (i + 1) % corners;
            if (ring == 0) triangles.insert(triangles.end(), {0, row + i, row + next});
            else
                triangles.insert(triangles.end(), {row + i, row + next, row - corners + i, row + next,
                                                   row - corners + next, row - corners + i});
        }
    data.subMeshes = {std::move(triangles)};
    return data;
}

SceneObject& LaunchLand::AddTo(SceneObject& site) const {
    SceneObject& land = site.AddChild("Land");
    land.layer = Layer::TerrainCollider;
    land.transform.SetLocalRotation(FromEuler({270, 0, 0}));
    const auto triangles = std::make_shared<MeshData>(MakeMesh());
    land.Add<MeshCollider>([&](MeshCollider& ground) { ground.mesh = triangles; });
    land.Add<Renderer>([&](Renderer& renderer) {
        renderer.mesh = std::make_shared<Mesh>(*triangles);
        renderer.materials = {std::make_shared<Material>("LaunchLand")};
        renderer.materials[0]->Set("_PlanetRadius", radius);
        renderer.castsShadows = false;
    });
    return land;
}
