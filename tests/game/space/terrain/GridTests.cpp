/*
 * Checks the grids of heights from which the ground is built, from samples to triangles. The first
 * test compares samples where quads meet, the second counts what simplifying leaves of a made-up
 * grid, and the third looks at the winding of finished pieces. The first and the last use the real
 * maps of a planet.
 */
#include <gtest/gtest.h>

#include "engine/graphics/MeshData.h"
#include "game/space/terrain/GroundPiece.h"
#include "game/space/terrain/grid/GridSimplifier.h"
#include "tests/game/space/terrain/RealGround.h"

TEST(QuadGrid, NeighboursShareTheirBorderToTheLastBitEvenOverAnEdgeOfTheCube) {
    const HeightSampler& ground = GroundOf("Mars");
    // The key is the exact position, so this only works if both neighbours compute the same bits;
    // a rounding difference would show as too many places.
    std::map<std::array<double, 3>, std::set<float>> heights;  // of each place on the cube
    constexpr int quads = 4;
    for (const PlaneBase& face : PlaneBase::All())
        for (int i = 0; i < quads * quads; ++i) {
            const QuadCoords quad = QuadID{face.plane, face.dir, i % quads, i / quads}.GetCoords(quads);
            QuadHeightSampler::Cells cells;
            QuadHeightSampler::SampleGrid(quad, ground, false, cells);
            for (int k = 0; k < 289; ++k) {
                const Double3 at = TerrainProjection::ToQuadCubePosition(quad, k % 17 / 16.0, k / 17 / 16.0);
                heights[{at.x, at.y, at.z}].insert(cells[k].height);
            }
        }
    // Four quads of 16 steps make 64 steps along a side of the cube. A closed cube of n steps has
    // 6n² + 2 points, here 24578.
    EXPECT_EQ(heights.size(), 6u * 64 * 64 + 2);  // points of a closed surface
    for (const auto& [place, found] : heights) EXPECT_EQ(found.size(), 1u);
}

TEST(GridSimplifier, KeepsTheBorderTheShoreAndWhatStandsOut) {
    QuadHeightSampler::Cells cells{};
    for (int i = 0; i < 289; ++i) cells[i].position = {i % 17, 0, i / 17}, cells[i].height = 5;
    const auto count = [&] { return GridSimplifier::SimplifyGrid({}, 8, QuadHeightSampler::View(cells)).size(); };
    // Of a flat grid only the border stays: 17² - 15² = 64 points.
    EXPECT_EQ(count(), 64u);
    // Only the height changes and not the position, so the point counts because it is below zero
    // among points at 5.
    cells[5 + 17 * 5].height = -1;  // a puddle
    EXPECT_EQ(count(), 64u + 5);
    cells[5 + 17 * 5].height = 5;
    cells[5 + 17 * 5].position.y = 0.1f;  // a stone
    EXPECT_EQ(count(), 64u + 1);
}

TEST(GroundPiece, LooksOutwardsOnAllFaces) {
    const HeightSampler& ground = GroundOf("Moon");
    for (const PlaneBase& face : PlaneBase::All()) {
        const auto piece = GroundPiece::Make(QuadID{face.plane, face.dir, 300, 700}.GetCoords(1024), ground);
        const auto& triangles = piece.mesh->subMeshes[0];
        for (std::size_t i = 0; i < triangles.size(); i += 3) {
            const auto corner = [&](int k) { return Double3(piece.mesh->positions[triangles[i + k]]); };
            // The cross product follows the order of the corners, so a triangle wound the wrong
            // way gives a negative number.
            EXPECT_GT(Double3::Dot(Double3::Cross(corner(1) - corner(0), corner(2) - corner(0)), piece.place), 0);
        }
    }
}
