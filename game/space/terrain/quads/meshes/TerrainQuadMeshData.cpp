/*
 * Builds what a quad is drawn with, in an order that matters. The ground's mesh comes first, as it
 * sets the origin and the corners that water and horizon point count on; then the factor for
 * slopes, which relief and hills share so that shade and shadows fit together. Mesh, sea positions
 * and lists of sides are filled by one callback and share one numbering of corners. ApplyTriangles
 * can be called again whenever neighbours change: it swaps triangles, or also renews the strips at
 * the end of the ground's mesh.
 */
#include "game/space/terrain/quads/meshes/TerrainQuadMeshData.h"

#include "engine/graphics/Mesh.h"
#include "engine/graphics/shaders/PropertyBlock.h"
#include "engine/graphics/textures/Texture.h"
#include "engine/math/SmoothStep.h"
#include "game/space/planets/HeightSource.h"
#include "game/space/terrain/grid/GridSimplifier.h"
#include "game/space/terrain/quads/meshes/HorizonPoint.h"
#include "game/space/terrain/quads/meshes/QuadTriangulation.h"

namespace {
constexpr double shoreHeight = 5;  // metres: where all is higher, there is no water
}

QuadFrame QuadFrame::Of(const QuadCoords& quad) {
    const Double3 up = quad.trPosition.normalized(), along = QuadHills::AlongEquator(up);
    return {along, up, Double3::Cross(along, up)};
}

TerrainQuadMeshData::TerrainQuadMeshData(const QuadCoords& quad, const HeightSampler& ground, SeaLook sea,
                                         double slopeStrength)
    : frame(QuadFrame::Of(quad)), sea(sea) {
    BuildTerrain(quad, ground);
    const double texel = GridSimplifier::EdgeOf(quad, ground.radius) / textureSize;
    // Mountains show from high up and from space. That grows evenly from size to size of quads, so nothing jumps.
    steeper = std::lerp(1, slopeStrength, SmoothStep(std::log2(8), std::log2(400), std::log2(texel)));
    BuildRelief(quad, ground, steeper);
    BuildHills(quad, ground, steeper);
    // Without a sea, the ball that hides shrinks to the lowest ground, say 200 metres below the
    // radius. The min keeps it from growing beyond the radius where all ground is higher.
    const double lowest = ground.radius + (sea == SeaLook::None ? std::min(ground.minTerrainHeight, 0.0) : 0);
    horizonPoint = HorizonPoint(quad.trPosition, origin, terrainMesh->data().positions, lowest);
}

void TerrainQuadMeshData::BuildTerrain(const QuadCoords& quad, const HeightSampler& ground) {
    constexpr int last = QuadHeightSampler::width - 1;
    QuadHeightSampler::Cells cells;
    origin = QuadHeightSampler::SampleGrid(quad, ground, false, cells);
    // Bit i stands for weight i, so A gives 1 and F gives 32. This looks at the whole grid, not
    // just at the corners that end up in the mesh.
    for (const TerrainBuildVertex& cell : cells)
        for (int i = 0; i < 6; ++i)
            if ((i < 4 ? cell.groundWeightsABCD[i] : cell.groundWeightsEF[i - 4]) > 0) biomes |= 1 << i;
    MeshData mesh;
    const auto add = [&](int x, int y, const TerrainBuildVertex& sample) {
        const int index = int(mesh.positions.size());
        const bool isSea = sea != SeaLook::None && sample.height < HeightSource::seaLevel;
        const Double3 up = isSea ? TerrainProjection::ToQuadSurfaceDirection(quad, x / 16.0, y / 16.0) : Double3();
        // Filled for corners on land too, with their own position, so that the mesh's indices fit
        // this list as well.
        seaPositions.push_back(isSea ? Vector3(up * (ground.radius + HeightSource::seaLevel) - origin)
                                     : sample.position);
        mesh.positions.push_back(sea == SeaLook::Painted ? seaPositions.back() : sample.position);
        mesh.normals.push_back(sample.direction);
        mesh.coordinates[0].emplace_back(sample.uv, 0, 0);
        mesh.coordinates[1].push_back(sample.groundWeightsABCD);
        mesh.coordinates[2].emplace_back(sample.groundWeightsEF, 0, 0);
        // Four separate checks, since a corner of the square belongs to two sides.
        if (x == last) edgeDecimator.edgeVertices[0].push_back(index);
        if (x == 0) edgeDecimator.edgeVertices[1].push_back(index);
        if (y == 0) edgeDecimator.edgeVertices[2].push_back(index);
        if (y == last) edgeDecimator.edgeVertices[3].push_back(index);
    };
    edgeDecimator.points = GridSimplifier::SimplifyGrid(quad, ground.radius, QuadHeightSampler::View(cells), add);
    // Needs both the points and the lists of sides, so it has to wait until SimplifyGrid is done.
    mesh.subMeshes = {edgeDecimator.GetTriangles({})};
    terrainMesh = std::make_shared<Mesh>(std::move(mesh));
    if (sea == SeaLook::Water) BuildWater(quad, ground, cells);
}

// Every second corner: the sea is smooth.
void TerrainQuadMeshData::BuildWater(const QuadCoords& quad, const HeightSampler& ground,
                                     const QuadHeightSampler::Cells& cells) {
    constexpr int last = QuadHeightSampler::width - 1;
    // This leaves waterMesh null, and ApplyTriangles then neither fits water nor adds strips.
    if (std::ranges::none_of(cells, [](const TerrainBuildVertex& cell) { return cell.height < shoreHeight; })) return;
    MeshData mesh;
    // Steps of 2 from 0 to 16 give 9 corners each way, row by row: just the numbering that
    // QuadTriangulation's indices expect.
    for (int y = 0; y <= last; y += 2)
        for (int x = 0; x <= last; x += 2) {
            const Double3 up = TerrainProjection::ToQuadSurfaceDirection(quad, x / 16.0, y / 16.0);
            mesh.positions.push_back(Vector3(up * (ground.radius + HeightSource::seaLevel) - origin));
            mesh.normals.push_back(up);
            mesh.coordinates[0].emplace_back(cells[std::size_t(x + y * QuadHeightSampler::width)].uv, 0, 0);
        }
    mesh.subMeshes = {QuadTriangulation::GetTriangles({})};
    waterMesh = std::make_shared<Mesh>(std::move(mesh));
}

void TerrainQuadMeshData::ApplyTriangles(const EdgeLods& lods, int farFrom) const {
    EdgeLods waterLods = lods;
    std::vector<std::size_t> skirts;  // sides that need one
    for (std::size_t side = 0; waterMesh && side < 4; ++side)
        if (lods[side] >= farFrom) {
            skirts.push_back(side);
            // A neighbour of level 2 has a corner at every fourth cell of our ground, which is
            // every second cell of our water: level 1. So `farFrom` has to be at least 1, or a
            // level could drop below 0.
            --waterLods[side];  // painted seas have twice as many corners
        }
    if (waterMesh) waterMesh->SetTriangles({QuadTriangulation::GetTriangles(waterLods)});
    // Corners of earlier strips may stay in the mesh here; no triangle uses them any more.
    if (skirts.empty()) return terrainMesh->SetTriangles({edgeDecimator.GetTriangles(lods)});
    MeshData mesh = terrainMesh->data();
    // A copy, changed and then set as a whole, because strips add corners and not just triangles.
    const std::size_t corners = edgeDecimator.points.size();  // what comes after them are strips of before
    mesh.positions.resize(corners);
    mesh.normals.resize(corners);
    for (int i = 0; i < 3; ++i) mesh.coordinates[std::size_t(i)].resize(corners);
    mesh.subMeshes = {edgeDecimator.GetTriangles(lods)};
    for (const std::size_t side : skirts) AddSeaSkirt(mesh, side, lods[side]);
    terrainMesh->SetData(std::move(mesh));
}

void TerrainQuadMeshData::AddSeaSkirt(MeshData& mesh, std::size_t side, int lod) const {
    const std::vector<int>& edge = edgeDecimator.edgeVertices[side];
    const std::size_t step = std::size_t(1) << std::min(lod, 4);
    for (std::size_t i = 0; i < edge.size(); i += step) {
        const auto low = std::size_t(edge[i]);
        const auto high = std::uint32_t(mesh.positions.size());
        // On land this is the ground's own corner, so the strip narrows to nothing at the shore.
        mesh.positions.push_back(seaPositions[low]);
        mesh.normals.push_back(mesh.normals[low]);
        for (int k = 0; k < 3; ++k) mesh.coordinates[std::size_t(k)].push_back(mesh.coordinates[std::size_t(k)][low]);
        if (i == 0) continue;
        const auto before = std::uint32_t(edge[i - step]);  // seen from both sides
        // Each round adds just one corner, so high - 1 is the raised one of the round before. A
        // full side of 17 corners at level 2 gets 5 raised corners and 4 pieces of strip.
        mesh.AddQuad(0, before, std::uint32_t(low), high, high - 1);
        mesh.AddQuad(0, high - 1, high, std::uint32_t(low), before);
    }
}

void TerrainQuadMeshData::BuildHills(const QuadCoords& quad, const HeightSampler& ground, double strength) {
    const std::vector<Vector2> hills = QuadHills::Around(quad, ground.radius, [&](const Double3& up) {
        // With a sea, its surface counts and not its floor, so hollows under water neither cast
        // nor catch shadows.
        const double height = ground.GetTerrainHeight(up);
        return (sea == SeaLook::None ? height : std::max(height, HeightSource::seaLevel)) * strength;
    });
    // Two values of 16 bits for each place, as hillsLayout has it: 48 * 48 * 4 = 9216 bytes.
    std::vector<std::byte> bytes(hills.size() * 2 * sizeof(std::uint16_t));
    auto* pixel = reinterpret_cast<std::uint16_t*>(bytes.data());
    // Sines from -1 to 1 are moved to 0 to 1: 0.6 is stored as 0.8, level ground as 0.5. Against
    // the equator's way comes first, then along it.
    for (const Vector2& sines : hills)
        for (const float sine : {sines.x, sines.y}) *pixel++ = SamplerData::ValueOf(sine / 2 + 0.5);
    hillsTexture = std::make_shared<Texture>(hillsLayout, std::move(bytes));
    // Keeps filtering at the border from mixing in places of the opposite side.
    hillsTexture->edge = Texture::Edge::Clamp;
}

void TerrainQuadMeshData::SetRelief(PropertyBlock& block) const {
    static const PropertyName normal("_Normal"), hills("_Hills"), along("_Along"), up("_Up"), across("_Across");
    block.Set(normal, normalTexture);
    block.Set(hills, hillsTexture);
    block.Set(along, frame.along);
    block.Set(up, frame.up);
    block.Set(across, frame.across);
}
