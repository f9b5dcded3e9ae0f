/*
 * Builds what one quad of terrain is drawn from: a simplified ground mesh, a coarser water mesh
 * where the sea may show, and a texture of normals, shade and heights that is finer than the
 * corners. The constructor does all the sampling; BuildTerrain comes first, since it sets the
 * origin that positions are relative to and the mesh that the horizon point needs. Afterwards
 * ApplyTriangles fits the edges to coarser neighbours, and SetRelief hands over the texture
 * together with the axes its normals are written in.
 */
#include "game/terrain/quads/meshes/TerrainQuadMeshData.h"

#include <cstring>

#include "engine/graphics/Mesh.h"
#include "engine/graphics/shaders/PropertyBlock.h"
#include "engine/graphics/textures/Texture.h"
#include "engine/math/SmoothStep.h"
#include "game/terrain/grid/GridSimplifier.h"
#include "game/terrain/quads/meshes/HorizonPoint.h"
#include "game/terrain/quads/meshes/QuadTriangulation.h"

namespace {
constexpr double hollowShade = 2;
constexpr double shoreHeight = 5;  // metres: where all is higher, there is no water
constexpr double smoothest = 3;    // metres: slopes over less show the texels of the height maps as stripes

std::uint16_t Share(double value) { return std::uint16_t(std::lround(std::clamp(value, 0.0, 1.0) * 65535)); }

// In steps of 9 mm: enough for a shore.
std::uint16_t HeightCode(double height) { return Share(0.5 + height / TerrainQuadMeshData::codedHeight / 2); }
}

// Along is what remains of xDir once its part towards up is taken away, so the three axes have
// length one and stand at right angles even where xDir is slanted against up.
QuadFrame QuadFrame::Of(const QuadCoords& quad) {
    const Double3 up = quad.trPosition.normalized(), across = Double3::Cross(quad.xDir, up).normalized();
    return {Double3::Cross(up, across), up, across};
}

TerrainQuadMeshData::TerrainQuadMeshData(const QuadCoords& quad, const HeightSampler& ground, SeaLook sea,
                                         double slopeStrength)
    : frame(QuadFrame::Of(quad)), sea(sea) {
    BuildTerrain(quad, ground);
    BuildRelief(quad, ground, slopeStrength);
    // Without a sea, ground may lie below the radius, and the ball that hides things shrinks with
    // it: a lowest height of -200 takes 200 m off, while one of 50 adds nothing.
    const double hidden = ground.radius + (sea == SeaLook::None ? std::min(ground.minTerrainHeight, 0.0) : 0);
    horizonPoint = HorizonPoint(quad.trPosition, origin, terrainMesh->data().positions, hidden);
}

void TerrainQuadMeshData::BuildTerrain(const QuadCoords& quad, const HeightSampler& ground) {
    constexpr int last = QuadHeightSampler::width - 1;
    QuadHeightSampler::Cells cells;
    origin = QuadHeightSampler::SampleGrid(quad, ground, false, cells);
    // A bit is set for each biome that has weight in some sample, even one the simplifier drops:
    // weights in the first and the fifth set bits 0 and 4.
    for (const TerrainBuildVertex& cell : cells)
        for (int i = 0; i < 6; ++i)
            if ((i < 4 ? cell.groundWeightsABCD[i] : cell.groundWeightsEF[i - 4]) > 0) biomes |= 1 << i;
    MeshData mesh;
    const auto add = [&](int x, int y, const TerrainBuildVertex& sample) {
        const int index = int(mesh.positions.size());
        const bool isSea = sea != SeaLook::None && sample.height < seaLevel;
        const Double3 up = isSea ? TerrainProjection::ToQuadSurfaceDirection(quad, x / 16.0, y / 16.0) : Double3();
        // The same as the ground, except below a sea, where it is lifted to sea level. A painted
        // sea uses it as the ground itself; with real water the floor stays, and AddSeaSkirt needs
        // the lifted places.
        seaPositions.push_back(isSea ? Vector3(up * (ground.radius + seaLevel) - origin) : sample.position);
        mesh.positions.push_back(sea == SeaLook::Painted ? seaPositions.back() : sample.position);
        mesh.normals.push_back(sample.direction);
        mesh.coordinates[0].emplace_back(sample.uv, 0, 0);
        mesh.coordinates[1].push_back(sample.groundWeightsABCD);
        mesh.coordinates[2].emplace_back(sample.groundWeightsEF, 0, 0);
        // The sides are numbered as in QuadTriangulation, since one EdgeLods serves both. A corner
        // of the quad enters two lists.
        if (x == last) edgeDecimator.edgeVertices[0].push_back(index);
        if (x == 0) edgeDecimator.edgeVertices[1].push_back(index);
        if (y == 0) edgeDecimator.edgeVertices[2].push_back(index);
        if (y == last) edgeDecimator.edgeVertices[3].push_back(index);
    };
    edgeDecimator.points =
        GridSimplifier::SimplifyGrid(GridSimplifier::EdgeOf(quad, ground.radius), QuadHeightSampler::View(cells), add);
    mesh.subMeshes = {edgeDecimator.GetTriangles({})};
    terrainMesh = std::make_shared<Mesh>(std::move(mesh));
    if (sea == SeaLook::Water) BuildWater(quad, ground, cells);
}

// Every second corner: the sea is smooth.
void TerrainQuadMeshData::BuildWater(const QuadCoords& quad, const HeightSampler& ground,
                                     const QuadHeightSampler::Cells& cells) {
    constexpr int last = QuadHeightSampler::width - 1;
    if (std::ranges::none_of(cells, [](const TerrainBuildVertex& cell) { return cell.height < shoreHeight; })) return;
    MeshData mesh;
    // Steps of 2 from 0 to 16 give 9 corners each way, row by row, just as QuadTriangulation
    // numbers them.
    for (int y = 0; y <= last; y += 2)
        for (int x = 0; x <= last; x += 2) {
            const Double3 up = TerrainProjection::ToQuadSurfaceDirection(quad, x / 16.0, y / 16.0);
            mesh.positions.push_back(Vector3(up * (ground.radius + seaLevel) - origin));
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
            // From farFrom on, the neighbour's sea is painted on its ground, with 17 corners a
            // side instead of 9. At level 1 it is twice as large, so 9 of them lie along this
            // side, as many as the water here has: that is level 0.
            skirts.push_back(side);
            --waterLods[side];  // painted seas have twice as many corners
        }
    if (waterMesh) waterMesh->SetTriangles({QuadTriangulation::GetTriangles(waterLods)});
    if (skirts.empty()) return terrainMesh->SetTriangles({edgeDecimator.GetTriangles(lods)});
    MeshData mesh = terrainMesh->data();
    const std::size_t corners = edgeDecimator.points.size();  // what comes after them are strips of before
    mesh.positions.resize(corners);
    mesh.normals.resize(corners);
    for (int i = 0; i < 3; ++i) mesh.coordinates[std::size_t(i)].resize(corners);
    mesh.subMeshes = {edgeDecimator.GetTriangles(lods)};
    for (const std::size_t side : skirts) AddSeaSkirt(mesh, side, lods[side]);
    terrainMesh->SetData(std::move(mesh));
}

// Closes the gap between the sea floor at this side and the neighbour's painted sea: a wall from
// the edge up to seaPositions, without height where the ground is above the sea. Level 2 takes
// every fourth of 17 corners, 5 in all; from level 4 on just the two ends are left.
void TerrainQuadMeshData::AddSeaSkirt(MeshData& mesh, std::size_t side, int lod) const {
    const std::vector<int>& edge = edgeDecimator.edgeVertices[side];
    const std::size_t step = std::size_t(1) << std::min(lod, 4);
    for (std::size_t i = 0; i < edge.size(); i += step) {
        const auto low = std::size_t(edge[i]);
        const auto high = std::uint32_t(mesh.positions.size());
        mesh.positions.push_back(seaPositions[low]);
        mesh.normals.push_back(mesh.normals[low]);
        for (int k = 0; k < 3; ++k) mesh.coordinates[std::size_t(k)].push_back(mesh.coordinates[std::size_t(k)][low]);
        if (i == 0) continue;
        const auto before = std::uint32_t(edge[i - step]);  // seen from both sides
        // high - 1 is the upper corner of the round before, as each round adds exactly one.
        mesh.AddQuad(0, before, std::uint32_t(low), high, high - 1);
        mesh.AddQuad(0, high - 1, high, std::uint32_t(low), before);
    }
}

// Finer than the corners: what is too small for triangles still throws light and shade.
void TerrainQuadMeshData::BuildRelief(const QuadCoords& quad, const HeightSampler& ground, double slopeStrength) {
    constexpr int around = 3, row = textureSize + 2 * around;
    const double texel = GridSimplifier::EdgeOf(quad, ground.radius) / textureSize;
    // Texels of 1 m or less compare points 3 texels to either side, those of 2 m take 2, and large
    // ones their direct neighbours. More than `around` would read beyond the margin.
    const int step = std::clamp(int(std::lround(smoothest / texel)), 1, around);
    struct Point {
        Double3 up;
        double height;
    };
    std::vector<Point> points;
    points.reserve(row * row);
    for (int y = -around; y < textureSize + around; ++y)
        for (int x = -around; x < textureSize + around; ++x) {
            // The margin runs past 0 and 1, so texels at the edge get their slopes just as inner
            // ones do. The first and last texel lie right on the quad's edges.
            const double u = double(x) / (textureSize - 1), v = double(y) / (textureSize - 1);
            const Double3 up = TerrainProjection::ToQuadSurfaceDirection(quad, u, v);
            points.push_back({up, ground.GetTerrainHeight(up)});
        }
    // Scales heights for the normals only: not at all up to 60 m a texel, by the full
    // slopeStrength from 600 m on.
    const double strength = std::lerp(1, slopeStrength, SmoothStep(60, 600, texel));  // mountains show from space
    const auto place = [&](const Point& point) {
        const double height = sea == SeaLook::Painted ? std::max(point.height, seaLevel) : point.height;
        return point.up * (ground.radius + height * strength);
    };
    std::vector<std::uint16_t> pixels;
    pixels.reserve(4 * textureSize * textureSize);
    for (int y = around; y < textureSize + around; ++y)
        for (int x = around; x < textureSize + around; ++x) {
            const Point* here = &points[std::size_t(y * row + x)];
            const Double3 along = place(here[step]) - place(here[-step]),
                          across = place(here[row * step]) - place(here[-row * step]);
            Double3 normal = Double3::Cross(across, along).normalized();
            // Turned to point outward: the texture keeps only two parts of the normal, so the sign
            // of the third would be lost.
            if (Double3::Dot(normal, here->up) < 0) normal = -normal;
            pixels.push_back(Share(Double3::Dot(normal, frame.along) / 2 + 0.5));
            pixels.push_back(Share(Double3::Dot(normal, frame.across) / 2 + 0.5));
            double higher = 0;  // what lies around, on average
            for (const int way : {around, -around, around * row, -around * row}) higher += here[way].height / 4;
            // At 1 m a texel, surroundings 0.3 m higher on average give 2 * 0.3 / 3 = 0.2, so 0.8
            // is stored. Hilltops stay at 1, and no hollow gets darker than 0.6.
            pixels.push_back(Share(1 - std::clamp(hollowShade * (higher - here->height) / (around * texel), 0.0, 0.4)));
            pixels.push_back(HeightCode(here->height - (sea == SeaLook::None ? 0 : seaLevel)));
        }
    std::vector<std::byte> bytes(pixels.size() * sizeof(pixels[0]));
    std::memcpy(bytes.data(), pixels.data(), bytes.size());
    normalTexture = std::make_shared<Texture>(normalLayout, std::move(bytes));
    // Else filtering at one edge would mix in texels of the opposite one.
    normalTexture->edge = Texture::Edge::Clamp;
    normalTexture->anisotropy = 4;
}

void TerrainQuadMeshData::SetRelief(PropertyBlock& block) const {
    static const PropertyName normal("_Normal"), along("_Along"), up("_Up"), across("_Across");
    block.Set(normal, normalTexture);
    block.Set(along, frame.along);
    block.Set(up, frame.up);
    block.Set(across, frame.across);
}
