/*
 * Sets off separators and checks what becomes of the two halves: their momentum, which of them the
 * player goes on flying, what the pilot takes along and whether the pieces clear each other.
 * Rockets come from a stored ship or are put together in a HandBuilt save, then launched in a
 * TestWorld, and some are moved into orbit before the split. A split adds a second rocket to the
 * world's list and may change the active one, so tests look up parts beforehand and ask for the
 * active rocket again afterwards.
 */
#include "game/ships/parts/mechanisms/DetachModule.h"

#include "game/ships/parts/crew/CrewModule.h"
#include "game/ships/players/DestroyReason.h"
#include "game/ships/rockets/ControlModule.h"
#include "game/space/planning/Navigation.h"
#include "game/space/world/ObjectPhysics.h"
#include "tests/game/ships/HandBuilt.h"
#include "tests/game/ships/TestWorld.h"

namespace {
// Gives the first part of that name in the rocket's list. It throws when there is none, so a part
// that has already left the rocket can't be found this way.
Part& PartNamed(Rocket& rocket, const std::string& name) {
    for (Part* part : rocket.jointGroup.parts)
        if (part->object().name == name) return *part;
    throw std::runtime_error("the rocket has no " + name);
}

// Puts the rocket 60 km above the ground on a circular orbit. The speed is sqrt(mu / radius), with
// the planet's mass field serving as mu, and is at right angles to the line to the centre. The
// rocket is placed unloaded, and the short flight afterwards lets the world take up the new state.
void PutIntoOrbit(TestWorld& world, const Rocket& rocket) {
    const double radius = world.earth().radius + 60000;
    rocket.physics->SetLocationAndState(
        {world.time.worldTime, &world.earth(), false, {0, 0, -radius}, {std::sqrt(world.earth().mass / radius), 0, 0}},
        {}, {}, PhysicsLoadState::Unloaded);
    world.Fly(0.1);
}
}

TEST(Separator, PushesBothHalvesApartWithOppositeImpulses) {
    for (const float share : {1.0f, 0.5f, 0.0f}) {
        SCOPED_TRACE(share);
        TestWorld world;
        Rocket& rocket = world.Launch("First orbit");
        DetachModule& separator = *PartNamed(rocket, "Separator").GetModule<DetachModule>();
        // The push scales with this share: 4, 2 and 0 kN s. Even with no push at all the rocket
        // has to come apart into two.
        separator.detachForcePercent = share;
        int told = 0;
        separator.onDetach.Add([&] { ++told; });
        Part::ActivatePart(*separator.object().Get<Part>());

        const auto rockets = WorldSimulation::main->rockets();
        ASSERT_EQ(rockets.size(), 2u);
        const auto momentum = [](const Rocket& half) { return half.rb->velocity() * half.rb->mass(); };
        // The sum is zero only because the rocket stood still before, so whatever one half gains
        // the other must gain the opposite way.
        EXPECT_LT((momentum(*rockets[0]) + momentum(*rockets[1])).magnitude(), 1e-6);
        EXPECT_NEAR(momentum(*rockets[0]).magnitude(), 4 * share, 1e-6);  // 4 kN s
        EXPECT_EQ(told, 1);

        Part::ActivatePart(*separator.object().Get<Part>());  // nothing is left to part
        EXPECT_EQ(WorldSimulation::main->rockets().size(), 2u);
    }
}

// An upper stage or a cabin on a stage that could be flown on alone, and has all the fuel
TEST(Separator, LeavesThePlayerWithThePeopleOrWhereHeFlewFrom) {
    // The last column is what is expected: whether the player ends up with the top part. People
    // decide it first, and without them the place he steered from does.
    const struct {
        const char *name, *top;
        bool isCrewed, isFlownFromTop, breaks, staysOnTop;
    } cases[] = {{"people above", "Capsule", true, false, false, true},
                 {"people above, and the separator bursts", "Capsule", true, false, true, true},
                 {"nobody above", "Capsule", false, false, false, false},
                 {"flown from above", "Probe_Core", false, true, false, true},
                 {"flown from below", "Probe_Core", false, false, false, false}};
    for (const auto& [name, top, isCrewed, isFlownFromTop, breaks, staysOnTop] : cases) {
        SCOPED_TRACE(name);
        TestWorld world;
        HandBuilt save("Medium_Tank");
        // The number in braces is the index of the part it hangs on: the core on the tank 0, the
        // separator on the core 1, the top on the separator 2. The same indices serve below in the
        // list of parts.
        save.Add("Probe_Core", {0, 2.5f, 0}, {0, "N:0", "N:1"});
        save.Add("Separator", {0, 3, 0}, {1, "N:0", "N:1"});
        save.Add(top, {0, 5, 0}, {2, "N:0", "N:1"});
        Rocket& rocket = world.Launch(save);
        // A copy of the list, since the split takes parts out of the rocket's own one. The indices
        // have to go on meaning the same parts.
        const std::vector<Part*> parts = rocket.jointGroup.parts;
        if (isCrewed) parts[3]->GetModule<CrewModule>()->seats.front().SetAstronaut("Amara", 1);
        parts[isFlownFromTop ? 3 : 1]->GetModule<ControlModule>()->controlFromHere = true;
        rocket.RecalculateControlPoint();
        // Clears any offset of the view left from before, so that what is read after the split
        // comes from the split alone.
        PlayerController::ForgetOffset();
        const Double3 seen = rocket.Position();
        if (breaks) parts[2]->DestroyPart(DestroyReason::Overheat);
        else Part::ActivatePart(*parts[2]);

        const Rocket& flown = *PlayerController::ActiveRocket();
        // The count is 1 or 0, as a part is in the list once or not at all, and so compares
        // directly with the flag.
        EXPECT_EQ(std::ranges::count(flown.jointGroup.parts, parts[3]), staysOnTop);
        if (breaks) continue;
        // The new rocket's position plus the offset must give the old position, or the view would
        // jump at the moment of the switch.
        const Double3 seenNow = flown.Position() + Double3(PlayerController::SwitchOffset());
        EXPECT_LT(Double3::Distance(seenNow, seen), 1e-3) << "the view glides there";
    }
}

// A satellite on a rocket that was begun with its tank
TEST(Separator, ReleasesLightThingsWholeAndThePilotTakesHisPlanAlong) {
    TestWorld world;
    Navigation navigation;
    HandBuilt save("Medium_Tank");
    save.Add("Separator", {0, 2.5f, 0}, {0, "N:0", "N:1"});
    save.Add("Probe_Core", {0, 2.8125f, 0}, {1, "N:0", "N:1"});
    Rocket& rocket = world.Launch(save);
    PutIntoOrbit(world, rocket);
    const double time = world.time.worldTime + 300;
    // The node lies 300 s ahead on the orbit that the rocket will be on by then, so the orbit has
    // to be set up first.
    rocket.maneuvers.InsertNode(*rocket.GetTrajectory().GetOrbit(time), time, nullptr);
    rocket.throttle.SetRCSOn(true);
    navigation.SetTarget(world.earth().parentBody);
    Part::ActivatePart(PartNamed(rocket, "Separator"));

    Rocket& satellite = *PlayerController::ActiveRocket();
    // The tank was the first part, so the old rocket object stays with tank and separator, and the
    // satellite gets a new one that has to take over plan, thruster switch and target.
    EXPECT_NE(&satellite, &rocket);
    EXPECT_LT((satellite.rb->velocity() - rocket.rb->velocity()).magnitude(), 4) << "it shoots off";
    EXPECT_EQ(satellite.maneuvers.maneuvers.size(), 1u);
    EXPECT_TRUE(satellite.throttle.RCSOn());
    EXPECT_EQ(navigation.target.Value().get(), world.earth().parentBody);
    world.Fly(2);
    EXPECT_EQ(satellite.jointGroup.parts.size(), 1u);
    EXPECT_EQ(rocket.jointGroup.parts.size(), 2u);
    EXPECT_EQ(WorldSimulation::main->rockets().size(), 2u);
}

// A nose cone on a truss: its rim would hang on the separator, which stays at the ship.
TEST(Separator, WhatComesOffTheSidePassesTheShipThatBurnsOn) {
    TestWorld world;
    HandBuilt save("Long_Tank");
    save.Add("Side_Separator", {1.25f, 3.75f, 0});
    save.Add("Truss", {1.9625f, 2.5f, 0}, {1, "N:1", "N:2"});
    save.Add("Nose_Cone", {1.9625f, 5, 0}, {2, "N:0", "N:0"});
    Rocket& rocket = world.Launch(save);
    PutIntoOrbit(world, rocket);
    Part::ActivatePart(PartNamed(rocket, "Side_Separator"));
    ASSERT_EQ(WorldSimulation::main->rockets().size(), 2u);
    // The ship gains 5 m/s along its own length after the split, so it has to move past what has
    // just come off its side.
    rocket.rb->SetVelocity(rocket.rb->velocity() + Double3(0, 5, 0));
    EXPECT_FALSE(world.FlyUntil([&] { return rocket.IsTouching(); }, 2));
}

TEST(Separator, ALoadBetweenEnginesFallsStraight) {
    TestWorld world;
    HandBuilt save("Plate");
    save.Add("Lander_Engine", {0.55f, -0.9375f, 0.55f}, {0, "N:2", "N:0"});
    save.Add("Separator", {0, -0.3125f, 0}, {0, "N:1", "N:0"});
    save.Add("Medium_Tank", {0, 0.125f, 0}, {0, "N:0", "N:1"});
    Rocket& rocket = world.Launch(save);
    PutIntoOrbit(world, rocket);
    // Both are looked up before the split, because the separator then leaves this rocket and
    // PartNamed would throw.
    const Part &plate = PartNamed(rocket, "Plate"), &load = PartNamed(rocket, "Separator");
    Part::ActivatePart(PartNamed(rocket, "Separator"));
    world.Fly(1);
    // Measured in the plate's own axes, so that neither the orbit nor a turn of the ship counts as
    // a way travelled. The separator starts at -0.3125 and has to pass the engine at its side
    // without drifting off.
    const Double3 way = plate.transform().PointToLocal(load.transform().position());
    EXPECT_LT(way.y, -1);
    EXPECT_LT(std::hypot(way.x, way.z), 0.2);
}
