/*
 * Bakes the height and mask of one landmark into square maps. Both makers hand a function to
 * ForEachTexel, which finds the direction from the planet's centre for each texel and calls it
 * from parallel tasks. MakeFieldLandmark looks up a field of the planet there, while
 * MakeSiteLandmark asks a Site for the wanted height and stores the difference from the global
 * one. The masks fade to 0 before the border, so that a landmark has no visible edge.
 */
#include "game/space/terrain/baking/LandmarkMaps.h"

#include <nlohmann/json.hpp>

#include "engine/math/Rotation.h"
#include "engine/tasks/Task.h"
#include "game/space/terrain/baking/Noise.h"
#include "game/space/terrain/heights/TerrainRuntime.h"

namespace {
// Calls act(index, x, y, direction): x to the east and y to the north, from -1 to 1.
template <class F> void ForEachTexel(const LandmarkData& landmark, int size, double radius, F act) {
    // A runtime with this landmark alone supplies the rotation and size, so the maps lie just
    // where the game will put them.
    TerrainGlobalData one;
    one.landmarks = {landmark};
    const TerrainRuntime runtime(radius, one);
    const auto& [rotation, half] = std::tie(runtime.landmarks[0].landmarkRotation, runtime.landmarks[0].landmarkSize);
    // Tasks share out the rows, so act runs on several threads at once. It may write only to its
    // own index.
    Tasks::InParallel(size, [&](std::size_t first, std::size_t end) {
        for (int row = int(first); row < int(end); ++row)
            for (int column = 0; column < size; ++column) {
                const double x = (2 * column + 1.0) / size - 1, y = (2 * row + 1.0) / size - 1;
                const double px = x * half.x, py = y * half.y;
                // The point on the unit sphere below the texel, seen along -z; the max covers
                // texels beyond the sphere's outline. The transposed rotation is the inverse one
                // and leads back to the planet's directions.
                const glm::dvec3 place(px, py, -std::sqrt(std::max(0.0, 1 - px * px - py * py)));
                act(row * size + column, x, y, FromGlm(glm::transpose(rotation) * place));
            }
    });
}

struct Hill {
    double x, y, radius, height;
};

class Site {
public:
    Site(const Json& recipe, double radius) : radius(radius) {
        for (const Json& point : recipe.at("coast")) coast.emplace_back(point.at(0), point.at(1));
        for (const Json& hill : recipe.at("hills")) hills.push_back({hill.at(0), hill.at(1), hill.at(2), hill.at(3)});
    }

    double HeightAt(double x, double y) const {
        // Land lies to the west: shore is the distance to the coast in metres, negative at sea.
        // The sea floor sinks 3.5 metres in 100 until it reaches seaBed.
        const double away = std::hypot(x, y), shore = CoastAt(y) - x;
        if (shore < 0) return std::max(seaBed, seaSlope * shore);
        const double noise = SpaceFractal(Double3(x, y, 0) / 900.0, 4, 7);
        const double gentle = gentleHeight * std::max(noise, -0.3) * SmoothStep(quietWithin, 2200, away);
        // away * away / (2 * radius) is how far a sphere drops below a level plane: 0.13 metres at
        // 1300 metres, for a radius of 6371 km. Adding it keeps the ground level. The last factor
        // brings land down to 0 at the shore, where the sea begins.
        return (plain + std::min(away * away / (2 * radius), highestRise) + gentle + HillsAt(x, y)) *
               SmoothStep(0, beach, shore);
    }

private:
    static constexpr double plain = 5.1, highestRise = 2.2;  // metres; flat, while the planet falls away below it
    static constexpr double quietWithin = 1300, gentleHeight = 10;
    static constexpr double beach = 42, seaSlope = 0.035, seaBed = -90;

    // A smooth curve through the points, from south to north.
    double CoastAt(double y) const {
        std::size_t i = 1;
        while (i + 2 < coast.size() && coast[i].y < y) ++i;
        const Double2 &a = coast[i - 1], &b = coast[i];
        // Taken from the points on both sides, so neighbouring pieces share it and join without a
        // kink. Each point must lie further north than the last, or this divides by zero.
        const auto slope = [&](std::size_t at) {
            const Double2 &before = coast[at ? at - 1 : 0], &after = coast[std::min(at + 1, coast.size() - 1)];
            return (after.x - before.x) / (after.y - before.y);
        };
        const double span = b.y - a.y, t = std::clamp((y - a.y) / span, 0.0, 1.0), s = 1 - t;
        return a.x * s * s * (1 + 2 * t) + b.x * t * t * (3 - 2 * t) +
               span * (slope(i - 1) * t * s * s - slope(i) * t * t * s);
    }

    // They melt into each other: the mere highest would leave creases.
    double HillsAt(double x, double y) const {
        double cubes = 0;
        for (const Hill& hill : hills) {
            const double height = hill.height * SmoothStep(1.25, 0, std::hypot(x - hill.x, y - hill.y) / hill.radius);
            cubes += height * height * height;
        }
        // The cube root of the summed cubes stays close to the higher hill: 100 and 50 metres give
        // 104.
        return std::cbrt(cubes);
    }

    const double radius;
    std::vector<Double2> coast;
    std::vector<Hill> hills;
};
}

LandmarkMaps MakeFieldLandmark(const PlanetShape& shape, const LandmarkData& landmark, const Json& recipe) {
    const auto field = shape.fields.find(recipe.at("field"));
    if (field == shape.fields.end()) throw std::runtime_error("field: there is no field of that name");
    const int size = recipe.at("size");
    LandmarkMaps maps{{{0}, 1, 1}, {std::vector<std::uint16_t>(std::size_t(size) * size), size, size}};
    ForEachTexel(landmark, size, shape.radius, [&](int index, double x, double y, const Double3& direction) {
        // Fades in a square frame, from full at 0.93 of the half width to nothing at 0.99.
        const double inside = SmoothStep(0.99, 0.93, std::max(std::abs(x), std::abs(y)));
        maps.mask.values[index] = SamplerData::ValueOf(inside * field->second[shape.grid.Nearest(direction)]);
    });
    return maps;
}

LandmarkMaps MakeSiteLandmark(const Heightmap& global, const HeightRange& globalHeight, double radius,
                              const LandmarkData& landmark, const Json& recipe) {
    const Site site(recipe, radius);
    const int size = recipe.at("size");
    const std::vector<std::uint16_t> empty(std::size_t(size) * size);
    LandmarkMaps maps{{empty, size, size}, {empty, size, size}};
    // Half the width, in metres: 2 km make 1000.
    const double halfX = landmark.widthKm.x * 500, halfY = landmark.widthKm.y * 500;
    ForEachTexel(landmark, size, radius, [&](int index, double x, double y, const Double3& direction) {
        const double below = globalHeight.At(global.SampleCube(CubeFaceUV::Of(direction)));
        const double wanted = site.HeightAt(x * halfX, y * halfY);
        // Stored as a share of the landmark's height range, which has to span the differences:
        // with -100 to 300, a wanted 60 above a global 40 is (20 + 100) / 400 = 0.3.
        maps.height.values[index] = SamplerData::ValueOf((wanted - below - landmark.height.start) /
                                                         (landmark.height.end - landmark.height.start));
        maps.mask.values[index] = SamplerData::ValueOf(1 - SmoothStep(0.6, 0.98, std::hypot(x, y)));
    });
    return maps;
}
