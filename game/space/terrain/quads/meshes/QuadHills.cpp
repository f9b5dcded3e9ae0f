/*
 * Finds for each place of a 48 by 48 grid how steeply the ground rises both ways along the
 * equator. Near ground is read from a table of heights that reaches a quarter of an edge beyond
 * the quad; farther ground is searched from 7 by 7 nodes only and blended between them. Each place
 * starts with that far slope, walks outwards through the table and keeps the steepest slope it
 * meets, which ends up as a sine.
 */
#include "game/space/terrain/quads/meshes/QuadHills.h"

#include <algorithm>
#include <array>

namespace {
constexpr double beyond = 0.25;     // of the quad's edge that is well known around it
constexpr double nearest = 3;       // metres: what is nearer is too small
constexpr double farthest = 30000;  // metres

// The heights in and around a quad
class Surroundings {
public:
    Surroundings(const QuadCoords& quad, const QuadHills::HeightAt& heightAt) {
        const auto placeOf = [](int point) { return point * spacing - beyond; };
        for (int y = 0; y < points; ++y)
            for (int x = 0; x < points; ++x)
                heights[std::size_t(y * points + x)] =
                    float(heightAt(TerrainProjection::ToQuadSurfaceDirection(quad, placeOf(x), placeOf(y))));
    }
    static bool Contains(const Double2& place) {
        return std::min(place.x, place.y) >= -beyond && std::max(place.x, place.y) <= 1 + beyond;
    }
    double At(const Double2& place) const {
        const double x = (place.x + beyond) / spacing, y = (place.y + beyond) / spacing;
        // The outer rim, 1.25, is point 71: clamped to 70 with a part of 1, so that the neighbours
        // read below still lie within the table.
        const int left = std::clamp(int(x), 0, points - 2), low = std::clamp(int(y), 0, points - 2);
        const float* here = &heights[std::size_t(low * points + left)];
        return std::lerp(std::lerp(here[0], here[1], x - left), std::lerp(here[points], here[points + 1], x - left),
                         y - low);
    }

    static constexpr int points = 72;
    static constexpr double spacing = (1 + 2 * beyond) / (points - 1);

private:
    std::array<float, points * points> heights;
};

// The highest hill beyond them: its slope from height 0, and what each metre of height takes away from that.
struct FarHill {
    // Kept apart so that one node serves places of other heights. Leaving out the planet's curve,
    // a hill 600 metres high and 3000 away has slope 0.2 and loss 1/3000: from 300 metres up, 0.1
    // is left.
    double slope = -1, loss = 0;
};
FarHill Between(const FarHill& a, const FarHill& b, double part) {
    return {std::lerp(a.slope, b.slope, part), std::lerp(a.loss, b.loss, part)};
}

class FarHills {
public:
    FarHills(const QuadCoords& quad, double radius, const QuadHills::HeightAt& heightAt) {
        const double edge = 2 * quad.size * radius;
        for (int i = 0; i < nodes * nodes; ++i) {
            const int row = i / nodes, column = i % nodes;
            const Double3 up =
                TerrainProjection::ToQuadSurfaceDirection(quad, column / (nodes - 1.0), row / (nodes - 1.0));
            const Double3 along = QuadHills::AlongEquator(up);
            const double here = heightAt(up);
            for (const bool after : {false, true}) {
                double highest = -1;
                // An edge of 4000 metres gives ways of 1000, 1500, 2250 and so on to about 25600.
                // From an edge of 120 kilometres on, the loop never runs and the hill keeps its
                // slope of -1.
                for (double way = edge * beyond; way < farthest; way *= 1.5) {
                    const double height = heightAt(up + along * ((after ? way : -way) / radius));
                    // The ball curves away from a level line by about way * way / (2 * radius);
                    // divided by the way, that is the fall.
                    const double fall = way / (2 * radius), slope = (height - here) / way - fall;
                    if (slope <= highest) continue;
                    highest = slope;
                    // Chosen by the slope from the node's own height, but stored as from height 0,
                    // since SlopeFrom takes off the height of the place.
                    hills[after][std::size_t(i)] = {height / way - fall, 1 / way};
                }
            }
        }
    }
    double SlopeFrom(const Double2& place, double height, bool after) const {
        const double x = place.x * (nodes - 1), y = place.y * (nodes - 1);
        const int left = std::min(int(x), nodes - 2), low = std::min(int(y), nodes - 2);
        const FarHill* node = &hills[after][std::size_t(low * nodes + left)];
        const FarHill hill =
            Between(Between(node[0], node[1], x - left), Between(node[nodes], node[nodes + 1], x - left), y - low);
        return hill.slope - hill.loss * height;
    }

private:
    static constexpr int nodes = 7;
    std::array<std::array<FarHill, nodes * nodes>, 2> hills;
};

// How far a metre leads over the quad, on a way along its ground
Double2 PerMetre(const QuadCoords& quad, double radius, const Double3& up, const Double3& way) {
    const double out = Double3::Dot(up, quad.yDir);
    // How the point up / out on the cube's face moves as `up` moves along the way. Dividing by 2 *
    // size counts in edges of the quad, dividing by the radius makes it per metre.
    const Double3 onCube = (way - up * (Double3::Dot(way, quad.yDir) / out)) / (out * 2 * quad.size * radius);
    return {Double3::Dot(onCube, quad.xDir), Double3::Dot(onCube, quad.zDir)};
}
}

Double3 QuadHills::AlongEquator(const Double3& up) {
    const Double3 along = Double3::Cross(Double3::up, up);
    return along.IsLongerThan(1e-9) ? along.normalized() : Double3::right;  // at a pole, any way will do
}

std::vector<Vector2> QuadHills::Around(const QuadCoords& quad, double radius, const HeightAt& heightAt) {
    const Surroundings near(quad, heightAt);
    const FarHills far(quad, radius, heightAt);
    const double first = std::max(2 * quad.size * radius * Surroundings::spacing, nearest);
    std::vector<Vector2> sines;
    for (int y = 0; y < size; ++y)
        for (int x = 0; x < size; ++x) {
            const Double2 place{x / (size - 1.0), y / (size - 1.0)};
            const Double3 up = TerrainProjection::ToQuadSurfaceDirection(quad, place.x, place.y);
            const Double2 metre = PerMetre(quad, radius, up, AlongEquator(up));
            const double here = near.At(place);
            const auto sineOf = [&](bool after) {
                double slope = far.SlopeFrom(place, here, after);
                // The way grows by 1.3 each time, so it leaves the table in the end, and only that
                // ends the loop.
                for (double way = first;; way *= 1.3) {
                    const Double2 there = place + metre * (after ? way : -way);
                    // The slope is a tangent: 0.75 becomes 0.75 / 1.25 = 0.6.
                    if (!Surroundings::Contains(there)) return float(slope / std::sqrt(1 + slope * slope));
                    slope = std::max(slope, (near.At(there) - here) / way - way / (2 * radius));
                }
            };
            sines.emplace_back(sineOf(false), sineOf(true));
        }
    return sines;
}
