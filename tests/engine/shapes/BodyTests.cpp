/*
 * Builds bodies from recipe lines and checks their meshes by geometry instead of stored meshes. A
 * mesh is taken apart into single triangles, from which volume, open sides and the lean of the
 * normals follow. The volume means something only if the surface is closed and faces outwards, so
 * the first test checks these together. The others look at normals along edges and at texture
 * coordinates round a body.
 */
#include <gtest/gtest.h>

#include <map>

#include "tests/engine/shapes/RecipeShape.h"

namespace {
struct Triangle {
    Double3 corners[3], normals[3];
    // Points outwards if the corners run counter-clockwise seen from outside; its length is twice
    // the area.
    Double3 areaNormal() const { return Double3::Cross(corners[1] - corners[0], corners[2] - corners[0]); }
};

std::vector<Triangle> Triangles(const MeshData& mesh) {
    std::vector<Triangle> triangles;
    for (const auto& indices : mesh.subMeshes)
        for (std::size_t i = 0; i < indices.size(); ++i) {
            if (i % 3 == 0) triangles.emplace_back();
            triangles.back().corners[i % 3] = Double3(mesh.positions[indices[i]]);
            triangles.back().normals[i % 3] = Double3(mesh.normals[indices[i]]);
        }
    return triangles;
}

// Adds up the signed tetrahedra between the origin and each triangle, so the origin may lie
// outside the body. Corners (1,0,0), (0,1,0), (0,0,1) give 1/6; a body turned inside out comes out
// negative.
double Volume(const std::vector<Triangle>& triangles) {
    double volume = 0;
    for (const Triangle& t : triangles)
        volume += Double3::Dot(t.corners[0], Double3::Cross(t.corners[1], t.corners[2])) / 6;
    return volume;
}

// Every side of a triangle must be met by another triangle that runs the other way.
int OpenSides(const std::vector<Triangle>& triangles) {
    using Place = std::array<long, 3>;
    // Corners stored twice, say for separate normals, or apart by a rounding error must count as
    // one place.
    const auto place = [](const Double3& at) {
        return Place{std::lround(at.x * 1e4), std::lround(at.y * 1e4), std::lround(at.z * 1e4)};
    };
    std::map<std::pair<Place, Place>, int> sides;
    for (const Triangle& t : triangles)
        for (int i = 0; i < 3; ++i) {
            const Place a = place(t.corners[i]), b = place(t.corners[(i + 1) % 3]);
            // Both directions share a key, the smaller place first: one way adds, the other takes
            // away, and a matched side ends at 0. A side whose ends round to the same place is
            // passed over.
            if (a < b) ++sides[{a, b}];
            else if (b < a) --sides[{b, a}];
        }
    return int(std::count_if(sides.begin(), sides.end(), [](const auto& side) { return side.second != 0; }));
}
}

TEST(Body, IsClosedFacesOutwardsAndHoldsWhatItShould) {
    const double flat = 0.1736481777;  // sine of 10 degrees: a vault's half circle is 9 of them times radius squared
    // A turned square with corners at radius 2 has the area 2 * 2 * 2 = 8, times height 3 is 24;
    // with /4,0 the radius 1 reaches the sides instead, so the area is 4. The last recipe makes 8
    // * 3 * 2 = 48 copies, each of 24 * .5 * .5 * .5 = 3.
    const struct {
        const char* recipe;
        double volume, tolerance;
    } cases[] = {
        {"box m 2,3,4", 24, 0},
        {"box m 2,2,2,.5", 6.8798, .01},  // cube 1 + 6 sides + 12 quarter rods + a ball of radius .5
        {"turn m 0,0 2,0 2,3 0,3 /4", 24, 0},
        {"turn m 1,0 2,0 2,1 1,1 /4", 6, 0},
        {"turn m 1,0 2,0 2,1 1,1 /4 ~0,90", 1.5, 0},
        {"turn m 0,0 1,0 1,1 0,1 /4,0", 4, 0},
        {"turn m 0,-1 1,-1,1 1,1,1 0,1", 4.18879, .01},
        {"ball m 1,2", 8.37758, .01},
        {"panel m 1,2,.1,.05 10,0,20", .2, .02},
        {"slab m 2 0,0 4,0 4,4 2,2 0,4", 24, 0},
        {"slab m 2 0,4 2,2 4,4 4,0 0,0", 24, 0},  // outlines may run either way
        {"plate m 1,3 0,0 4,0 4,4 2,2 0,4", 24, 0},
        {"sweepx m 1,3 0,0 4,0 4,4 2,2 0,4", 24, 0},
        {"sweepz m 1,3 0,0 4,0 4,4 2,2 0,4", 24, 0},
        {"tube m .1 0,0,0 0,0,5,1 5,0,5", .3007, .02},  // the bend saves .43 of 10
        {"beam m .5 0,0,0 0,0,4 3,0,4 3,9,4", 16, 0},
        {"vault m 0,10 2,3", 10 * (12 + 36 * flat), 0},
        {"hoop m 0,1 1,2,0", 27 * flat, 0},
        {"mx box m 2,3,4 @5,0,0 ^10,20,30", 48, 0},
        {"mx my mz x3 row2:0,9,0 slab m 2 0,0 4,0 4,4 2,2 0,4 @9,9,9 *.5", 48 * 3, 0},
    };
    for (const auto& [recipe, volume, tolerance] : cases) {
        SCOPED_TRACE(recipe);
        const RecipeShape made(recipe);
        const auto triangles = Triangles(made.shape.mesh);
        // The 1e-3 covers rounding where the tolerance is 0.
        EXPECT_NEAR(Volume(triangles), volume, volume * tolerance + 1e-3);
        EXPECT_EQ(OpenSides(triangles), 0);
        for (const Triangle& t : triangles)
            for (const Double3& normal : t.normals) {
                ASSERT_NEAR(normal.magnitude(), 1, 1e-5);
                // Smoothing may lean a normal, but on a triangle turned over it would point nearly
                // the opposite way.
                ASSERT_LT(AngleBetween(normal, t.areaNormal()), 50);
            }
    }
}

TEST(Body, ShadesCornersAbove44DegreesAsEdgesAndGentlerOnesSmooth) {
    // Nine sides turn by 360 / 9 = 40 degrees at a corner, and a smooth normal lies halfway, 20
    // from either face. Eight turn by 45, so their corners stay edges.
    const struct {
        const char* recipe;
        double lean;  // of a corner's normal against its face, degrees
    } cases[] = {
        {"turn m 1,0 1,1 /8", 0},   // corners of 45 degrees
        {"turn m 1,0 1,1 /9", 20},  // of 40
        {"turn m 1,0 1,1 /9 flat", 0},
        {"slab m 1,0 0,0 1,0 1,1 0,1", 0},
    };
    for (const auto& [recipe, lean] : cases) {
        SCOPED_TRACE(recipe);
        const RecipeShape made(recipe);
        for (const Triangle& t : Triangles(made.shape.mesh))
            for (const Double3& normal : t.normals) EXPECT_NEAR(AngleBetween(normal, t.areaNormal()), lean, .01);
    }
}

TEST(Body, CoordinatesOfItsSheetsRunOnceRoundWithoutAJump) {
    for (const char* form : {"", "/8,.2", "/8", "/6,.1"}) {
        SCOPED_TRACE(form);
        const MeshData mesh =
            RecipeShape("material skin #FFFFFF paint 1\nturn skin 0,0 1,0 1,3 0,3 " + std::string(form)).shape.mesh;
        double least = 1e9, most = -1e9;
        for (std::size_t i = 0; i < mesh.subMeshes[0].size(); i += 3) {
            const std::uint32_t* corners = &mesh.subMeshes[0][i];
            const auto [from, to] = std::minmax({mesh.coordinates[0][corners[0]].z, mesh.coordinates[0][corners[1]].z,
                                                 mesh.coordinates[0][corners[2]].z});
            // One of six sides takes 1 / 6, just below 0.17; a triangle that ran from the last
            // corner back to 0 would span 5 / 6.
            EXPECT_LT(to - from, 0.17);
            least = std::min(least, double(from)), most = std::max(most, double(to));
        }
        // Once round is 1, so the seam needs corners at both ends of the range.
        EXPECT_NEAR(most - least, 1, 1e-5);
    }
}
