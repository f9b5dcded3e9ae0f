/*
 * Checks how parts warm up, cool down and give way to heat. The first tests drive a HeatManager by
 * hand and pass the step number themselves, so that heating and cooling can fall in the same step
 * or in different ones. The later ones call OnOverheat directly on a part of a launched rocket,
 * then look at what is left of the rocket or listen to the sound of its end.
 */
#include "game/ships/parts/heat/HeatManager.h"

#include "game/ships/players/DestroyReason.h"
#include "game/tools/audio/SoundPlayer.h"
#include "tests/engine/sound/HeardSound.h"
#include "tests/game/ships/HandBuilt.h"
#include "tests/game/ships/TestWorld.h"

using HeatTest = SceneTest;

TEST_F(HeatTest, HotAirHeatsAndTimeCools) {
    HeatManager& heat = scene.Add("rocket").Add<HeatManager>();
    Part& part = scene.Add("part").Add<Part>();
    heat.ApplyHeat(part, 2000, 1);
    EXPECT_NEAR(part.temperature, 0.02 * 0.06 * 2000 * 2, 1e-4);
    heat.DissipateHeat(1);  // heated in this step: stays
    EXPECT_NEAR(part.temperature, 4.8, 1e-4);

    part.temperature = 1000;
    heat.DissipateHeat(2);
    // The loss is 0.02 * 20 = 0.4, which leaves 999.6.
    EXPECT_NEAR(part.temperature, 1000 - 0.02 * (10 + 10), 1e-3);
    // Cooling has to come to an end, with the part out of warm() and at exactly the cold value.
    // The bound on the steps only keeps a failure from looping forever.
    for (int step = 3; step < 1e5 && !heat.warm().empty(); ++step) heat.DissipateHeat(step);
    EXPECT_EQ(part.temperature, HeatHolder::cold);
}

TEST_F(HeatTest, PartsGiveWayAboveTheirTolerance) {
    const struct {
        HeatTolerance level;
        float air;
        bool survives;
    } cases[] = {
        {HeatTolerance::Low, 415, true},
        {HeatTolerance::Low, 430, false},
        {HeatTolerance::Mid, 1100, false},
        {HeatTolerance::High, 4000, true},
    };
    for (const auto& [level, air, survives] : cases) {
        SCOPED_TRACE(air);
        HeatManager& heat = scene.Add("rocket").Add<HeatManager>();
        Ref<Part> part = scene.Add("part").Add<Part>();
        part->heatTolerance = level;
        // Many steps, as a part warms slowly and a single one would tell nothing. The values 415
        // and 430 enclose the air that the Low level can just bear. The loop stops at the step
        // that destroys the part.
        for (int step = 0; step < 50 * 600 && !part->destroyed; ++step) heat.ApplyHeat(*part, air, step);
        EXPECT_EQ(part->destroyed, !survives);
    }
}

TEST_F(HeatTest, ImplausibleTemperaturesFromFilesAreCold) {
    HeatManager& heat = scene.Add("rocket").Add<HeatManager>();
    std::vector<Part*> parts;
    for (const float temperature : {-1.0f, 2e6f, 300.0f}) {
        parts.push_back(&scene.Add("part").Add<Part>());
        parts.back()->temperature = temperature;
    }
    heat.OnSetParts(parts);
    EXPECT_EQ(parts[0]->temperature, HeatHolder::cold);
    EXPECT_EQ(parts[1]->temperature, HeatHolder::cold);
    // Only the part at 300 counts as warm; the two that were reset do not.
    EXPECT_EQ(heat.warm().size(), 1u);
}

TEST(Overheating, AJointGivesWayBeforeThePartUnlessItIsAShield) {
    HandBuilt twoTanks("Short_Tank");
    twoTanks.Add("Short_Tank", {0, 1.25f, 0}, {0, "N:0", "N:1"});
    for (const bool isShield : {false, true}) {
        SCOPED_TRACE(isShield);
        TestWorld world;
        Rocket& rocket = world.Launch(twoTanks);
        Part& part = *rocket.jointGroup.parts.front();
        part.isShield = isShield;
        part.temperature = 2000;
        part.OnOverheat(true);
        EXPECT_EQ(part.destroyed, isShield);
        EXPECT_FLOAT_EQ(part.temperature, isShield ? 2000 : 1800);
        // One part is left in both cases: either the joint broke and the other tank is no longer
        // in this rocket, or the shield itself is gone.
        EXPECT_EQ(rocket.jointGroup.parts.size(), 1u);
    }
}

using BurntPart = HeardSound;

TEST_F(BurntPart, IsHeardMoreSoftlyThanOneThatIsHit) {
    const HandBuilt tank("Short_Tank");
    TestWorld world;
    world.scene.Add("Sound").Add<SoundPlayer>();
    const auto hear = [&](const std::function<void(Part&)>& end) {
        end(*world.Launch(tank).jointGroup.parts.front());
        const double heard = Loudness(Hear(0.5));
        // Lets the rest of the sound play out, so that it does not count towards the next
        // measurement.
        Hear(6);
        world.Fly(0.3);  // two at once would be a crowd
        return heard;
    };
    const double hit = hear([](Part&part) { part.DestroyPart(DestroyReason::TerrainCollision); }),
                 burnt = hear([](Part&part) { part.OnOverheat(true); });
    EXPECT_NEAR(burnt, hit - 6, 2);
}
