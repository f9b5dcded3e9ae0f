/*
 * Reads 16-bit maps with bilinear blending, either a flat map or the six faces of a cube in a row.
 * BilinearTaps picks the four texels and their shares, with wrapping for tiled maps and stopping
 * at the edge for all others. Heightmap has one value for each texel, BiomeMask two side by side.
 */
#include "game/space/terrain/heights/Heightmap.h"

#include <algorithm>
#include <stdexcept>

namespace {
// Between 0 and the size; coordinates of tiled maps go round and round.
double Wrapped(double coordinate, int size) {
    // The cast cuts towards zero, so -0.25 remains -0.25 and becomes 0.75 below. A tiny negative
    // number plus 1 rounds to exactly 1, and then the result is the size itself.
    double part = coordinate - double(std::int64_t(coordinate));
    if (part < 0) part += 1;
    return part * size;
}

SamplerData Zeros(bool isCube, int channels) {
    // Two by two texels: 4 for a flat map, 24 for the six faces.
    return {std::vector<std::uint16_t>((isCube ? 24 : 4) * channels), 2, 2};
}
}

BilinearTaps BilinearTaps::Repeated(int width, int height, double u, double v) {
    // Texel centres lie at halves, hence the shift. With a width of 4, u = 0 gives 0.875 * 4 =
    // 3.5: half of texel 3 and half of texel 0.
    const double fx = Wrapped(u - 0.5 / width, width), fy = Wrapped(v - 0.5 / height, height);
    int x0 = int(fx), y0 = int(fy);
    // Has to come before the correction below. If x0 equals the width, the share is 0 here, and
    // texel 0 is then taken whole.
    const double x = fx - x0, y = fy - y0;
    if (x0 >= width) x0 = 0;
    if (y0 >= height) y0 = 0;
    const int x1 = x0 + 1 == width ? 0 : x0 + 1, y1 = y0 + 1 == height ? 0 : y0 + 1;
    return {y0 * width + x0, y0 * width + x1, y1 * width + x0, y1 * width + x1, x, y};
}

BilinearTaps BilinearTaps::Clamped(int width, int height, double u, double v) {
    // With a width of 4, u = 0.5 gives 1.5, between texels 1 and 2, while u = 1 stops at 3. A
    // cube's face is therefore never blended with its neighbour.
    const double fx = std::clamp(u * width - 0.5, 0.0, width - 1.0),
                 fy = std::clamp(v * height - 0.5, 0.0, height - 1.0);
    const int x0 = int(fx), y0 = int(fy), x1 = std::min(x0 + 1, width - 1), y1 = std::min(y0 + 1, height - 1);
    return {y0 * width + x0, y0 * width + x1, y1 * width + x0, y1 * width + x1, fx - x0, fy - y0};
}

BaseHeightmap::BaseHeightmap(SamplerData from, int channels) : data(std::move(from)) {
    const std::size_t face = std::size_t(std::max(data.width, 0)) * std::max(data.height, 0) * channels;
    // Accepts one face or six and refuses empty maps. Sampling does no checks of its own, so
    // SampleCube relies on being used with a map of six.
    if (!face || (data.values.size() != face && data.values.size() != 6 * face))
        throw std::runtime_error("The map's size doesn't fit its values.");
}

std::shared_ptr<const Heightmap> Heightmap::FromSampler(std::string_view blob) {
    return std::make_shared<Heightmap>(SamplerDecompressor::Decompress(blob));
}

std::shared_ptr<const Heightmap> Heightmap::Placeholder(bool isCube) {
    // All zeros, so whoever scales the value between two heights gets the start height.
    return std::make_shared<Heightmap>(Zeros(isCube, 1));
}

// The offset counts texels from the start of the data to the face wanted. Blending is done on the
// stored numbers, which are scaled once at the end.
double Heightmap::Sample(bool repeat, double u, double v, int offset) const {
    const auto taps = (repeat ? BilinearTaps::Repeated : BilinearTaps::Clamped)(data.width, data.height, u, v);
    const std::uint16_t* const face = data.values.data() + offset;
    return taps.Blend([face](int i) { return double(face[i]); }) * InvUShortMax;
}

double Heightmap::SampleCube(const CubeFaceUV& place) const {
    // The faces lie one after another in the order of CubeFaceUV.
    return Sample(false, place.u, place.v, place.face * pixelCount());
}

std::shared_ptr<const BiomeMask> BiomeMask::Deserialize(std::string_view blob) {
    return std::make_shared<BiomeMask>(SamplerDecompressor::Decompress(blob));
}

std::shared_ptr<const BiomeMask> BiomeMask::Placeholder(bool isCube) {
    // Zero in both channels means the first biome with full weight in HeightSampler::BiomeWeights.
    return std::make_shared<BiomeMask>(Zeros(isCube, 2));
}

Double2 BiomeMask::SampleUV(bool repeat, double u, double v, int offset) const {
    const auto taps = (repeat ? BilinearTaps::Repeated : BilinearTaps::Clamped)(data.width, data.height, u, v);
    // The offset is in texels and each has two values, so it is doubled. Texel 3 of a face is
    // found at 6 and 7.
    const std::uint16_t* const face = data.values.data() + 2 * offset;
    return {taps.Blend([face](int i) { return double(face[2 * i]); }) * InvUShortMax,
            taps.Blend([face](int i) { return double(face[2 * i + 1]); }) * InvUShortMax};
}

Double2 BiomeMask::SampleCube(const CubeFaceUV& place) const {
    return SampleUV(false, place.u, place.v, place.face * pixelCount());
}
