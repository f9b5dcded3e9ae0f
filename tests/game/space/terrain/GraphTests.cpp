/*
 * Checks terrain nodes, first how they are joined in a graph and then what they work out for a
 * planet. Connect says whether an output fits an input, and the receiving node is asked what has
 * reached it. The second test needs no graph: it sets nodes up by themselves and reads the numbers
 * from their samplers.
 */
#include <gtest/gtest.h>

#include "game/space/planets/Planet.h"
#include "game/space/terrain/graph/TerrainNodes.h"

TEST(TerrainGraph, JoinsOnlyWhatCanFlowFromOneToTheOther) {
    TerrainGraph graph;
    auto& height = graph.Add<SampleHeightNode>();
    auto& mask = graph.Add<HeightMaskNode>();
    auto& sum = graph.Add<HeightOperationNode>();
    EXPECT_EQ(sum.ToString(), "HeightOperationNode 2");
    EXPECT_TRUE(TerrainGraph::Connect(height.output, sum.original));
    // A refused join must leave no trace on the node, which the next two lines check.
    EXPECT_FALSE(TerrainGraph::Connect(mask.output, sum.add));
    EXPECT_FALSE(sum.IsInputConnected("add"));
    EXPECT_FALSE(sum.IsMasked());
    TerrainGraph::Connect(mask.output, sum.landmarkEdgeBlend_Optional);
    EXPECT_TRUE(sum.IsMasked());
}

TEST(TerrainGraph, SamplesKnowTheirMapsAndTheirNumbersOnAPlanet) {
    Planet planet{PlanetData{}};
    planet.radius = 600000;
    SampleGroundTexNode ground;
    ground.SetupForPlanet(planet);
    // 7539 tiles of 500 m just fit into the circumference of 3,769,911 m; one more would be too
    // long.
    EXPECT_EQ(ground.sampler.tileRepeatCount, 7539);
    EXPECT_FLOAT_EQ(ground.sampler.endHeight, 5);
    SampleMaskNode mask;
    SampleHeightNode height;
    mask.sample.sampleType = height.sample.sampleType = SampleType::Tile;
    EXPECT_EQ(mask.GetTextureRefs().size(), 1u);
    EXPECT_EQ(height.GetTextureRefs().size(), 2u);
    height.sample.sampleType = SampleType::Color;
    EXPECT_TRUE(height.GetTextureRefs().empty());

    SampleLandmarkHeightNode pole;
    pole.landmarkData = {.latitude = 90, .size = {20000, 20000}};
    pole.SetupForPlanet(planet);
    // 20 km are 1/60 of the diameter, 1200 km.
    EXPECT_FLOAT_EQ(pole.sampler.landmarkSize.x, 1 / 60.0f);
    // The direction of the pole, +y, is turned to -z.
    EXPECT_NEAR((pole.sampler.landmarkRotation * glm::vec4(0, 1, 0, 0)).z, -1, 1e-6);
}
