/*
 * Computes the corners and triangles of a ball, a sky cylinder, a square and a flat ring, and
 * hangs drawings of meshes into the scene. The builders collect positions and indices in a
 * MeshData and move it into a new Mesh. Nothing is remembered between calls, so whoever wants to
 * share a mesh must keep the pointer. AddDrawing then takes a mesh with its materials and brings
 * it to size by the scale of a new child object.
 */
#include "game/space/environment/sky/SkyMeshes.h"

#include "engine/graphics/Renderer.h"
#include "engine/graphics/drawing/CubeFace.h"
#include "engine/scene/SceneObject.h"
#include "game/space/environment/sky/SkyMaterials.h"
#include "game/space/planets/Planet.h"
#include "game/space/terrain/quads/meshes/RegionTriangleSplitter.h"

std::shared_ptr<Mesh> SkyMeshes::Ball(double blendDegrees, std::uint32_t pieces) {
    const std::uint32_t row = pieces + 1;
    MeshData data;
    // From -1 to 1 across a side. With 48 pieces, step 24 gives 0 and step 36 gives tan(π/8) =
    // 0.414 instead of 0.5, so the pieces stay similar in size once pushed out to the ball.
    const auto along = [&](std::uint32_t step) {  // even steps of the angle, not of the cube's side
        return float(std::tan((2.0 * step / pieces - 1) * pi / 4));
    };
    for (std::uint32_t face = 0; face < 6; ++face)
        for (std::uint32_t i = 0; i < row * row; ++i)
            data.positions.push_back(
                glm::normalize(CubeFace::Of(int(face)).DirectionOf(along(i % row), along(i / row))));
    std::vector<TerrainUvRegion> regions;
    for (const Vector3& way : data.positions) regions.push_back(RegionTriangleSplitter::GetRegion(way, blendDegrees));
    std::vector<std::uint32_t> triangles;
    for (std::uint32_t face = 0; face < 6; ++face)
        for (std::uint32_t y = 0; y < pieces; ++y)
            for (std::uint32_t x = 0; x < pieces; ++x) {
                // Each side has its own row * row corners, edges included. With 48 pieces, a row
                // has 49: side 1, y 2, x 3 begins at 2401 + 98 + 3 = 2502, with triangles 2502,
                // 2503, 2552 and 2502, 2552, 2551.
                const std::uint32_t corner = face * row * row + y * row + x;
                for (const std::uint32_t next : {0u, 1u, row + 1, 0u, row + 1, row}) triangles.push_back(corner + next);
            }
    data.subMeshes = RegionTriangleSplitter::Split(regions, triangles);
    data.normals = data.positions;
    return std::make_shared<Mesh>(std::move(data));
}

std::shared_ptr<Mesh> SkyMeshes::Dome(const AtmosphereRules& air) {
    constexpr int pieces = 84, below = 4, above = 24;  // few enough triangles to stay in one part
    // Rows count from 0. With 128 rows and a pivot of 0.5, top is 127, ground 63 and sky 64: the
    // strip across the horizon is exactly one row high.
    const double top = air.fullSkySize.at(1) - 1, ground = std::floor(air.horizonPivot * top), sky = ground + 1;
    std::vector<double> rows;  // of the tables; closest around the horizon
    // The gaps shrink towards the horizon: 0, 0.44, 0.75, 0.94 and 1 times ground.
    for (int i = below; i >= 0; --i) rows.push_back(ground * (1 - std::pow(double(i) / below, 2)));
    for (int i = 0; i <= above; ++i) {
        const double sine = std::sin(std::pow(double(i) / above, 2.0) * pi / 2);
        rows.push_back(std::lerp(sky, top, std::pow(sine, 1 / air.horizonConcentration)));
    }
    MeshData data;
    data.subMeshes.emplace_back();
    const double radius = 0.5 / std::sqrt(std::cos(pi / pieces));  // half in, half out of the round, as are the sides
    for (const double height : rows)
        for (int i = 0; i <= pieces; ++i) {
            // The last column stands where the first does, so a row has 85 corners for 84 pieces.
            const double angle = i * 2 * pi / pieces;
            data.positions.emplace_back(std::cos(angle) * radius, height / top - 0.5, std::sin(angle) * radius);
        }
    constexpr std::uint32_t row = pieces + 1;
    // The last corner of a row begins no quad: corner 84 would be joined to 85, which is already
    // the next row's first.
    for (std::uint32_t corner = 0; corner + row < data.positions.size(); ++corner)
        if (corner % row < pieces) data.AddQuad(0, corner, corner + 1, corner + row + 1, corner + row);
    return std::make_shared<Mesh>(std::move(data));
}

std::shared_ptr<Mesh> SkyMeshes::Square() {
    MeshData data;
    data.positions = {{-0.5f, -0.5f, 0}, {0.5f, -0.5f, 0}, {-0.5f, 0.5f, 0}, {0.5f, 0.5f, 0}};
    data.subMeshes = {{0, 2, 1, 1, 2, 3}};
    return std::make_shared<Mesh>(std::move(data));
}

// The length of its coordinates runs from 1 at the inner edge to 2 at the outer one.
std::shared_ptr<Mesh> SkyMeshes::Ring(const Planet& planet) {
    const RingData& ring = planet.ringData;
    // The outer edge lies a hundredth of the width further out: a ring from 100 to 200 is drawn to
    // 201.
    const float inner = float(ring.startHeight),
                outer = float((ring.endHeight - ring.startHeight) * 0.01 + ring.endHeight);
    constexpr std::uint32_t pieces = 1000;
    MeshData data;
    data.subMeshes.emplace_back();
    for (std::uint32_t i = 0; i <= pieces; ++i) {
        const float angle = float(i * 2 * pi / pieces), x = std::cos(angle), z = std::sin(angle);
        data.positions.insert(data.positions.end(), {{x * inner, 0, z * inner}, {x * outer, 0, z * outer}});
        data.coordinates[0].insert(data.coordinates[0].end(), {{x, z, 0, 0}, {2 * x, 2 * z, 0, 0}});
        // The last pair only closes the round. Triangles from it would need corners 2002 and 2003,
        // but the last one is 2001.
        if (i == pieces) break;
        const std::uint32_t corner = 2 * i;
        for (const std::uint32_t next : {0u, 1u, 2u, 2u, 1u, 3u}) data.subMeshes[0].push_back(corner + next);
    }
    return std::make_shared<Mesh>(std::move(data));
}

Renderer& SkyMeshes::AddDrawing(SceneObject& parent, const char* name, std::shared_ptr<Mesh> mesh,
                                std::vector<std::shared_ptr<Material>> materials, double size) {
    SceneObject& object = parent.AddChild(name);
    object.layer = parent.layer;
    object.transform.SetLocalScale(Double3::one * size);
    return object.Add<Renderer>([&](Renderer& renderer) {
        renderer.mesh = std::move(mesh);
        renderer.materials = std::move(materials);
        renderer.castsShadows = false;
    });
}
