/*
 * Takes rockets from their blueprint to the pad and into the air, and checks what becomes of their
 * parts, stages, names and way of steering. Ships come from a ready-made blueprint by its name,
 * from a HandBuilt or from a BuildSave filled in by hand; the latter two have no stages here, so
 * their engines are switched on one by one. Stages fire from the back of their list. A launch, a
 * separation or a merge changes the list in WorldSimulation::main, and PlayerController tells
 * which rocket is flown, so the tests ask these again after such steps.
 */
#include "game/ships/parts/engines/BoosterModule.h"
#include "game/ships/parts/engines/EngineModule.h"
#include "game/ships/staging/StagingOps.h"
#include "game/space/planning/Burn.h"
#include "game/tools/localisation/LanguageManager.h"
#include "tests/game/ships/HandBuilt.h"
#include "tests/game/ships/ReadyRocket.h"
#include "tests/game/ships/TestWorld.h"

TEST(Launch, TheOrbitRocketStandsOnItsPad) {
    const BuildSave build = ReadyRocket("First orbit");
    TestWorld world;
    Rocket& rocket = world.Launch(build);
    // Counted against the blueprint, so a part lost while it was put together shows before the
    // flight begins.
    EXPECT_EQ(rocket.jointGroup.parts.size(), build.parts.size());
    EXPECT_EQ(rocket.staging->data.stages.size(), build.stages->stages.size());
    EXPECT_TRUE(rocket.hasControl);
    EXPECT_NEAR(rocket.rb->mass(), 59, 0.5);
    world.Fly(10);
    EXPECT_TRUE(rocket.IsTouching());
    EXPECT_LT(rocket.rb->velocity().magnitude(), 0.001);
    EXPECT_LT(rocket.location->vel.magnitude(), 0.001);
    // On and off the rails within a frame: it stands all the same.
    rocket.physics->SwitchState(PhysicsLoadState::Loaded_Rails);
    rocket.physics->SwitchState(PhysicsLoadState::Loaded_Physics);
    world.Fly(5);
    EXPECT_LT(rocket.location->vel.magnitude(), 0.001);
    EXPECT_LT(rocket.location->Height(), 8);
    EXPECT_EQ(rocket.jointGroup.parts.size(), build.parts.size());
}

TEST(Launch, ItLiftsOffAndDropsItsBoosters) {
    TestWorld world;
    Rocket& rocket = world.Launch("First orbit");
    world.Fly(5);  // until it rests
    rocket.throttle.throttlePercent = 1;
    rocket.staging->TriggerStage();
    // Below 1000 m the rest would prove nothing, so the test stops if the climb fails.
    ASSERT_TRUE(world.FlyUntil([&] { return rocket.location->Height() > 1000; }, 60));
    // Counted before the trigger, as the boosters are gone from this rocket afterwards.
    const std::size_t parts = rocket.jointGroup.parts.size(), boosters = rocket.GetModules<BoosterModule>().size();
    rocket.staging->TriggerStage();
    // Each booster leaves alone, with no other part on it, and becomes a rocket of its own: two of
    // them make three rockets.
    EXPECT_EQ(rocket.jointGroup.parts.size(), parts - boosters);
    world.Fly(1);
    EXPECT_EQ(WorldSimulation::main->rockets().size(), 1 + boosters);
}

TEST(Launch, WhatHasFiredStandsInNoStage) {
    TestWorld world;
    Rocket& rocket = world.Launch("First orbit");
    world.Fly(0.1);
    // Taken before the trigger, which removes the stage from the list. The part itself lives on,
    // so the reference stays good.
    Part& fired = *rocket.staging->data.stages.back()->groups.front()->parts.front();
    rocket.staging->TriggerStage();
    EXPECT_FALSE(StagingOps::TryGetStageIndex(rocket.staging->data, fired));
}

TEST(Launch, BurnsReckonWithTheNextEnginesBeforeTheyAreLit) {
    TestWorld world;
    Rocket& rocket = world.Launch("First orbit");
    world.Fly(0.1);
    rocket.staging->data.stages.pop_back();  // the lower stage stays dark, and falls off with all its fuel
    // Nothing burns yet, so this has to come from the stages that are still to fire.
    const double reckoned = Burn::GetBurnDuration(100);
    // One trigger parts the ship and one lights the engine. The flown rocket is asked for anew
    // each time, as a separation may leave the player with another one.
    for (int stage = 0; stage < 2; ++stage) PlayerController::ActiveRocket()->staging->TriggerStage();
    Rocket& upper = *PlayerController::ActiveRocket();
    // With no stage left to look ahead to, the second reckoning rests on the burning engine alone.
    upper.staging->data.stages.clear();
    EXPECT_LT(upper.jointGroup.parts.size(), 12u);
    // Two zeros would pass the comparison below.
    EXPECT_GT(reckoned, 0);
    EXPECT_NEAR(Burn::GetBurnDuration(100), reckoned, 0.01 * reckoned);
}

TEST(Launch, EveryShipHasANameOfItsOwn) {
    TestWorld world;
    HandBuilt save("Probe_Core");
    save.Add("Separator", {0, -1, 0});
    // The same blueprint every time; the name alone changes, and an empty one makes the ship a
    // plain "Rocket".
    const auto launch = [&](const std::optional<std::string>& name) {
        save.saveName = name;
        return world.Launch(save).GetCustomOrDisplayName();
    };
    EXPECT_EQ(launch("Swift"), "Swift");
    EXPECT_EQ(launch({}), "Rocket");
    EXPECT_EQ(launch("Swift"), "Swift 2");
    EXPECT_EQ(launch({}), "Rocket 2");
    // The last part is the separator. What it throws off joins the end of the list, and being
    // debris it takes no number.
    Part::ActivatePart(*PlayerController::ActiveRocket()->jointGroup.parts.back());
    EXPECT_EQ(PlayerController::ActiveRocket()->GetCustomOrDisplayName(), "Rocket 2");
    EXPECT_EQ(WorldSimulation::main->rockets().back()->GetCustomOrDisplayName(), "Rocket (Debris)");
    // A copy, as merging takes the guests out of the simulation. In order of launch these are
    // Swift, Rocket, Swift 2, Rocket 2 and the debris, so Rocket and Swift 2 dock with Swift.
    const std::vector<Rocket*> ships = WorldSimulation::main->rockets();
    for (Rocket* guest : {ships[1], ships[2]})
        RocketAssembly::MergeRockets(*ships[0], *ships[0]->jointGroup.parts[0], *guest, *guest->jointGroup.parts[0], "",
                                     "");
    EXPECT_EQ(launch("Swift"), "Swift 3") << "the second one is docked, and has its name again when it leaves";
    EXPECT_EQ(launch({}), "Rocket 3");
    // A number at the end is counted on if the name before it is in use: there is a Swift, so the
    // next free one is 4. For Comet 11 there is no Comet, so 11 belongs to the name and a 2
    // follows.
    EXPECT_EQ(launch("Swift 3"), "Swift 4");
    EXPECT_EQ(launch("Comet 11"), "Comet 11");
    EXPECT_EQ(launch("Comet 11"), "Comet 11 2") << "nobody is called Comet";
    LanguageManager::LoadAndSetLanguage({"German"});
    EXPECT_EQ(launch("First orbit"), "Erste Umlaufbahn") << "as the list of blueprints calls it";
    // The language is shared by the whole program, so it goes back to the default for the tests
    // that follow.
    LanguageManager::LoadAndSetLanguage({});
}

TEST(Launch, WhatHungInTheAirStandsOnTheGroundOrOnWhatIsBelow) {
    TestWorld world;
    BuildSave save;
    for (const Vector3 place : {Vector3(0, 9, 0), {0, 0, 0}, {0, 4, 0}, {5, 7, 0}}) {
        PartSave& part = save.parts.emplace_back();
        part.n = "Short_Tank", part.p = place;
        // Nodes run parallel to parts. An empty one has no parent, so each tank becomes a rocket
        // of its own.
        save.nodes.emplace_back();
    }
    world.Launch(save);
    std::vector<double> heights;
    const auto heightOf = [](const Rocket* tank) { return tank->location->Height(); };
    // Read before the first step: the launch itself has to put them down, and the second of flight
    // below may not move them.
    for (const Rocket* tank : WorldSimulation::main->rockets()) heights.push_back(heightOf(tank));
    world.Fly(1);
    for (std::size_t i = 0; i < heights.size(); ++i)
        EXPECT_NEAR(heightOf(WorldSimulation::main->rockets()[i]), heights[i], 0.05);
    // The tank at 9 comes down on the one at 4, which lies on the one at 0, each 1.25 m high. The
    // fourth, 5 m aside, finds nothing below and goes down to the ground.
    EXPECT_NEAR(heights[0], heights[1] + 2 * 1.25, 0.1) << "on two others";
    EXPECT_NEAR(heights[3], heights[1], 0.01) << "beside them";
}

TEST(Launch, OddRocketsFlyToo) {
    struct Piece {
        const char* name;
        Vector3 place, turn;
    };
    const std::pair<const char*, std::vector<Piece>> cases[] = {
        {"begun from below",
         {{"Main_Engine", {}, {}}, {"Medium_Tank", {0, 1.5f, 0}, {}}, {"Probe_Core", {0, 4, 0}, {}}}},
        {"steered from its side",
         {{"Medium_Tank", {0, 1.5f, 0}, {}}, {"Main_Engine", {}, {}}, {"Probe_Core", {1.25f, 2.5f, 0}, {0, 0, -90}}}},
    };
    for (const auto& [name, pieces] : cases) {
        SCOPED_TRACE(name);
        BuildSave save;
        for (const Piece& piece : pieces) {
            // The parent is the piece before: the third one, added when two are there, gets parent
            // 1. The first has none and becomes the root.
            save.nodes.push_back(save.parts.empty() ? std::nullopt
                                                    : std::optional(BuildNodeSave{int(save.parts.size()) - 1, "", ""}));
            PartSave& part = save.parts.emplace_back();
            part.n = piece.name, part.p = piece.place, part.r = piece.turn;
        }
        // Here the probe core sits on the tank, which is the root, and not on the engine before
        // it.
        if (save.nodes.back() && std::string(name) == "steered from its side") save.nodes.back()->parentIndex = 0;
        TestWorld world;
        Rocket& rocket = world.Launch(save);
        world.Fly(0.1);
        ASSERT_TRUE(rocket.hasControl);
        rocket.throttle.throttlePercent = 1;
        for (EngineModule* engine : rocket.GetModules<EngineModule>()) engine->SetEngineOn(true);
        EXPECT_TRUE(world.FlyUntil([&] { return rocket.location->Height() > 300; }, 30));
        EXPECT_EQ(rocket.jointGroup.parts.size(), 3u);
        // Still fast upwards at 300 m, so it has not tipped over on the way.
        EXPECT_GT(rocket.location->VerticalVelocity(), 20);
    }
}

// Wheels without an engine make a rover wherever it starts. With an engine or a booster, or
// without wheels, the place decides: an aircraft on the runway, direct control off it.
TEST(Launch, WhatHasWheelsAndNoEngineIsDriven) {
    const struct {
        const char *first, *second;
        bool runway;
        Control_Mode mode;
    } cases[] = {{"Wheel", "Plate", true, Control_Mode::Rover},
                 {"Wheel", "Plate", false, Control_Mode::Rover},
                 {"Wheel", "Lander_Engine", true, Control_Mode::Aircraft},
                 {"Wheel", "Booster", false, Control_Mode::Direct},
                 {"Plate", "Plate", true, Control_Mode::Aircraft}};
    for (const auto& [first, second, runway, mode] : cases) {
        SCOPED_TRACE(testing::Message() << first << ", " << second << ", " << runway);
        TestWorld world;
        HandBuilt save("Probe_Core");
        save.Add(first, {2, 0, 0}), save.Add(second, {-3, 0, 0});
        // Called directly, as this takes the choice of the runway.
        const Rocket* ship = RocketAssembly::CreateRocketFromBlueprint(save, {.runway = runway});
        EXPECT_EQ(ship->rotation->control_Mode, mode);
    }
}

TEST(Launch, APartWithoutAPlaceLeavesThePadEmpty) {
    TestWorld world;
    HandBuilt save("Probe_Core");
    save.Add("Short_Tank", {0, NAN, 0}, {0, "N:1", "N:0"});
    EXPECT_THROW(world.Launch(save), std::runtime_error);
    // A step, so that what was marked for removal is gone before the scene is searched.
    world.Fly(0.1);
    EXPECT_TRUE(WorldSimulation::main->players().empty());
    EXPECT_TRUE(Scenes::FindAll<Part>().empty());
}

TEST(Launch, FourEnginesBelowAPlateLiftOff) {
    HandBuilt save("Probe_Core", {0, 2.3125f, 0});
    save.Add("Short_Tank", {0, 1.0625f, 0}, {0, "N:1", "N:0"});
    save.Add("Plate", {0, 0.9375f, 0}, {1, "N:1", "N:0"});
    for (int i = 0; i < 4; ++i) {
        // The engines stand on the corners of a square: the first at 45 degrees, so x and z are
        // both 0.55, on port N:2 of the plate, the last at 315 degrees on N:5.
        const double turn = (45 + 90 * i) * degrees;
        save.Add("Lander_Engine", {0.78 * std::cos(turn), 0, 0.78 * std::sin(turn)},
                 {2, "N:" + std::to_string(2 + i), "N:0"});
    }
    TestWorld world;
    Rocket& rocket = world.Launch(save);
    world.Fly(0.1);
    rocket.throttle.throttleOn = true;
    rocket.throttle.throttlePercent = 1;
    for (EngineModule* engine : rocket.GetModules<EngineModule>()) engine->SetEngineOn(true);
    // If one engine were not joined or got no fuel, the push would be lopsided and the rocket
    // would tip.
    EXPECT_TRUE(world.FlyUntil([&] { return rocket.location->Height() > 50; }, 20));
}
