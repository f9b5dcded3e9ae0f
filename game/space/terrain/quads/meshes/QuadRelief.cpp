// What is too small for a quad's triangles still throws light and shade: its slopes and hollows as a picture.
#include "engine/graphics/textures/Mipmaps.h"
#include "game/space/planets/HeightSource.h"
#include "game/space/terrain/grid/GridSimplifier.h"
#include "game/space/terrain/quads/meshes/TerrainQuadMeshData.h"

namespace {
constexpr double hollowShade = 2;
constexpr double smoothest = 3;  // metres: slopes over less show the texels of the height maps as stripes
constexpr int around = 3;        // texels that the outermost ones look beyond the quad
constexpr int rowLength = TerrainQuadMeshData::textureSize + 2 * around;

struct Point {
    Double3 place;
    double height;
};
using Row = std::array<Point, rowLength>;

constexpr double heightStep = 0.01;  // metres, rounded up: enough for a shore
constexpr double hiddenFloor = -12;  // metres: from there on, water lets less through than a screen can show (Sea.glsl)

std::uint16_t HeightCode(double height) {
    return SamplerData::ValueOf(0.5 + height / TerrainQuadMeshData::codedHeight / 2);
}
}

void TerrainQuadMeshData::BuildRelief(const QuadCoords& quad, const HeightSampler& ground, double strength) {
    const double texel = GridSimplifier::EdgeOf(quad, ground.radius) / textureSize;
    const auto fill = [&](Row& row, int y) {
        for (int x = 0; x < rowLength; ++x) {
            const Double3 up = TerrainProjection::ToQuadSurfaceDirection(quad, double(x - around) / (textureSize - 1),
                                                                         double(y - around) / (textureSize - 1));
            const double height = ground.GetTerrainHeight(up);
            const double seen = sea == SeaLook::Painted ? std::max(height, HeightSource::seaLevel) : height;
            row[std::size_t(x)] = {up * (ground.radius + seen * strength), height};
        }
    };
    const int step = std::clamp(int(std::lround(smoothest / texel)), 1, around);
    const double water = sea == SeaLook::None ? 0 : HeightSource::seaLevel;
    std::vector<std::byte> bytes(Mipmaps::BytesOfAll(normalLayout));
    auto* pixel = reinterpret_cast<std::uint16_t*>(bytes.data());
    std::array<Row, 2 * around + 1> rows;  // those around the one that is being made
    for (int y = 0; y < rowLength; ++y) {
        fill(rows[std::size_t(y) % rows.size()], y);
        if (y < 2 * around) continue;
        const auto near = [&](int way) { return &rows[std::size_t(y - around + way) % rows.size()][around]; };
        const Point *here = near(0), *before = near(-step), *after = near(step), *low = near(-around),
                    *high = near(around);
        for (int x = 0; x < textureSize; ++x) {
            const Double3 along = here[x + step].place - here[x - step].place,
                          across = after[x].place - before[x].place;
            const Double3 normal = Double3::Cross(across, along).normalized();
            *pixel++ = SamplerData::ValueOf(Double3::Dot(normal, frame.along) / 2 + 0.5);
            *pixel++ = SamplerData::ValueOf(Double3::Dot(normal, frame.across) / 2 + 0.5);
            const double beside = here[x - around].height + here[x + around].height + low[x].height + high[x].height;
            const double hollow = (beside / 4 - here[x].height) / (around * texel);
            *pixel++ = SamplerData::ValueOf(1 - std::clamp(hollowShade * hollow, 0.0, 0.4));
            *pixel++ = HeightCode(here[x].height - water);
            isDry &= here[x].height - water > heightStep;
            isDeepSea &= sea != SeaLook::None && here[x].height - water < hiddenFloor;
        }
    }
    Mipmaps::Fill(normalLayout, bytes);
    normalTexture = std::make_shared<Texture>(normalLayout, std::move(bytes));
    normalTexture->edge = Texture::Edge::Clamp;
    normalTexture->anisotropy = 4;
}
