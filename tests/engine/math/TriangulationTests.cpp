/*
 * Checks triangulations by their properties, not against stored lists: the triangles must fill the
 * area, run clockwise and have no point inside their circumcircles, which is the Delaunay
 * condition. Two helpers walk through the result three indices at a time. The random points come
 * from a fixed seed, so a failing run can be repeated.
 */
#include "engine/math/Triangulation.h"

#include <gtest/gtest.h>

#include <random>

namespace {
double AreaOf(const std::vector<Vector2>& points, const std::vector<std::uint32_t>& triangles) {
    double area = 0;
    for (std::size_t i = 0; i < triangles.size(); i += 3) {
        const Vector2 a = points[triangles[i]], b = points[triangles[i + 1]], c = points[triangles[i + 2]];
        // The cross product is negative for clockwise corners, hence the minus: (0, 0), (0, 1),
        // (1, 0) gives -(0 - 1) / 2 = 0.5. Checking each part keeps a reversed triangle from
        // cancelling out an overlap in the sum.
        const double part = -((b.x - a.x) * (c.y - a.y) - (b.y - a.y) * (c.x - a.x)) / 2;
        EXPECT_GT(part, 0) << "runs against the clock, or is flat";
        area += part;
    }
    return area;
}

// The definition itself
void ExpectEmptyCircles(const std::vector<Vector2>& points, const std::vector<std::uint32_t>& triangles) {
    for (std::size_t i = 0; i < triangles.size(); i += 3) {
        // Points are taken relative to this corner. The circle then runs through the origin, and
        // the length of its middle is its radius.
        const Double2 a(points[triangles[i]].x, points[triangles[i]].y);
        const auto from = [&](std::uint32_t index) { return Double2(points[index].x, points[index].y) - a; };
        const Double2 b = from(triangles[i + 1]), c = from(triangles[i + 2]);
        // For b = (0, 1) and c = (1, 0), d is -2 and the middle is (0.5, 0.5). A flat triangle
        // would make d zero.
        const double d = 2 * (b.x * c.y - b.y * c.x), bb = b.sqrMagnitude(), cc = c.sqrMagnitude();
        const Double2 middle((c.y * bb - b.y * cc) / d, (b.x * cc - c.x * bb) / d);
        // The triangle's own corners lie on the circle, and on a grid others may too, such as the
        // fourth corner of a cell. The comparison therefore gives way by a millionth of the
        // radius.
        for (std::uint32_t k = 0; k < points.size(); ++k)
            ASSERT_GT((from(k) - middle).magnitude(), middle.magnitude() * (1 - 1e-6)) << "triangle " << i / 3;
    }
}
}

TEST(Triangulation, CoversAllPointsWithTrianglesWhoseCirclesAreEmpty) {
    std::mt19937 random(7);
    std::uniform_real_distribution<float> anywhere(-1, 1);
    std::uniform_int_distribution<int> cell(0, 16);
    for (int run = 0; run < 40; ++run) {
        SCOPED_TRACE(run);
        // A square's border, as pieces of ground have it, with points on its grid or anywhere in it
        std::vector<Vector2> points;
        // Each step adds one point to each side, beginning with the four corners at -1. The last
        // step is at 0.875, so no corner comes twice, and the border has 64 points.
        for (int i = 0; i < 16; ++i) {
            const float at = i * 0.125f - 1;
            points.insert(points.end(), {{at, -1}, {1, at}, {-at, 1}, {-1, -at}});
        }
        // Run 0 has the bare border, run 39 has 195 points more. Even runs pick from the grid,
        // which brings points that coincide or share a circle; odd runs pick freely.
        for (int i = 0; i < run * 5; ++i)
            points.push_back(run % 2 ? Vector2(anywhere(random), anywhere(random))
                                     : Vector2(cell(random) * 0.125f - 1, cell(random) * 0.125f - 1));
        const auto triangles = Triangulate(points);
        // The square reaches from -1 to 1 both ways, so its area is 4.
        EXPECT_NEAR(AreaOf(points, triangles), 4, 1e-5);
        ExpectEmptyCircles(points, triangles);
    }
}

TEST(Triangulation, LeavesOutWhatIsIgnoredAndWhatHasNoArea) {
    const std::vector<Vector2> square = {{0, 0}, {1, 0}, {0, 1}, {1, 1}, {0.5f, 0.5f}, {0, 0}};
    // The middle joins the four corners into four triangles. The last point repeats the first and
    // must add none.
    EXPECT_EQ(Triangulate(square).size(), 4 * 3u);
    const auto without = Triangulate(square, {false, false, false, false, true, false});
    // Without the middle two triangles remain, and index 4 must not appear, though the other
    // points keep their numbers.
    EXPECT_EQ(without.size(), 2 * 3u);
    EXPECT_EQ(std::count(without.begin(), without.end(), 4u), 0);
    EXPECT_TRUE(Triangulate({{0, 0}, {1, 1}, {2, 2}}).empty());
    EXPECT_TRUE(Triangulate({}).empty());
}
