/*
 * Checks the heights of the ground with the real maps, at known places and at random ones, and
 * then the parts that they rest on. Most tests ask the shared planets of RealGround for heights,
 * normals or weights. Those about loading make a planet or a database of their own, so that the
 * shared ones stay as they are. The last two need no planet: they check how samples are packed and
 * how a map is read between them.
 */
#include <gmock/gmock.h>

#include <random>

#include "engine/frame/Frame.h"
#include "game/space/terrain/heights/CubeFaceUV.h"
#include "game/space/terrain/heights/HeightmapDatabase.h"
#include "tests/game/space/terrain/RealGround.h"

TEST(Heights, AreWhatTravellersExpect) {
    const struct {
        const char *name, *planet;
        double latitude, longitude, lowest, highest;
        int biome;  // that has most of the ground; -1: any
    } places[] = {
        {"pad", "Earth", 0, 0, 5.09, 5.11, 1},
        {"sea off the pad", "Earth", 0, 0.4, -60, -5, -1},
        {"Everest", "Earth", 28, 44.3, 600, 1200, 3},
        {"Sahara", "Earth", 22, -30, 5, 150, 2},
        {"North Pole", "Earth", 90, 0, 0, 30, 4},
        {"South Pole", "Earth", -90, 0, 100, 400, 4},
        {"middle of the Atlantic", "Earth", 30, -85, -330, -150, 0},
        {"Tycho's floor", "Moon", -43.3, 78.8, -640, -150, 0},
        {"Sea of Tranquillity", "Moon", 8.5, 121, -200, -60, 1},
        {"Olympus Mons", "Mars", 18.6, -134, 1100, 2150, -1},
        {"Hellas", "Mars", -42, 70, -700, -200, -1},
        {"Maxwell", "Venus", 65, 3, 500, 1020, 1},
    };
    for (const auto& place : places) {
        SCOPED_TRACE(place.name);
        const TerrainSample sample =
            GroundOf(place.planet).SampleTerrain(PlaceAt(place.latitude, place.longitude), true);
        EXPECT_GE(sample.height, place.lowest);
        EXPECT_LE(sample.height, place.highest);
        float sum = 0;
        for (const float weight : sample.groundWeights) sum += weight;
        EXPECT_NEAR(sum, 1, 1e-5);
        // The weights add up to 1, so more than a half means that no other biome can have as much.
        if (place.biome >= 0) { EXPECT_GT(sample.groundWeights[place.biome], 0.5); }
    }
}

TEST(Heights, TheLaunchSiteStandsOnAPlane) {
    const Planet& earth = RealGround().GetPlanet("Earth");
    const HeightSampler& ground = GroundOf("Earth");
    for (int i = 0; i < 2000; ++i) {
        // Spreads 2000 points evenly over a disc: the root gives each ring as many points as its
        // area needs, and 2.4 radians, close to the golden angle, keep them from forming rows.
        // They reach from 14 m to 907 m.
        const double away = 907 * std::sqrt((i + 0.5) / 2000), angle = i * 2.4;
        // Towards the east the points are held back at 870 m, so the outer ones there gather on a
        // line.
        const double east = std::min(away * std::sin(angle), 870.0), north = away * std::cos(angle);
        const Double3 direction = Double3(east, north, -earth.radius).normalized();
        const Double3 place = direction * (earth.radius + ground.GetTerrainHeight(direction));
        // Measures along the axis of the site and not from the planet's middle, which is what
        // makes it a plane. On a radius of 600 km, ground that followed the ball would be 907² /
        // 1200000 = 0.69 m lower at the rim, far more than the centimetre allowed.
        ASSERT_NEAR(-place.z - earth.radius, 5.1, 0.01) << east << " east, " << north << " north";
    }
}

// Two faces of the cube, the two ways of tiling, and the place where they begin anew
TEST(Heights, HaveNoStepsAnywhere) {
    // A fixed seed, so that a failure comes again at the same place.
    std::mt19937 random(3);
    std::uniform_real_distribution<double> part(-1, 1);
    for (const char* planet : {"Earth", "Moon", "Mars", "Venus", "Phobos"}) {
        SCOPED_TRACE(planet);
        const HeightSampler& ground = GroundOf(planet);
        for (int i = 0; i < 3000; ++i) {
            const double free = part(random);
            const Double3 edges[] = {
                {1, free, 1}, {free, 1, -1}, {-1, 1, free}, {0, free, 1}, {free, 0.5, part(random)}};
            const Double3 here = edges[i % 5].normalized();
            // Up to 2 cm each way, in parts of the radius because directions have length 1. The
            // two samples are at most 7 cm apart, so 0.4 m allows for very steep ground but not
            // for a step.
            const Double3 step = Double3(part(random), part(random), part(random)) * (0.02 / ground.radius);
            const double rise = ground.GetTerrainHeight(here + step) - ground.GetTerrainHeight(here - step);
            ASSERT_LT(std::abs(rise), 0.4) << here.ToString();
        }
    }
}

TEST(Heights, NormalsStandOnTheGround) {
    const HeightSampler& ground = GroundOf("Earth");
    for (const auto& [latitude, longitude] : {std::pair(0.0, 0.0), {90.0, 0.0}, {-90.0, 0.0}, {30.0, -85.0}}) {
        const Double3 up = PlaceAt(latitude, longitude);
        EXPECT_LT(AngleBetween(ground.GetTerrainNormal(up * ground.radius), up), 12) << latitude;
    }
    EXPECT_LT(AngleBetween(ground.GetTerrainNormal(PlaceAt(0, 0) * ground.radius), PlaceAt(0, 0)), 0.01);
    const Double3 slope = PlaceAt(28.3, 44.6), normal = ground.GetTerrainNormal(slope * ground.radius);
    // The part of the normal that lies along the ground points downhill. Made one metre long, it
    // leads to a place that must be lower.
    const Double3 side = Double3::ProjectOnPlane(normal, slope).normalized() * (1 / ground.radius);
    EXPECT_LT(ground.GetTerrainHeight(slope + side), ground.GetTerrainHeight(slope)) << "it leans downhill";
}

TEST(Heights, ABrokenMapLeavesTheRestOfTheGround) {
    const Planet& moon = RealGround().GetPlanet("Moon");
    const Double3 tycho = PlaceAt(-43.3, 78.8);
    // Taken before the broken planet exists, to be compared to the last bit at the end.
    const double whole = GroundOf("Moon").GetTerrainHeight(tycho);
    auto definition = std::make_shared<TerrainGlobalData>();
    definition->name = "Broken";
    definition->globalHeight = {0, 100};
    definition->globalHeightTex.assetGuid = "no such map";
    // Copies only the data of the Moon, so this planet gets a terrain of its own while the real
    // Moon keeps its.
    Planet broken{static_cast<const PlanetData&>(moon)};
    PlanetTerrain::SetUp(broken, definition);
    PlanetTerrain::LoadNow(broken);
    EXPECT_NEAR(broken.heightGenerator->GetTerrainHeight(tycho), 0, 0.001);
    PlanetTerrain::Unload(broken);
    EXPECT_EQ(GroundOf("Moon").GetTerrainHeight(tycho), whole) << "what others use stays";
}

TEST(Heights, MapsThatComeWhenTheirPlanetHasGoneDontStay) {
    Frame::Reset();
    HeightmapDatabase maps;
    const auto moon = RealGround().GetPlanet("Moon").terrainData;
    // Leaving comes first, while the database is still empty. Maps that stayed would be counted at
    // once; the second turn shows that the same three frames are enough for maps to arrive.
    for (const bool leaves : {true, false}) {
        const CancelToken token;
        const Routine load = Tasks::Start(maps.LoadPlanetData(moon, token, std::make_shared<LoadingQueue>()));
        // The load has begun but its work isn't finished, so the maps come after the planet has
        // been unloaded.
        if (leaves) token.Cancel(), maps.UnloadPlanetData(*moon);
        for (int i = 0; i < 3; ++i) Tasks::FinishWork(), Frame::Run(0.02);
        EXPECT_EQ(maps.Count() > 0, !leaves);
    }
    Frame::Reset();
}

TEST(SamplerDecompressor, ReadsWhatItWroteAndRefusesTheRest) {
    // 258 is 0x0102: if reading and writing disagreed on the order of bytes, it would come back as
    // 513. 65535 is the largest value there is.
    const SamplerData data{{258, 0, 65535, 7, 8, 9}, 3, 2};
    const std::string blob = SamplerDecompressor::Compress(data);
    const SamplerData read = SamplerDecompressor::Decompress(blob);
    EXPECT_EQ(read.values, data.values);
    EXPECT_EQ(std::pair(read.width, read.height), std::pair(3, 2));
    // The count is in bytes 8 to 11, lowest first. It becomes 7 instead of 6 in one copy and
    // 0x7f7f0006 in the other, which must be refused and not allocated.
    std::string longer = blob, many = blob;
    longer[8] = 7;               // one value more than there is
    many[10] = many[11] = 0x7f;  // two thousand million
    for (const std::string& broken : {blob.substr(0, 11), blob.substr(0, blob.size() - 3), longer, many})
        EXPECT_ANY_THROW(SamplerDecompressor::Decompress(broken));
}

TEST(Heightmap, BlendsAcrossTheEdgeOfATileAndStopsAtThatOfAFace) {
    const Heightmap map({{0, 65535, 0, 65535}, 2, 2});
    // The two columns have their middles at 0.25 and 0.75, with values 0 and 1. On a tile, 0 lies
    // halfway between the first column and the last one of the tile before, hence 0.5; on a face
    // there is nothing before it, and the first value goes on to the edge.
    EXPECT_DOUBLE_EQ(map.Sample(true, 0, 0.25), 0.5);
    EXPECT_DOUBLE_EQ(map.Sample(true, 1, 0.25), 0.5);
    EXPECT_DOUBLE_EQ(map.Sample(true, -0.25, 0.25), 1);
    EXPECT_DOUBLE_EQ(map.Sample(false, 0, 0.25), 0);
    EXPECT_DOUBLE_EQ(map.Sample(false, 1, 0.25), 1);
    EXPECT_DOUBLE_EQ(map.Sample(false, 0.5, 0.25), 0.5);
}
