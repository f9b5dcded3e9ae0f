/*
 * Checks where objects on the ground are placed and when plants are drawn. The placement tests run
 * the real heights of Mars through one undemanding scatter and look at the density, the
 * repeatability and the split into quarters. Others pin down hash values, the share of ground
 * cover on mountains and the reading of the object list. The picture tests draw a single tree and
 * read back one pixel, with the clearing held in a static value that the fixture resets.
 */
#include <set>
#include "game/space/terrain/grid/QuadID.h"
#include "game/space/terrain/scatter/Clearing.h"
#include "game/space/terrain/scatter/GroundObjectBatchRenderer.h"
#include "game/space/terrain/scatter/GroundObjectPlacement.h"
#include "game/space/terrain/scatter/GroundShare.h"
#include "game/space/terrain/scatter/HashRandom.h"

#include "game/space/world/WorldView.h"
#include "tests/engine/graphics/TestPicture.h"
#include "tests/game/space/terrain/RealGround.h"

TEST(HashRandom, KeepsItsValuesSoThatEveryTreeStaysWhereItStood) {
    // Fixed results, negative cells included: placement has to give the same answer in each run,
    // so a new hash formula would move what already stands.
    EXPECT_EQ(HashRandom::HashCell({-1, 2}), -103314787);
    EXPECT_FLOAT_EQ(HashRandom::Value01({1, 0}, 55), 0.9407326f);
    EXPECT_FLOAT_EQ(HashRandom::Value01({1, 1}, 300), 0.4094405f);
    EXPECT_EQ(HashRandom::RangeInt({1, 0}, 0, 360), 312);
    const Double3 way = HashRandom::RandomDirection({1, 0});
    EXPECT_LT(Double3::Distance(way, {-0.6452, 0.7619, 0.0569}), 0.0001);
}

namespace {
// The spawn curve is 1 over its whole range and the slope limit is 90 degrees, so neither noise
// nor steepness thins the objects out, and their number depends on the separation of 8 alone.
GroundObjectScatter Everywhere() {
    GroundObjectScatter scatter;
    scatter.meshes = {"Oak", "Pine"};
    scatter.samplesSeparation = 8;
    scatter.samplesMaxOffset = 0.45f;
    scatter.samplesOffsetDistribution = Curve::Linear(0, 0, 1, 1);
    scatter.spawnObjectInNoiseDistribution = Curve::Linear(0, 1, 1, 1);
    scatter.maxSlope = 90;
    return scatter;
}

std::size_t Count(const GroundObjects& objects) {
    std::size_t count = 0;
    for (const auto& list : objects.ofMesh) count += list.size();
    return count;
}

// quadCount is the number of quads along one edge of a cube face, so the x and y of a quad mean
// nothing without it.
GroundObjects Place(const GroundObjectScatter& scatter, const QuadID& quad, int quadCount) {
    const Planet& mars = RealGround().GetPlanet("Mars");
    return GroundObjectPlacement::PlaceObjects(GroundOf("Mars"), *mars.terrainData, false, scatter,
                                               quad.GetCoords(quadCount));
}
}

TEST(Scatter, WoodsAreAsDenseInACornerOfTheCubeAsInTheMiddleOfAFace) {
    constexpr int quads = 300;
    const double radius = RealGround().GetPlanet("Mars").radius;
    for (const auto& [x, y] : {std::pair(150, 150), {299, 150}, {299, 299}, {0, 299}}) {
        SCOPED_TRACE(std::to_string(x) + ", " + std::to_string(y));
        // The middle of the quad on a face that runs from -1 to 1: x = 150 gives 301 / 300 - 1 =
        // 0.003, and x = 299 gives 0.997.
        const double u = (2.0 * x + 1) / quads - 1, v = (2.0 * y + 1) / quads - 1;
        // A flat quad of the cube shrinks when it is pushed onto the sphere: the factor is about 1
        // in the middle of a face, 0.35 at an edge and 0.19 in a corner.
        const double area = std::pow(2 * radius / quads, 2) * std::pow(1 + u * u + v * v, -1.5);
        const double density =
            double(Count(Place(Everywhere(), {PlaneAxis::XPlane, PlaneSide::Back, x, y}, quads))) / area;
        // A separation of 8 means one object for 8 * 8 = 64 square metres, with 5 percent allowed
        // for chance and for the rims of the quad.
        EXPECT_NEAR(density * 64, 1, 0.05);
    }
}

TEST(GroundShare, HighMountainsHaveSnowOnShelvesAndRockOnSteepFaces) {
    const HeightSampler& ground = GroundOf("Earth");
    int places = 0;
    for (double latitude = 27; latitude < 31; latitude += 0.1) {
        const Double3 up = PlaceAt(latitude, 44.3);
        const TerrainSample sample = ground.SampleTerrain(up, true);
        if (sample.groundWeights[3] < 0.95 || sample.height < 280) continue;
        ++places;
        EXPECT_LT(GroundShareAt(ground, up, sample, 0.01), 0.2) << latitude;
        EXPECT_GT(GroundShareAt(ground, up, sample, 0.44), 0.6) << latitude;
    }
    // Without this the test would pass even if the filter above had skipped each sample.
    EXPECT_GT(places, 3);
}

TEST(Scatter, APlaceHasTheSameObjectsWhoeverAsks) {
    const QuadID whole{PlaneAxis::YPlane, PlaneSide::Front, 100, 120};
    const GroundObjects once = Place(Everywhere(), whole, 500), again = Place(Everywhere(), whole, 500);
    std::set<std::array<int, 3>> large, small;
    const auto note = [](const GroundObjects& objects, std::set<std::array<int, 3>>& places) {
        for (const auto& list : objects.ofMesh)
            for (const InstanceData& one : list) {
                const Double3 at = objects.origin + Vector3(one.matrix[3]);
                places.insert({int(std::lround(at.x * 2)), int(std::lround(at.y * 2)), int(std::lround(at.z * 2))});
            }
    };
    note(once, large);
    ASSERT_EQ(Count(once), Count(again));
    for (std::size_t mesh = 0; mesh < 2; ++mesh)
        for (std::size_t i = 0; i < once.ofMesh[mesh].size(); ++i)
            ASSERT_EQ(once.ofMesh[mesh][i].matrix, again.ofMesh[mesh][i].matrix);
    // In quarters: each object once, none missing
    std::size_t count = 0;
    for (int i = 0; i < 4; ++i) {
        // Twice as many quads along an edge halve each one, so quad (100, 120) of 500 is covered
        // by (200, 240) to (201, 241) of 1000; i = 3 gives the last of them.
        const auto part = Place(Everywhere(), {whole.plane, whole.direction, 200 + i % 2, 240 + i / 2}, 1000);
        count += Count(part);
        note(part, small);
    }
    EXPECT_EQ(count, Count(once));
}

TEST(Scatter, EveryPlanetsListCanBeRead) {
    const std::string text = Files::ReadText(Files::Content() / "terrain/objects.json");
    EXPECT_EQ(GroundObjectScatter::ReadPlanet(text, "Deimos").size(),
              GroundObjectScatter::ReadPlanet(text, "Phobos").size());
    EXPECT_GT(GroundObjectScatter::ReadPlanet(text, "Earth").size(), 10u);
    // A body without objects yields an empty list, whereas a faulty entry, as below, throws.
    EXPECT_TRUE(GroundObjectScatter::ReadPlanet(text, "Sun").empty());
    EXPECT_ANY_THROW(GroundObjectScatter::ReadPlanet(R"({"Moon": [{"name": "Stones"}]})", "Moon"));
}

namespace {
class PlantPictureTest : public PictureTest {
protected:
    PlantPictureTest() { scene.Add("View").Add<WorldView>(); }
    ~PlantPictureTest() override { Clearing::now = {}; }

    // A tree stands straight ahead.
    bool IsSeen(double ahead, const Clearing& clearing) {
        GroundObjectScatter pines;
        pines.meshes = {"Pine"};
        pines.instancingMaterial.upright = 1;
        const auto patch = std::make_shared<GroundObjects>();
        // One instance, four units below the camera's height and the given distance ahead.
        patch->ofMesh = {{{glm::translate(glm::mat4(1), glm::vec3(0, -4, ahead))}}};
        GroundObjectBatchRenderer renderer(pines, 0);
        renderer.AddQuad({}, patch);
        renderer.Rebuild({});
        renderer.Send();
        RunFrames(1);  // forgets the last one
        Clearing::now = clearing;
        camera.background = Colour(1, 0, 1, 1);
        renderer.Render();
        // The background has a blue of 1, so a lower value means that the tree covers this pixel.
        return PixelAt(32, 32).z < 0.9f;
    }
};
}

TEST_F(PlantPictureTest, PlantsBeforeAShipFadeAndNoOthers) {
    // The clearing lies 30 ahead. A tree at 15 stands between it and the camera, one at 45 beyond
    // it. The first check, without a clearing, shows that the tree is visible at all.
    const Clearing open{{0, 0, 30}, 2, 1};
    EXPECT_TRUE(IsSeen(15, {}));
    EXPECT_FALSE(IsSeen(15, open));
    EXPECT_TRUE(IsSeen(45, open)) << "behind it";
    EXPECT_TRUE(IsSeen(15, {{25, 0, 30}, 2, 1})) << "beside it";
}
