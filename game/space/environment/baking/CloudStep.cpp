/*
 * Bakes a cube map with one byte of cloud thickness for each texel. BakeClouds reads the recipe
 * and shares the rows among workers, turning each texel into a direction from the planet's middle.
 * CloudAt adds up cover, weather, belts and flakes for that direction, with noise from Octaves and
 * ValueNoise. Workers share only the pixel array, where each writes its own rows.
 */
#include "game/space/environment/baking/CloudStep.h"

#include <algorithm>
#include <cmath>
#include <fstream>

#include <nlohmann/json.hpp>

#include "engine/fields/Fields.h"
#include "engine/files/Files.h"
#include "engine/graphics/drawing/CubeFace.h"
#include "engine/graphics/textures/TextureFile.h"
#include "engine/tasks/Task.h"
#include "game/space/terrain/baking/Noise.h"

namespace {
struct CloudRecipe {
    int size = 1024;      // texels along an edge of the cube
    double cells = 18.7;  // of the widest flakes, in a radius of the planet
    int octaves = 8, seed = 0;
    // How thick clouds are everywhere, and by how much each of these changes that
    float cover = 0.5f, flakes = 1, weather = 0, belts = 0;
    FIELDS(CloudRecipe, size, cells, octaves, seed, cover, flakes, weather, belts)
};

// Random values at the corners of a grid, and smooth ways between them.
float ValueNoise(const Vector3& place, int seed) {
    // Floor and not a cast, so places below zero get the right cell: -0.3 lies in cell -1 with
    // part 0.7. The easing is flat at both ends, which hides the borders between cells; a part of
    // 0.25 becomes about 0.16.
    const Vector3 cell = glm::floor(place), part = place - cell, ease = part * part * (3.0f - 2.0f * part);
    const int x = int(cell.x), y = int(cell.y), z = int(cell.z);
    const auto row = [&](int up, int on) {
        return std::lerp(float(Hash01(x, y + up, z + on, seed)), float(Hash01(x + 1, y + up, z + on, seed)), ease.x);
    };
    return std::lerp(std::lerp(row(0, 0), row(1, 0), ease.y), std::lerp(row(0, 1), row(1, 1), ease.y), ease.z);
}

// 0 to 1; each octave half as strong as the one before.
float Octaves(Vector3 place, int count, int seed) {
    float sum = 0, share = 0.5f, whole = 0;
    // Swapped axes, a factor just off 2 and a shift keep the grids of the octaves from lining up.
    for (int i = 0; i < count; ++i, share /= 2, place = Vector3(place.y, place.z, place.x) * 2.03f + 17.3f) {
        sum += ValueNoise(place, seed) * share;
        whole += share;
    }
    // Three octaves weigh 0.5, 0.25 and 0.125; dividing by their sum of 0.875 brings the result
    // back to the full range.
    return sum / whole;
}

float CloudAt(const Vector3& way, const CloudRecipe& recipe) {
    const int seed = recipe.seed;
    float cover = recipe.cover;
    Vector3 drift(0);
    if (recipe.weather > 0) {  // winds along the equator draw it out and stir it
        // Noise changes faster along y than around it, so the patches come out long beside the
        // equator.
        const Vector3 wide = way * Vector3(2.6f, 4.6f, 2.6f);
        drift = {Octaves(wide + 3.1f, 3, seed + 1), Octaves(wide + 9.7f, 3, seed + 2),
                 Octaves(wide + 5.3f, 3, seed + 3)};
        // Centred on zero, so the stirring favours no direction.
        drift -= 0.5f;
        cover += recipe.weather * (Octaves(wide * 1.3f + drift * 3.2f, 4, seed + 4) - 0.5f);
    }
    // Full strength at the equator, the opposite near 28 degrees on both sides, where 14 y²
    // reaches pi, then rising and falling again towards the poles.
    cover += recipe.belts * std::cos(14 * way.y * way.y);
    cover += recipe.flakes * (Octaves((way + drift * 0.22f) * float(recipe.cells), recipe.octaves, seed) - 0.5f);
    return std::clamp(cover, 0.0f, 1.0f);
}
}

void BakeClouds(BakeJob& job) {
    CloudRecipe recipe;
    CloudRecipe::Fields().Read(ParseJson(Files::ReadText(job.source)), &recipe);
    // Checked before the size is made unsigned and memory is taken: 4096 already needs about 100
    // MB.
    if (recipe.size < 1 || recipe.size > 4096) throw std::runtime_error("size: a number from 1 to 4096 is wanted");
    const std::size_t size = std::size_t(recipe.size);
    std::vector<std::byte> pixels(6 * size * size);
    Tasks::InParallel(6 * size, [&](std::size_t first, std::size_t end) {
        for (std::size_t row = first; row < end; ++row)
            for (std::size_t x = 0; x < size; ++x) {
                // Through the middle of the texel: at size 4 the first gives -0.75 and the last
                // 0.75.
                const float u = (float(x) + 0.5f) / float(size) * 2 - 1;
                const float v = (float(row % size) + 0.5f) / float(size) * 2 - 1;
                const Vector3 way = glm::normalize(CubeFace::Of(int(row / size)).DirectionOf(u, v));
                pixels[row * size + x] = std::byte(std::lround(CloudAt(way, recipe) * 255));
            }
    });
    const TextureLayout layout{.format = PixelFormat::R8,
                               .width = recipe.size,
                               .height = recipe.size,
                               .shape = TextureShape::Cube,
                               .mipmaps = true};
    std::ofstream file(job.result, std::ios::binary);
    // Flushed before the test, because an error in the destructor would go unseen.
    if (!(file << TextureFile::Write(layout, pixels)).flush()) throw std::runtime_error("can't write the result");
}
