/*
 * Flies ships under parachutes and checks how these open, carry, lie down, fall off and sound.
 * Descent provides the flights: Drop puts a packed ship in the air above the pad, and DropOpen
 * loads saved values into its parachutes, so that a test can begin with an open canopy. The tests
 * then let time pass and read the deployment state, the ship's vertical velocity or the place of
 * the cloth. Scene positions are turned into positions from the planet's centre wherever heights
 * are compared.
 */
#include "game/ships/parts/gear/ParachuteModule.h"

#include "engine/graphics/Camera.h"
#include "game/ships/parts/gear/ParachuteRig.h"
#include "game/space/world/ObjectPhysics.h"
#include "game/tools/audio/SoundPlayer.h"
#include "tests/engine/sound/HeardSound.h"
#include "tests/game/ships/HandBuilt.h"
#include "tests/game/ships/TestWorld.h"

namespace {
struct Descent : TestWorld {
    Descent() : TestWorld(true) {}
    Rocket& Drop(const std::string& body, double height, double speed, bool withSideOnes = false) {
        HandBuilt save(body);
        save.Add("Parachute", {0, body == "Capsule" ? 2.1f : 0.5f, 0}, {0, "N:0", "N:0"});
        // Starting at 2 skips the loop. With side ones it runs for -1 and 1, and the one on the -1
        // side is turned by 180 degrees to face outwards.
        for (int side = withSideOnes ? -1 : 2; side < 2; side += 2)
            save.Add("Side_Parachute", {1.05f * side, 1, 0}, {0, "", "N:0"}, {0, side > 0 ? 0 : 180, 0});
        Rocket& rocket = Launch(save);
        const Double3 up = padPosition().normalized();
        // Height and speed are measured along the line from the planet's centre, so a positive
        // speed means falling. The rotation turns the ship's own up to that direction.
        rocket.physics->SetLocationAndState({time.worldTime, &earth(), true, padPosition() + up * height, up * -speed},
                                            ToEuler(FromTo(Double3::up, up)), {}, PhysicsLoadState::Unloaded);
        Fly(0.1);
        parachute = rocket.GetModules<ParachuteModule>().front();
        return rocket;
    }
    // As after loading a save in which the parachute was open
    Rocket& DropOpen(double height, double speed, const I_PartVariables::Texts& saved, bool withSideOnes = false) {
        Rocket& ship = Drop("Capsule", height, speed, withSideOnes);
        for (ParachuteModule* one : ship.GetModules<ParachuteModule>()) {
            one->SetValues(saved);
            one->Initialize();
        }
        ship.OnEnterPhysics();
        return ship;
    }
    ParachuteModule* parachute = nullptr;
};
}

TEST(Parachute, OpensStepByStepAndNeverThrowsTheShipBackUp) {
    for (const char* body : {"Capsule", "Probe_Core"}) {
        SCOPED_TRACE(body);
        Descent world;
        Rocket& ship = world.Drop(body, 2700, 150);
        world.parachute->armed = true;
        // Begins with the state the parachute is in, so that back() has something to compare with
        // from the first step.
        std::vector<DeploymentState> states{DeploymentState::Packed};
        double highest = -1e9;
        // Looks at every step, not just the last: it notes each change of state and the highest
        // vertical velocity, where up is positive. The flight ends below a height of 3.
        const auto hasLanded = [&] {
            if (world.parachute->deploymentState != states.back()) states.push_back(world.parachute->deploymentState);
            highest = std::max(highest, ship.location->VerticalVelocity());
            return ship.location->Height() < 3;
        };
        ASSERT_TRUE(world.FlyUntil(hasLanded, 300));
        using enum DeploymentState;
        // The whole list is compared, so a skipped state, a wrong order or a step back would show.
        EXPECT_EQ(states, std::vector({Packed, DrogueDeployed, MainPartiallyDeployed, MainFullyDeployed}));
        // Below zero throughout: no opening may turn the fall into a climb, not even for one step.
        EXPECT_LT(highest, 0);
        EXPECT_GT(ship.location->VerticalVelocity(), -7);
    }
}

TEST(Parachute, SideOnesCarryWithTheOneOnTop) {
    Descent world;
    Rocket& ship = world.Drop("Capsule", 900, 60, true);
    const auto parachutes = ship.GetModules<ParachuteModule>();
    ASSERT_EQ(parachutes.size(), 3u);
    for (ParachuteModule* one : parachutes) one->armed = true;
    ASSERT_TRUE(world.FlyUntil([&] { return ship.location->Height() < 20; }, 300));
    // Stricter than the 7 allowed for a single parachute, so the side ones have to carry their
    // share.
    EXPECT_GT(ship.location->VerticalVelocity(), -5.5);
}

TEST(Parachute, LiesDownBesideTheShipThatLanded) {
    Descent world;
    // The first text is the state, and 3 is the fully open main parachute. At about 5 a second the
    // 60 take some 12 seconds, which leaves the canopy time to settle within the 50.
    Rocket& ship = world.DropOpen(60, 5, {"3", "True", "0.5", "1", "0.1"}, true);
    world.Fly(50);
    for (const bool isLoadedAgain : {false, true}) {
        SCOPED_TRACE(isLoadedAgain);
        // Entering physics once more sets the canopies up again, and they have to come to lie in
        // the same way as before.
        if (isLoadedAgain) ship.OnEnterPhysics();
        world.Fly(0.1);
        for (const ParachuteModule* one : ship.GetModules<ParachuteModule>()) {
            const ParachuteRig& canopy = *one->parachutes.front().primary;
            const Double3 place = WorldView::ToPlanet_Pos(canopy.canopyWorldPos);
            const double aside = Double3::Distance(place, ship.location->pos);
            // The distance from the planet's centre equals its radius, so the cloth is on the
            // ground and neither above nor below it.
            EXPECT_NEAR(place.magnitude(), world.earth().radius, 0.1);
            // Far enough not to cover the ship, yet no farther than the lines reach.
            EXPECT_GT(aside, canopy.WorldWidth() + 1);
            EXPECT_LT(aside, canopy.maxLength);
        }
    }
}

TEST(Parachute, LiesOnTheHillWhereItsShipLanded) {
    struct Hillside : HeightSource {
        double GetTerrainHeight(const Double3& direction) const override {
            return 0.4 * 318550 * direction.normalized().y;  // rises to the north
        }
    };
    Descent world;
    world.earth().hasTerrain = true;
    world.earth().heightGenerator = std::make_unique<Hillside>();
    world.DropOpen(60, 5, {"3", "True", "0.5", "1", "0.1"});
    world.Fly(50);
    const Transform& cloth = world.parachute->parachutes.front().primary->animationScaler->transform;
    // At the pad up is -z and north is +y. Ground that rises by 0.4 to the north leans its normal
    // to the south, by about 22 degrees from the vertical.
    EXPECT_LT(AngleBetween(cloth.up(), Double3{0, -0.4, -1}), 1);  // degrees
}

TEST(Parachute, LiesOnThePadWhereItsShipLanded) {
    Descent world;
    constexpr double padHeight = 6;  // metres; up is -z
    SceneObject& pad = world.scene.Add("pad");
    // The box is 2 thick and its centre lies 5 above the ground, so its upper side is at 6, the
    // height of the pad.
    pad.Add<TestGround>().place = world.padPosition() - Double3(0, 0, padHeight - 1);
    pad.Add<BoxCollider>([](BoxCollider& box) { box.size = {100, 100, 2}; });
    world.DropOpen(60, 5, {"3", "True", "0.5", "1", "0.1"});
    world.Fly(50);
    const ParachuteRig& canopy = *world.parachute->parachutes.front().primary;
    EXPECT_NEAR(WorldView::ToPlanet_Pos(canopy.canopyWorldPos).magnitude(), world.earth().radius + padHeight, 0.1);
}

TEST(Parachute, StaysBehindWhereItsShipTakesOffAgain) {
    Descent world;
    Rocket& ship = world.Launch("First orbit");
    ParachuteModule& parachute = *ship.GetModules<ParachuteModule>().front();
    parachute.SetValues({"3", "True", "0.5", "1", "0.1"});
    parachute.Initialize();
    ship.OnEnterPhysics();
    world.Fly(0.1);
    EXPECT_EQ(parachute.deploymentState, DeploymentState::MainFullyDeployed);
    ship.throttle.throttleOn = true, ship.throttle.throttlePercent = 1;
    ship.staging->TriggerStage();
    // Has to succeed before the state means anything: a ship that never left the ground would have
    // no reason to lose its parachute.
    ASSERT_TRUE(world.FlyUntil([&] { return ship.location->Height() > 100; }, 20));
    // The canopy on the ground is removed at once and does not go through the falling state.
    EXPECT_EQ(parachute.deploymentState, DeploymentState::CutDestroyed);
}

TEST(Parachute, HangsAsBeforeAfterARestartAndFallsOffWhenCut) {
    Descent world;
    // Two of the saved values are out of order: 9 is more than the whole, and abc is no number.
    // The parachute still has to open and carry.
    Rocket& ship = world.DropOpen(400, 5, {"3", "True", "0.5", "9", "abc"});
    const ParachuteRig& canopy = *world.parachute->parachutes.front().primary;
    EXPECT_NEAR(canopy.WorldWidth(), 10, 0.1);
    EXPECT_EQ(world.parachute->mainDeployHeight_Percent, 1) << "not more than all";
    // At less than 8 a second this uses up only a part of the 400, so the ship is still high
    // enough for the fall after the cut.
    world.Fly(10);
    EXPECT_GT(ship.location->VerticalVelocity(), -8);
    world.parachute->Cut();
    world.Fly(4);
    // Four seconds of free fall would add about 39, so 20 leaves room for the drag of the air.
    EXPECT_LT(ship.location->VerticalVelocity(), -20);
    world.parachute->SetValues({"9", "maybe", "0.5", "0.5", "0.1"});
    EXPECT_EQ(world.parachute->deploymentState, DeploymentState::CutFalling) << "there is no such state";
}

using ParachuteSound = HeardSound;

TEST_F(ParachuteSound, FluttersAfterARestartUntilTheShipHasLanded) {
    Descent world;
    world.scene.Add("sound").Add<SoundPlayer>();
    Rocket& ship = world.DropOpen(60, 5, {"3", "True", "0.5", "1", "0.1"});
    // The camera hangs on the ship and comes down with it, so the sound does not fade merely
    // because the ship moves away.
    ship.object().AddChild("ears").Add<Camera>();
    const auto listen = [&] {
        world.Fly(1);
        return Loudness(Hear(1));
    };
    EXPECT_GT(listen(), -50);
    world.Fly(30);
    EXPECT_LT(listen(), -80);
}
