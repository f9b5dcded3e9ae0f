#include "game/space/terrain/quads/meshes/QuadHills.h"

#include <gtest/gtest.h>

#include "game/space/terrain/grid/QuadID.h"

// A wall along a meridian, on a ball without any other hill
TEST(QuadHills, RiseAsHighAsAWallInTheEastOrWestStands) {
    constexpr double radius = 200000, wall = 500, away = 2000;  // metres
    for (const PlaneBase& face : PlaneBase::All())
        for (const int quads : {64, 2048}) {  // of 6 km, with the wall in it, and of 200 m, far away from it
            const QuadCoords quad = QuadID{face.plane, face.dir, quads / 5, quads / 3}.GetCoords(quads);
            const Double3 middle = quad.trPosition.normalized(), along = QuadHills::AlongEquator(middle);
            for (const double side : {-1, 1}) {
                const Double3 foot = (middle + along * (side * away / radius)).normalized();
                const Double3 beyond = QuadHills::AlongEquator(foot) * side;
                const auto hills = QuadHills::Around(quad, radius, [&](const Double3& up) {
                    return Double3::Dot(up.normalized() - foot, beyond) > 0 ? wall : 0;
                });
                const Vector2 seen = hills[std::size_t(QuadHills::size * QuadHills::size / 2 + QuadHills::size / 2)];
                const double slope = wall / away - away / (2 * radius), sine = slope / std::sqrt(1 + slope * slope);
                const float found = side > 0 ? seen.y : seen.x;
                EXPECT_LT(found, sine * 1.02) << quads;
                EXPECT_GT(found, sine * 0.6) << quads;  // steps may pass the foot by half of the way
                EXPECT_NEAR(side > 0 ? seen.x : seen.y, 0, 0.01) << quads << ": the other side is open";
            }
        }
}
