/*
 * Takes worlds through a save and back and compares what returns with what was there. Tests fly a
 * rocket, copy out the values that matter, and let the world go, since references into it die with
 * it. A new world on the same folder then loads the file, which some tests have edited in between
 * to damage it or to add foreign data. One test stays in memory instead and rebuilds each
 * blueprint's ship from its RocketSave.
 */
#include <nlohmann/json.hpp>

#include "engine/files/Files.h"
#include "game/ships/parts/fuel/ResourceModule.h"
#include "game/ships/parts/mechanisms/DoorModule.h"
#include "game/space/orbits/Orbit.h"
#include "tests/game/ships/ReadyRocket.h"
#include "tests/game/ships/saves/SavedWorld.h"

using GameSaveTest = SavesTest;

namespace {
// Puts the rocket on a slightly stretched orbit whose lowest point is the given height. Gravity is
// worked out as surface gravity times radius squared; 60 km above a radius of 318550 m the
// circular speed is about 1621 m/s, and the 2 percent on top make this point the periapsis.
void PutIntoOrbit(Rocket& rocket, double height) {
    Location place = rocket.location->Value().ToTargetRelative(false);
    const double radius = place.planet->radius + height;
    const double speed = std::sqrt(9.8 * 318550.0 * 318550.0 / radius);
    // 0.6 and 0.8 give a vector of exactly the wanted radius, since 0.36 + 0.64 = 1. The velocity
    // along x is at right angles to it, as an apsis needs, and the tilt gives the orbit an
    // inclination worth comparing.
    place.pos = {0, radius * 0.6, -radius * 0.8};
    place.vel = {speed * 1.02, 0, 0};
    // The rocket is handed over unloaded and with a slow spin, so callers must fly a moment before
    // they read anything from its body.
    rocket.physics->SetLocationAndState(place, {10, 20, 30}, {0, 0.02, 0}, PhysicsLoadState::Unloaded);
}

// The second time before anything has moved: everything is still out of sight then.
void QuitAndStartTwice(std::optional<SavedWorld>& world) {
    // No caller saves by hand, so it is the quit that has to write the file. The second round
    // saves what the first one loaded, which shows up anything that is lost when a world is saved
    // straight after loading.
    for (int i = 0; i < 2; ++i) {
        Frame::AskToQuit();
        world.reset(), world.emplace();
    }
}

// Rewrites a save in place: the change works on the parsed tree by reference, and the whole tree
// is written back. The world that wrote the file may still be standing, so callers drop it without
// asking to quit, which would save over the edit.
void Edit(const FilePath& file, const std::function<void(Json&)>& change) {
    Json json = ParseJson(file.ReadText());
    change(json);
    file.WriteText(WriteJson(json, false));
}
}

TEST_F(GameSaveTest, WhoQuitsInOrbitIsInTheSameOrbitAgain) {
    std::optional<SavedWorld> world(std::in_place);
    Rocket& rocket = world->Launch("First orbit");
    rocket.SetCustomName("Swift");
    rocket.staging->hasLaunched = true;
    PutIntoOrbit(rocket, 60000);
    rocket.throttle.throttleOn = false;
    rocket.rotation->sas_Mode = StabilizationMode::Retrograde;
    world->Fly(3);
    // Mass is read from the body below, so the rocket must have come back from its unloaded state
    // within these three seconds.
    ASSERT_TRUE(rocket.PhysicsMode());
    const double mass = rocket.rb->mass();
    const std::size_t parts = rocket.jointGroup.parts.size(), stages = rocket.staging->data.stages.size();
    const Location before = rocket.location->Value();
    // The orbit is kept as a value of its own. It can be asked for a place at any later time, long
    // after the rocket it was taken from is gone.
    const Orbit orbit(before.ToTargetRelative(false));

    QuitAndStartTwice(world);
    Rocket& again = world->rocket();
    // Checked before the new world flies, so the clock must match exactly and not just nearly.
    EXPECT_DOUBLE_EQ(world->time.worldTime, before.time);
    EXPECT_TRUE(again.IsPlayer());
    EXPECT_EQ(again.CustomName(), "Swift");
    EXPECT_TRUE(again.hasFlown);
    EXPECT_FALSE(again.throttle.throttleOn);
    EXPECT_EQ(again.rotation->sas_Mode, StabilizationMode::Retrograde);
    EXPECT_TRUE(again.staging->hasLaunched);
    EXPECT_EQ(again.staging->data.stages.size(), stages);
    EXPECT_EQ(again.jointGroup.parts.size(), parts);
    // The number of parts alone would not show a lost joint; a single connected group does.
    EXPECT_EQ(again.jointGroup.GetConnectedGroups().size(), 1u);
    world->Fly(20);
    ASSERT_TRUE(again.PhysicsMode());
    EXPECT_NEAR(again.rb->mass(), mass, 1e-3);
    const Orbit now(again.location->Value().ToTargetRelative(false));
    EXPECT_NEAR(now.periapsis, orbit.periapsis, 5);
    EXPECT_NEAR(now.apoapsis, orbit.apoapsis, 5);
    EXPECT_NEAR(now.inclination, orbit.inclination, 1e-5);
    // Bodies move in steps of their own: a step on this orbit is 30 m long.
    const double time = world->time.worldTime;
    // Both orbits are asked for the same moment, so the 20 seconds flown cancel out and only the
    // drift between the two paths is left. Two steps of 30 m are allowed.
    EXPECT_LT((now.GetLocation(time).pos - orbit.GetLocation(time).pos).magnitude(), 60);
}

TEST_F(GameSaveTest, ARocketOnItsPadStandsThereAgain) {
    std::optional<SavedWorld> world(std::in_place);
    Rocket& rocket = world->Launch("First orbit");
    world->Fly(5);
    // Copied now, because the rocket they belong to does not outlive the next call.
    const Double3 place = rocket.location->pos, turn = rocket.Rotation();
    const std::size_t parts = rocket.jointGroup.parts.size();

    QuitAndStartTwice(world);
    Rocket& again = world->rocket();
    world->Fly(10);
    EXPECT_LT((again.location->pos - place).magnitude(), 0.05);
    // The inverse of the old turn times the new one is the turn left over between them, and its
    // angle is one number to compare. Comparing Euler angles one by one could fail on two
    // spellings of the same turn.
    EXPECT_LT(glm::degrees(glm::angle(glm::inverse(FromEuler(turn)) * FromEuler(again.Rotation()))), 0.5);
    EXPECT_LT(again.location->vel.magnitude(), 0.01);
    // Settling on the pad for five seconds, and again after each load, must not count as a flight.
    EXPECT_FALSE(again.hasFlown);
    EXPECT_EQ(again.jointGroup.parts.size(), parts);
    EXPECT_EQ(WorldSimulation::main->rockets().size(), 1u);
}

TEST_F(GameSaveTest, AShipThatWasSavedIsWhatItWas) {
    // Lists what makes a ship behave as it does, as named numbers in a fixed order, so that two
    // lists can be compared entry by entry. Places are given in the ship's own frame and do not
    // change when the rebuilt ship stands a little differently.
    const auto traits = [](const Rocket& rocket) {
        std::vector<std::pair<std::string, double>> all{{"mass", rocket.rb->mass()}};
        const Transform& frame = rocket.rb->transform();
        const auto add = [&](const std::string& name, const Double3& value) {
            for (const double one : {value.x, value.y, value.z}) all.emplace_back(name, one);
        };
        add("centre of mass", frame.PointToLocal(rocket.rb->centreOfMass()));
        add("inertia", rocket.rb->inertia());
        // Drag depends on the side the air comes from, so each of the six directions adds its
        // weight and the three coordinates of the point where it acts.
        for (const Double3& side :
             {Double3::up, -Double3::up, Double3::right, -Double3::right, Double3::forward, -Double3::forward}) {
            const DragSample drag = DragManager::GetDrag(rocket, Vector3(frame.DirectionToWorld(side)));
            all.emplace_back("drag", drag.weight);
            add("its place", frame.PointToLocal(Double3(drag.position)));
        }
        for (const DoorModule* door : rocket.GetModules<DoorModule>())
            all.emplace_back("a doorway", door->IsConnected());
        return all;
    };
    for (const FilePath& file : FolderPath((Files::Content() / "blueprints").string()).GetFiles()) {
        if (file.GetExtension() != "png") continue;  // each has its picture
        const std::string name = file.GetNameWithoutExtension();
        SCOPED_TRACE(name);
        TestWorld world;
        const Rocket& rocket = world.Launch(name);
        world.Fly(1);
        const auto before = traits(rocket);
        const RocketSave saved(rocket);
        // The first ship is gone from here on, and its reference must not be used again. Only the
        // list of numbers and the save are left to build and judge the second one.
        WorldSimulation::main->ClearWorld();
        Rocket& again = saved.CreateRocket(world.time.worldTime);
        world.Fly(0.1);
        const auto after = traits(again);
        // The loop below reads both lists by one index, so lists of different length, as from a
        // lost doorway, have to stop the test here.
        ASSERT_EQ(after.size(), before.size());
        for (std::size_t i = 0; i < before.size(); ++i)
            EXPECT_NEAR(after[i].second, before[i].second, 0.01) << before[i].first;
    }
}

TEST_F(GameSaveTest, WhatNobodyOwnsYetPassesThrough) {
    std::optional<SavedWorld> world(std::in_place);
    world->Launch("First orbit");
    ASSERT_TRUE(world->saves.SaveRunningWorld({}));
    const Json flag = ParseJson(R"({"flagName": "First", "location": {"planet": "Earth", "position": "0,0,-318550",
        "velocity": "0,0,0", "surfaceRelative": true}, "rotation": "1,2,3",
        "stationaryData": {"terrainHeight": 2.5, "fromToUp": "0,0,4", "terrainMip": 1}})");
    const Json logged = ParseJson(R"({"planetName": "Earth", "landed": true, "lastHeight": 12, "orbitState": 0,
        "previousOrbitState": 1, "atmosphereState": 0})");
    Json branches = ParseJson(R"({"7": {"parentA": -1, "parentB": -1, "startTime": 12.5,
        "events": [{"type": 0, "planet": "Earth", "time": 12.5, "data": ["1"]}]}})");
    // The tracker's state goes in under the branch, not the rocket. The rocket gets branch 7
    // below, and its saved trackerState must then equal this one, so loading has to carry it over
    // from branch to rocket.
    branches["7"]["state"] = logged;
    Edit(world->file(), [&](Json& save) {
        save["flags"] = {flag};
        save["branches"] = branches;
        save["rocketSaves"][0]["branch"] = 7;
        save["astronautRegistry"][2]["alive"] = false;
    });
    // Read back after the edit, so both sides of the comparison have been through the same parser.
    const Json before = ParseJson(world->file().ReadText());

    world.reset(), world.emplace();
    ASSERT_TRUE(world->saves.SaveRunningWorld({}));
    const Json after = ParseJson(world->file().ReadText());
    for (const char* key : {"flags", "branches", "astronautRegistry", "astronauts_EVA"})
        EXPECT_EQ(after[key], before[key]) << key;
    EXPECT_EQ(after["rocketSaves"][0]["branch"], 7);
    EXPECT_EQ(after["rocketSaves"][0]["trackerState"], logged);
}

TEST_F(GameSaveTest, DamageCostsTheDamagedPieceOnly) {
    const struct {
        const char* name;
        // Gets the first rocket of the save as JSON and spoils it in place.
        std::function<void(Json& rocket)> damage;
        bool keepsStages;
        std::size_t groups;  // that hang together
    } cases[] = {
        {"a joint to nowhere", [](Json& rocket) { rocket["joints"][0] = "0,99,,"; }, true, 2},
        {"a stage of no part", [](Json& rocket) { rocket["stages"]["stages"][0][0]["partIndices"] = {-4}; }, false, 1},
        {"no stages", [](Json& rocket) { rocket.erase("stages"); }, false, 1},
        {"a manoeuvre without an orbit",
         [](Json& rocket) {
             rocket["maneuvers"] = {{{"time", 5}}};
         },
         true, 1},
    };
    for (const auto& [name, damage, keepsStages, groups] : cases) {
        SCOPED_TRACE(name);
        std::optional<SavedWorld> world(std::in_place, name);
        // The build is kept apart from the world, as it supplies the expected numbers of parts and
        // stages after the damaged file is loaded.
        const BuildSave build = ReadyRocket("First orbit");
        world->Launch(build);
        ASSERT_TRUE(world->saves.SaveRunningWorld({}));
        Edit(world->file(), [&](Json& save) { damage(save["rocketSaves"][0]); });
        world.reset(), world.emplace(name);
        EXPECT_EQ(world->rocket().jointGroup.parts.size(), build.parts.size());
        EXPECT_EQ(world->rocket().jointGroup.GetConnectedGroups().size(), groups);
        EXPECT_EQ(world->rocket().staging->data.stages.size(), keepsStages ? build.stages->stages.size() : 0);
        EXPECT_TRUE(world->rocket().maneuvers.maneuvers.empty());
    }
}

TEST_F(GameSaveTest, NumbersOutOfRangeBecomeTheNearest) {
    std::optional<SavedWorld> world(std::in_place);
    world->Launch("First orbit");
    ASSERT_TRUE(world->saves.SaveRunningWorld({}));
    Edit(world->file(), [](Json& save) {
        // Each value lies beyond the upper end of its range: 5 for a throttle that ends at 1, 99
        // for a mode whose last value is AntiTarget, and 7 for a tank that holds at most 1. The
        // last one is text because part data is stored as text.
        Json& rocket = save["rocketSaves"][0];
        rocket["throttle"]["throttlePercent"] = 5;
        rocket["sas_Mode"] = 99;
        for (Json& part : rocket["parts"])
            if (part["d"].contains("resource_percent")) part["d"]["resource_percent"] = "7";
    });
    world.reset(), world.emplace();
    EXPECT_EQ(world->rocket().throttle.throttlePercent, 1);
    EXPECT_EQ(world->rocket().rotation->sas_Mode, StabilizationMode::AntiTarget);
    for (const ResourceModule* tank : world->rocket().GetModules<ResourceModule>()) EXPECT_LE(tank->resourcePercent, 1);
}

TEST_F(GameSaveTest, HalfAWorldNeverReplacesAWholeOne) {
    std::optional<SavedWorld> world(std::in_place);
    world->Launch("First orbit");
    world->Launch("First orbit");
    ASSERT_TRUE(world->saves.SaveRunningWorld({}));
    // Only the first of two rockets loses its parts. The second is still whole, so a loader that
    // kept what it could would show up as one rocket in the world.
    Edit(world->file(), [](Json& save) { save["rocketSaves"][0]["parts"] = Json::array(); });
    const std::string before = world->file().ReadText();

    // The same folder as before, named here only because the second argument is needed: the test
    // calls Load itself to see it throw.
    world.reset(), world.emplace("Test", SavedWorld::Begin::OnDisk);
    EXPECT_THROW(GameSave::Load(*world->saves.TryLoadWorldPersistent(false), false), std::exception);
    EXPECT_TRUE(WorldSimulation::main->rockets().empty());
    // After the failed load the world is empty. Were this save or the quit below to go through,
    // that empty world would replace the file with the good second rocket in it.
    EXPECT_FALSE(world->saves.SaveRunningWorld({.keep = true}));
    Frame::AskToQuit();
    EXPECT_EQ(world->file().ReadText(), before);
}
