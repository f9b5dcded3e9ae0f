/*
 * Bakes a cube map of clouds: it reads a recipe from JSON, adds up octaves of noise for the
 * direction of each texel and writes one byte per texel. The noise is taken in space at points of
 * a sphere, not on the flat faces, so the faces meet without seams. Rows are shared out among
 * threads, and each writes only its own pixels. A bad size or a failed write ends in an exception.
 */
#include "game/environment/baking/CloudStep.h"

#include <fstream>

#include <nlohmann/json.hpp>

#include "engine/fields/Fields.h"
#include "engine/files/Files.h"
#include "engine/graphics/drawing/CubeFace.h"
#include "engine/graphics/textures/TextureFile.h"
#include "engine/tasks/Task.h"
#include "game/terrain/baking/Noise.h"

namespace {
struct CloudRecipe {
    int size = 1024;      // texels along an edge of the cube
    double cells = 18.7;  // of the widest noise, in a radius of the planet
    int octaves = 8, seed = 0;
    FIELDS(CloudRecipe, size, cells, octaves, seed)
};

// Random values at the corners of a grid, and smooth ways between them.
float ValueNoise(const Vector3& place, int seed) {
    // The easing is flat at 0 and 1, so neighbouring cells join without a crease: a part of 0.25
    // becomes 0.156, and 0.5 stays.
    const Vector3 cell = glm::floor(place), part = place - cell, ease = part * part * (3.0f - 2.0f * part);
    const int x = int(cell.x), y = int(cell.y), z = int(cell.z);
    const auto row = [&](int up, int on) {
        return std::lerp(float(Hash01(x, y + up, z + on, seed)), float(Hash01(x + 1, y + up, z + on, seed)), ease.x);
    };
    return std::lerp(std::lerp(row(0, 0), row(1, 0), ease.y), std::lerp(row(0, 1), row(1, 1), ease.y), ease.z);
}

// 0 to 1; each octave half as strong as the one before.
float CloudAt(const Vector3& way, const CloudRecipe& recipe) {
    float sum = 0, share = 0.5f, whole = 0;
    Vector3 place = way * float(recipe.cells);
    // Swapped axes, a shift and a factor a little off 2 keep the grids of successive octaves from
    // lining up.
    for (int i = 0; i < recipe.octaves; ++i, share /= 2, place = Vector3(place.y, place.z, place.x) * 2.03f + 17.3f) {
        sum += ValueNoise(place, recipe.seed) * share;
        whole += share;
    }
    // Two octaves have shares of 0.5 and 0.25; dividing by their sum, 0.75, stretches the result
    // back to the full range.
    return sum / whole;
}
}

void BakeClouds(BakeJob& job) {
    CloudRecipe recipe;
    CloudRecipe::Fields().Read(ParseJson(Files::ReadText(job.source)), &recipe);
    // Checked before anything is allocated: 4096 already takes about 100 MB.
    if (recipe.size < 1 || recipe.size > 4096) throw std::runtime_error("size: a number from 1 to 4096 is wanted");
    const std::size_t size = std::size_t(recipe.size);
    std::vector<std::byte> pixels(6 * size * size);
    Tasks::InParallel(6 * size, [&](std::size_t first, std::size_t end) {
        for (std::size_t row = first; row < end; ++row)
            for (std::size_t x = 0; x < size; ++x) {
                // Half a texel is added to hit its middle: with a size of 4, u runs from -0.75 to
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
    // Flushing here brings out write errors that the destructor would swallow.
    if (!(file << TextureFile::Write(layout, pixels)).flush()) throw std::runtime_error("can't write the result");
}
