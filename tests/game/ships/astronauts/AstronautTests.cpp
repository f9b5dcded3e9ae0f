/*
 * Plays short scenes with an astronaut outside his ship and reads his state back after some
 * seconds of simulated time. Each test builds its own Outside, puts somebody on the pad or into
 * orbit, sets an input, a velocity or a cheat, and lets Fly or FlyUntil run the world. Tests about
 * saving keep the world in an optional: they save, destroy it and build a second one that loads
 * the file, after which references into the first are dead. Around the pad up is -z, so a positive
 * z velocity leads down.
 */
#include "game/ships/astronauts/Astronaut_EVA.h"

#include <nlohmann/json.hpp>

#include "game/screens/flight/controls/PlayerSwitching.h"
#include "game/ships/astronauts/AstronautRegisterEntry.h"
#include "game/ships/parts/gear/SuspensionModule.h"
#include "game/ships/players/Flag.h"
#include "game/space/planning/Navigation.h"
#include "game/tools/audio/ContinuousAudio.h"
#include "game/tools/core/scene/SceneState.h"
#include "game/tools/localisation/Loc.h"
#include "game/tools/ui/MsgDrawer.h"
#include "tests/game/ships/HandBuilt.h"
#include "tests/game/ships/astronauts/Outside.h"

using AstronautTest = SavesTest;

TEST_F(AstronautTest, WalksJumpsAndStandsStill) {
    Outside world;
    Astronaut_EVA& astronaut = world.PutOnGround();
    EXPECT_TRUE(SceneState::IsPlayerOnEva());
    EXPECT_TRUE(astronaut.IsGrounded());
    // Put has already run the world for 0.3 s, so he has settled and any speed left would be a
    // fault of standing.
    EXPECT_LT(astronaut.location->vel.magnitude(), 0.01);
    astronaut.input.direction = {0, 0, 1};
    world.Fly(2);
    EXPECT_NEAR(astronaut.location->vel.magnitude(), 2.4, 0.05);
    astronaut.input = {};
    world.Fly(1);
    EXPECT_LT(astronaut.location->vel.magnitude(), 0.01);
    EXPECT_LT(Outside::Lean(astronaut), 0.1);

    const double ground = astronaut.location->Height();
    double highest = 0;
    astronaut.input.jump = true;
    // The comma expression yields false, so FlyUntil never stops early: it runs the whole second
    // and serves to look at the height after each step. With gravity near 9.8 m/s², 3.1² / (2 *
    // 9.8) gives 0.49 m.
    world.FlyUntil([&] { return highest = std::max(highest, astronaut.location->Height() - ground), false; }, 1);
    EXPECT_NEAR(highest, 0.5, 0.06);  // 3.1 m/s upwards
    astronaut.input = {};
    world.Fly(2);
    EXPECT_NEAR(astronaut.location->Height(), ground, 0.02);
}

TEST_F(AstronautTest, WalksOnTheRoofOfTheHall) {
    constexpr double height = 157;
    Outside world;
    SceneObject& roof = world.scene.Add("roof");
    roof.transform.SetPosition(WorldView::FromPlanet_Pos(world.padPosition() - Double3(0, 0, height)));
    // The box is 2 m thick around its centre at 157 m, so its top is at 158 m. That is the height
    // + 1 which PutOnGround gets for his soles.
    roof.Add<BoxCollider>([](BoxCollider& box) { box.size = {20, 20, 2}; });
    Astronaut_EVA& astronaut = world.PutOnGround(height + 1);
    ASSERT_TRUE(astronaut.IsGrounded());
    astronaut.input.direction = {0, 0, 1};
    world.Fly(2);
    EXPECT_GT(astronaut.location->vel.magnitude(), 2);
}

namespace {
// Whoever has no fuel left in his pack floats in orbit until a ship fetches him.
struct Rescue {
    Outside world;
    Navigation navigation;
    Rocket& ship = world.Launch("First orbit");
    Astronaut_EVA& floating;

    Rescue(const Double3& away, const Double3& drift) : floating(PutBoth(away, drift)) {
        // Put made the floating one the player, so control has to go back to the ship before a
        // test steers it.
        PlayerController::SetPlayer(&ship);
        navigation.SetTarget(&floating);
    }
    Astronaut_EVA& PutBoth(const Double3& away, const Double3& drift) {
        Location place = world.RoundOrbit();
        ship.physics->SetLocationAndState(place, {}, {}, PhysicsLoadState::Unloaded);
        // Both start from the same round orbit, so away and drift are the whole difference between
        // them. The ship got its place before this line changes the copy.
        place.pos += away, place.vel += drift;
        return world.Put("Amara", place, {});
    }
};
}

TEST_F(AstronautTest, AShipTurnsToWhateverIsItsTarget) {
    Rescue rescue({200, 0, 0}, {});
    auto& [world, navigation, ship, floating] = rescue;
    ship.rotation->sas_Mode = StabilizationMode::Target;
    for (ISelectable* target : std::initializer_list<ISelectable*>{&floating, &world.earth()}) {
        SCOPED_TRACE(target->DisplayName());
        navigation.SetTarget(target);
        world.Fly(100);
        // Positions are relative to the centre of the planet, so the planet itself as a target
        // lies at zero.
        const Double3 middle = target == &floating ? floating.location->pos : Double3::zero;
        EXPECT_LT(AngleBetween(ship.GetControlTransform()->transform.up(), middle - ship.location->pos), 3);
    }
    // The mode is still Target but nothing is selected now. The ship must then brake the turn it
    // is given here and not keep spinning.
    ship.rb->SetAngularVelocity({0, 0.05, 0});
    navigation.SetTarget(nullptr);
    world.Fly(60);
    EXPECT_LT(ship.rb->angularVelocity().magnitude(), 0.01);
}

TEST_F(AstronautTest, AShipMatchesTheSpeedOfOneWhoFloats) {
    Rescue rescue({0, 30, 0}, {0, 0.5, 0});
    auto& [world, navigation, ship, floating] = rescue;
    ship.throttle.SetRCSOn(true);
    ship.rotation->control_Mode = Control_Mode::Docking;
    ship.rotation->inputAxis_Docking.matchVelocity = true;
    // Taken before the manoeuvre: matching the speed may only push the ship, not turn it, so the
    // nose has to point the same way 40 s later.
    const Double3 nose = ship.GetControlTransform()->transform.up();
    world.Fly(40);
    EXPECT_LT(Double3::Distance(ship.location->vel, floating.location->vel), 0.03);
    EXPECT_LT(AngleBetween(ship.GetControlTransform()->transform.up(), nose), 1);
}

TEST_F(AstronautTest, HowHardHeLandsDecidesWhatHappens) {
    const struct {
        const char* name;
        double speed;
        bool cheats;
        RagdollState state;
        bool alive;
    } cases[] = {
        {"a step down", 3, false, RagdollState::None, true},
        {"a jump from a wall", 4.5, false, RagdollState::None, true},
        {"a fall", 9, false, RagdollState::Ragdoll, true},
        {"from a tower", 21, false, RagdollState::Ragdoll, false},
        {"from a tower, unhurt", 21, true, RagdollState::Ragdoll, true},
    };
    for (const auto& [name, speed, cheats, state, alive] : cases) {
        SCOPED_TRACE(name);
        Outside world;
        world.session.cheats.noCollisionDamage = cheats;
        // Without gravity he hits the ground with just the speed of the case. At 9.8 m/s² a fall
        // of 1 m would make 5.3 m/s out of 3, as sqrt(9 + 19.6). Both cheats are set before
        // PutOnGround because that already flies for 0.3 s.
        world.session.cheats.noGravity = true;
        Astronaut_EVA& astronaut = world.PutOnGround(1);
        astronaut.SetVelocity({0, 0, speed});
        // The slowest case needs 1 m / 3 m/s = 0.33 s to reach the ground, so half a second is
        // enough for all of them.
        world.Fly(0.5);
        EXPECT_EQ(astronaut.State().ragdollState, state);
        EXPECT_EQ(astronaut.IsAlive(), alive);
        // Says something only about the dead: they must not be recoverable. For the living the
        // condition is false whatever IsRecoverable returns.
        EXPECT_FALSE(!alive && astronaut.IsRecoverable(false));
        EXPECT_EQ(astronaut.hasControl, state == RagdollState::None);
    }
}

TEST_F(AstronautTest, WhoFellGetsUpAgainAlsoAfterARestart) {
    std::optional<Outside> world(std::in_place);
    world->PutOnGround(6).SetVelocity({4, 0, 6});
    ASSERT_TRUE(world->FlyUntil([] { return Outside::astronaut().State().ragdollState == RagdollState::Ragdoll; }, 3));
    world->Fly(0.2);
    // Copies, because the astronaut they come from is destroyed with the first world.
    const Double3 place = Outside::astronaut().Position(), velocity = Outside::astronaut().Velocity();
    ASSERT_TRUE(world->saves.SaveRunningWorld({}));

    // The old world must be gone before the new one is built, since both use the same global
    // state, such as WorldSimulation::main. emplace alone would do this too; reset makes the order
    // plain.
    world.reset(), world.emplace();
    Astronaut_EVA& again = Outside::astronaut();
    EXPECT_TRUE(again.IsPlayer());
    world->Fly(0.04);
    EXPECT_EQ(again.State().ragdollState, RagdollState::Ragdoll);
    // Checks that the speed was restored as well as the place. At 5 m/s he moves 0.2 m in 0.04 s,
    // so somebody loaded at rest would miss by twice the tolerance.
    EXPECT_LT((again.Position() - place - velocity * 0.04).magnitude(), 0.1);
    EXPECT_TRUE(world->FlyUntil([&] { return again.hasControl.Value(); }, 12));
    world->Fly(1);
    EXPECT_TRUE(again.IsGrounded());
    EXPECT_LT(Outside::Lean(again), 0.1);
    // His position is 1 m above his soles, so a height of 1 means that he stands on the ground.
    EXPECT_NEAR(again.location->Height(), 1, 0.05);
}

TEST_F(AstronautTest, ABrokenSaveCostsNobodyElseTheWorld) {
    std::optional<Outside> world(std::in_place);
    // The first letter sets the distance from the middle of the pad: A gives -11 m, T 8 m, Y 13 m
    // and L 0 m, so nobody stands inside another. Leila comes last and is therefore the player,
    // number 3 in the file.
    for (const char* name : {"Amara", "Tomas", "Yuki", "Leila"}) world->PutOnGround(0, name[0] - 'L', name);
    ASSERT_TRUE(world->saves.SaveRunningWorld({}));
    Json save = ParseJson(world->file().ReadText());
    ASSERT_EQ(save["playerAddress"], "astronaut:3");
    Json& people = save["astronauts_EVA"];
    people[0]["astronautName"] = "Nobody knows him";
    // A limp state with a single velocity, far fewer than he has bones. Tomas must still be
    // loaded.
    people[1]["state"] = {{"ragdollState", 1}, {"ragdollData", {{"velocities", {"1,2,3"}}}}};
    people[2]["state"] = "?";
    // The copy moves everybody behind it up by one: Leila goes from index 3 to 4, and the address
    // of the player below has to follow.
    people.insert(people.begin() + 1, people[0]);  // twice
    for (Json& entry : save["astronautRegistry"]) {
        if (entry["astronautName"] == "Yuki") entry["alive"] = false;
        entry["suitID"] = "Diver";
    }
    save["playerAddress"] = "astronaut:4";
    world->file().WriteText(WriteJson(save, false));

    world.reset(), world.emplace();
    std::vector<std::string> names;
    for (const Astronaut_EVA* one : WorldSimulation::main->astronauts()) names.push_back(one->CustomName());
    // The second "Nobody knows him" is dropped as a duplicate, and Yuki, dead in the registry,
    // isn't put back into the world.
    EXPECT_EQ(names, (std::vector<std::string>{"Nobody knows him", "Tomas", "Leila"}));
    EXPECT_EQ(PlayerController::ActivePlayer()->CustomName(), "Leila");
    // Only the entry of the person was renamed, not the one in the registry, so loading has to
    // make a living entry for the new name.
    EXPECT_TRUE(world->roster.GetAstronautByName("Nobody knows him")->alive);
    world->Fly(3);
}

TEST_F(AstronautTest, DeathIsRemembered) {
    std::optional<Outside> world(std::in_place);
    Astronaut_EVA& astronaut = world->PutOnGround();
    astronaut.StartDeathAnimation();
    world->Fly(3.5);
    EXPECT_LT(Clock::timeScale, 0.8);
    ASSERT_TRUE(world->saves.SaveRunningWorld({}));  // he lies there still
    // The player disappears only after the save was written. The new world below thus reads a file
    // from the time when he still lay there, and must neither bring him back nor call him alive.
    EXPECT_TRUE(world->FlyUntil([] { return !PlayerController::ActivePlayer(); }, 15));
    EXPECT_EQ(Clock::timeScale, 1);

    world.reset(), world.emplace();
    EXPECT_TRUE(WorldSimulation::main->astronauts().empty());
    EXPECT_FALSE(world->roster.GetAstronautByName("Amara")->alive);
}

TEST_F(AstronautTest, NoLegThrowsWhoWalksBetweenThem) {
    Outside world;
    HandBuilt save("Short_Tank");
    for (int i = 0; i < 4; ++i) {
        // Four legs on a circle of 1.25 m, each turned to match its angle: for i = 1 the leg is at
        // x = 0, z = 1.25 and turned by -90 degrees.
        const Vector3 place(1.25 * std::cos(90 * i * degrees), 0.6, 1.25 * std::sin(90 * i * degrees));
        save.Add("Small_Leg", place, {}, {0, -90 * i, 0}).d = {
            {"animation_time", "1.5"}, {"animation_speed", "1"}, {"piston_position", "1"}, {"enabled", "1"}};
    }
    const Rocket& lander = world.Launch(save);
    world.Fly(3);
    const Double3 foot = lander.GetModules<SuspensionModule>()[0]->colliders[0]->worldBox().centre();
    // The way from the foot to the middle of the lander, made horizontal by taking out the part
    // along the local up, which is the direction of its position from the planet's centre.
    const Double3 inwards = Double3::ProjectOnPlane(lander.Position() - foot, lander.location->pos).normalized();
    Location place{world.time.worldTime, &world.earth(), true, WorldView::ToPlanet_Pos(foot + inwards * 0.6), {}};
    // Keeps the direction but sets the distance to 1 m above the ground, so that he stands on his
    // soles whatever height the box of the foot had.
    place.pos = place.pos.normalized() * (world.earth().radius + 1);
    Astronaut_EVA& astronaut = world.Put("Amara", place, {270, 0, 0});
    double fastest = 0;
    for (const Vector3 way : {Vector3(0, 0, 1), {1, 0, 0}, {0, 0, -1}, {-1, 0, 0}}) {
        astronaut.input.direction = Double3(way);
        world.FlyUntil([&] { return fastest = std::max(fastest, astronaut.location->vel.magnitude()), false; }, 2);
    }
    // He walks at about 2.4 m/s. A leg that pushes him away would show as a peak above that, which
    // the largest value over all four ways keeps.
    EXPECT_LT(fastest, 3);
}

TEST_F(AstronautTest, AFlagStandsInTheGroundAndStaysThere) {
    std::optional<Outside> world(std::in_place);
    Astronaut_EVA& astronaut = world->PutOnGround();
    std::string message;
    MsgDrawer::onShow.Add(&astronaut, [&](const std::string& text, bool) { message = text; });
    astronaut.SetJetpackMode(true);
    EVASpawner::TryPlantFlag();
    EXPECT_EQ(message, Loc::Flag_Cannot_Place().ToString());
    astronaut.SetJetpackMode(false);
    EVASpawner::TryPlantFlag();
    // Planting takes time and he can't be steered meanwhile, so lost control is the sign that the
    // attempt was accepted.
    EXPECT_FALSE(astronaut.hasControl);
    world->Fly(6);
    EXPECT_TRUE(astronaut.hasControl);
    ASSERT_EQ(WorldSimulation::main->flags().size(), 1u);
    // A copy by value: it is compared with the loaded flag after this world and its flag are gone.
    const Location place = WorldSimulation::main->flags()[0]->location->Value();
    EXPECT_NEAR(place.Height(), 0, 0.01);
    // The flag is on the ground and his position 1 m above it, so 0.699 m is left as the
    // horizontal distance: together 1.22 m.
    EXPECT_NEAR((place.pos - astronaut.location->pos).magnitude(), std::hypot(1, 0.699), 0.05);
    WorldSimulation::main->flags()[0]->SetCustomName("First");
    PlayerController::SetPlayer(WorldSimulation::main->flags()[0]);
    PlayerSwitching::ToNext();
    EXPECT_TRUE(astronaut.IsPlayer()) << "who looks at a flag goes back to whoever is near";

    ASSERT_TRUE(world->saves.SaveRunningWorld({}));
    world.reset(), world.emplace();
    ASSERT_EQ(WorldSimulation::main->flags().size(), 1u);
    const Flag& again = *WorldSimulation::main->flags()[0];
    EXPECT_EQ(again.CustomName(), "First");
    EXPECT_LT((again.location->pos - place.pos).magnitude(), 0.001);
}

TEST_F(AstronautTest, ConcreteTakesAFlagAndWhatCanMoveDoesNot) {
    for (const bool canMove : {false, true}) {
        Outside world;
        SceneObject& slab = world.scene.Add("slab");
        slab.Add<TestGround>().place = world.padPosition();
        slab.Add<BoxCollider>([](BoxCollider& box) { box.size = {20, 20, 1}; });
        // A kinematic body stays where it is, so the slab is just as still in both rounds. What
        // counts is that it has a body at all.
        if (canMove) slab.Add<RigidBody>().SetKinematic(true);
        const Astronaut_EVA& astronaut = world.PutOnGround(0.5);
        EVASpawner::TryPlantFlag();
        EXPECT_EQ(astronaut.hasControl, canMove);  // he is busy planting
    }
}

TEST_F(AstronautTest, WhoIsLimpInOrbitStaysInIt) {
    Outside world;
    Astronaut_EVA& astronaut = world.PutInOrbit();
    // Compares orbits and not places, because he travels on along his orbit during the 4 s.
    const auto orbit = [&] { return Orbit(astronaut.location->Value().ToTargetRelative(false)); };
    const Orbit before = orbit();
    astronaut.EnterRagdoll();
    world.Fly(4);
    EXPECT_NEAR(orbit().periapsis, before.periapsis, 10);
    EXPECT_NEAR(orbit().apoapsis, before.apoapsis, 10);
}

TEST_F(AstronautTest, TheJetpackMatchesTheSpeedOfAShipNearby) {
    Outside world;
    Rocket& rocket = world.Launch("First orbit");
    Astronaut_EVA& astronaut = world.PutInOrbit();
    Location place = astronaut.physics->GetLocationNow();
    place.pos += {0, 40, 0};
    place.vel += {0, 3, 2};
    rocket.physics->SetLocationAndState(place, {}, {}, PhysicsLoadState::Unloaded);
    world.Fly(0.2);
    astronaut.SetJetpackMode(true);
    astronaut.input.matchVelocity = true;
    world.Fly(5);
    EXPECT_LT((astronaut.location->vel - rocket.location->vel).magnitude(), 0.1);
    // The share of the pack that was used, turned into a change of speed. Cancelling 3 and 2 m/s
    // at right angles needs hypot(3, 2) = 3.6 m/s; much more would mean that he overshot or
    // corrected to and fro.
    const double used = (1 - astronaut.jetpack->fuelPercent) * JetpackThrusters::fullVelocityChange;
    EXPECT_NEAR(used, std::hypot(3, 2), 0.5);
}

TEST_F(AstronautTest, WhoLeavesAShipInOrbitIsBesideIt) {
    Outside world;
    Rocket& rocket = world.Launch("First orbit");
    rocket.physics->SetLocationAndState(world.RoundOrbit(), {}, {}, PhysicsLoadState::Unloaded);
    world.Fly(0.5);
    // The ship is a parameter and not a capture: a coroutine keeps its parameters, while captures
    // would belong to the lambda object.
    const auto leave = [](Rocket& rocket) -> Task<> {
        co_await NextPhysicsStep();
        Location place = rocket.physics->GetLocation();
        // Position and velocity must belong to the same step. At orbital speed a place that is one
        // step old would set him off by the way the ship makes in that step.
        place.pos = WorldView::ToPlanet_Pos(rocket.Position() + Double3(0, 20, 0));  // above its nose
        EVASpawner::CreateAstronaut("Amara", place, {}, {}, 1, 0, StationaryData::New());
    };
    GameManager::main->Start(leave(rocket));
    world.Fly(1);
    EXPECT_NEAR((Outside::astronaut().Position() - rocket.Position()).magnitude(), 20, 0.1);
}

TEST_F(AstronautTest, TheJetpackBurnsAndSoundsOnlyWhereItPushes) {
    const struct {
        const char* name;
        bool inOrbit;
        double fuel;
        bool pushes;
    } cases[] = {
        {"floating", true, 1, true},
        {"floating with an empty one", true, 0, false},
        {"standing where he is too heavy", false, 1, false},
    };
    for (const auto& [name, inOrbit, fuel, pushes] : cases) {
        SCOPED_TRACE(name);
        Outside world;
        Astronaut_EVA& astronaut = inOrbit ? world.PutInOrbit() : world.PutOnGround();
        astronaut.jetpack->fuelPercent = fuel;
        astronaut.SetJetpackMode(true);
        astronaut.input.direction = {0, 1, 0};
        world.Fly(0.5);
        EXPECT_EQ(astronaut.audioModule->IsPlaying(), pushes);
        // Fuel must fall exactly when there is a push. With an empty pack it can't fall below 0,
        // which fits the expected false.
        EXPECT_EQ(astronaut.jetpack->fuelPercent < fuel, pushes);
    }
}

TEST_F(AstronautTest, TheJetpackTellsWhenItRunsLow) {
    Outside world;
    Astronaut_EVA& astronaut = world.PutOnGround();
    std::vector<std::string> messages;
    MsgDrawer::onShow.Add(&astronaut, [&](const std::string& text, bool) { messages.push_back(text); });
    // Uses 80% in one call, from 100% down to 20%. Both marks are passed at once, and each must be
    // told, the higher one first.
    EXPECT_TRUE(astronaut.jetpack->ConsumeFuel(0.8 * 350));
    EXPECT_EQ(messages, (std::vector<std::string>{"Fuel remaining: 50%", "Fuel remaining: 25%"}));
    messages.clear();
    world.Fly(3);
    world.session.cheats.infiniteFuel = true;
    // More than a full pack holds: it succeeds only because the cheat is on.
    EXPECT_TRUE(astronaut.jetpack->ConsumeFuel(1000));
    world.session.cheats.infiniteFuel = false;
    // Asks for 30% while 20% is left. The call fails but still empties the pack, as the last line
    // checks. The next call fails too, yet the message must come only once.
    EXPECT_FALSE(astronaut.jetpack->ConsumeFuel(0.3 * 350));
    EXPECT_FALSE(astronaut.jetpack->ConsumeFuel(1));
    EXPECT_EQ(std::count(messages.begin(), messages.end(), "Out of fuel"), 1);
    EXPECT_EQ(astronaut.jetpack->fuelPercent, 0);
}
