/*
 * Turns a ship in orbit or just over the ground and measures how far it points from where it
 * should. Flight strips the orbit rocket to its upper stage, puts it on its orbit and leaves it
 * the chosen means of turning; a test then sets a stabilization mode or the stick, flies and
 * compares angles or spin. Time warp, which takes the ship off physics, has to give the same
 * results as plain flight. The last test steers prograde and checks that a real burn ends on the
 * orbit that was predicted.
 */
#include "game/ships/parts/gear/ParachuteModule.h"
#include "game/ships/parts/mechanisms/ReactionWheelModule.h"
#include "game/space/planning/Burn.h"
#include "tests/game/ships/TestWorld.h"

namespace {
// The upper stage of the orbit rocket, 60 km up on a round orbit, with only some of its means to turn.
struct Flight {
    // Declared before the rocket, which is launched in it.
    TestWorld world;
    Rocket& rocket = world.Launch("First orbit");

    Flight(bool wheels, bool gimbals, bool thrusters) {
        world.Fly(0.1);
        rocket.staging->data.stages.pop_back();  // the first stage stays cold
        rocket.staging->data.stages.pop_back();
        rocket.staging->TriggerStage();  // parts from it, lights the vacuum engine
        const double radius = world.earth().radius + 60000;
        // Unloaded for the move, then on rails at the new place; the short flight after it lets
        // physics take over again.
        rocket.physics->SwitchState(PhysicsLoadState::Unloaded);
        rocket.physics->SetLocationAndState(
            {0, &world.earth(), false, {radius, 0, 0}, {0, 0, std::sqrt(world.earth().mass / radius)}}, {}, {},
            PhysicsLoadState::Loaded_Rails);
        world.Fly(0.1);
        // The wheels stay on board without torque, so mass and balance are the same in every case.
        // Gimbals turn the ship only while the engine pushes, hence the throttle at a fifth.
        if (!wheels)
            for (auto* wheel : rocket.GetModules<ReactionWheelModule>()) wheel->torqueAmount = 0;
        rocket.throttle.throttleOn = gimbals;
        rocket.throttle.throttlePercent = 0.2f;
        rocket.throttle.SetRCSOn(thrusters);
    }
    double DegreesOff(const Double3& direction) {
        return AngleBetween(rocket.GetControlTransform()->transform.up(), direction);
    }
};
}

TEST(Steering, HoldsADirectionWithAnyMeans) {
    const struct {
        const char* name;
        bool wheels, gimbals, thrusters;
        double timeScale;
    } cases[] = {{"wheels", true, false, false, 1},    {"wheels, 3x", true, false, false, 3},
                 {"gimbals", false, true, false, 1},   {"gimbals, 3x", false, true, false, 3},
                 {"thrusters", false, false, true, 1}, {"thrusters, 3x", false, false, true, 3}};
    for (const auto& one : cases) {
        SCOPED_TRACE(one.name);
        Flight flight(one.wheels, one.gimbals, one.thrusters);
        ASSERT_TRUE(flight.rocket.PhysicsMode());
        Clock::timeScale = one.timeScale;
        flight.rocket.rotation->sas_Mode = StabilizationMode::Retrograde;
        flight.world.Fly(60);
        double worst = 0;
        // The worst of 5 seconds and not the last moment, so a ship that sways through the right
        // direction fails.
        for (int i = 0; i < 300; ++i) {
            flight.world.Fly(1 / 60.0);
            worst = std::max(worst, flight.DegreesOff(-flight.rocket.location->vel));
        }
        EXPECT_LT(worst, 1);
    }
}

TEST(Steering, HoldsEveryDirection) {
    Flight flight(true, false, false);
    for (int mode = int(StabilizationMode::Prograde); mode <= int(StabilizationMode::AntiRadial); ++mode) {
        SCOPED_TRACE(mode);
        flight.rocket.rotation->sas_Mode = StabilizationMode(mode);
        flight.world.Fly(40);
        const Double3 along = flight.rocket.location->vel, out = flight.rocket.location->pos;
        const Double3 normal = Double3::Cross(along, out);  // north, for a flight with the planet's turn
        // With the flight along z and the ship out on x, the normal is +y and this is -x, towards
        // the planet. The lengths don't matter for the angle.
        const Double3 inwards = Double3::Cross(along, normal);
        // In the order of the modes, as the mode picks its entry by its distance from Prograde.
        const Double3 directions[] = {along, -along, normal, -normal, inwards, -inwards};
        EXPECT_LT(flight.DegreesOff(directions[mode - int(StabilizationMode::Prograde)]), 1);
    }
}

// Whoever warps to the edge of the air has no time left there to turn his shield ahead.
TEST(Steering, HoldsADirectionThroughTimeWarp) {
    for (const double speed : {25, 10'000, 250'000}) {
        SCOPED_TRACE(speed);
        Flight flight(true, false, false);
        flight.rocket.rotation->sas_Mode = StabilizationMode::Retrograde;
        flight.world.Fly(60);
        // At 10,000 times a frame takes 167 seconds of flight and at 250,000 more than an hour, so
        // "backwards" is somewhere else in each frame and the ship has to be turned along with it.
        flight.world.time.SetState(speed, {.realtime = false});
        for (int i = 0; i < 20; ++i) {
            flight.world.Fly(1 / 60.0);
            EXPECT_LT(flight.DegreesOff(-flight.rocket.location->vel), 2);
        }
    }
}

// Just over the ground, where a pilot hovers and looks for a place
TEST(Steering, WhoBrakesUntilHeSetsDownStaysUpright) {
    const struct {
        const char* name;
        double up, east;  // m/s
    } cases[] = {{"drifts", 0, 2}, {"sinks and drifts", -1, 1}, {"rises for a moment", 1, 0.1}};
    for (const auto& [name, up, east] : cases) {
        SCOPED_TRACE(name);
        Flight flight(true, false, false);
        const double radius = flight.world.earth().radius + 50;
        // With hardly any mass left the planet doesn't pull, so the speeds given above last.
        flight.world.earth().mass = 1;  // it hovers
        flight.rocket.physics->SetLocationAndState(
            {flight.world.time.worldTime, &flight.world.earth(), true, {0, radius, 0}, {east, up, 0}}, {}, {},
            PhysicsLoadState::Loaded_Physics);
        flight.rocket.rotation->sas_Mode = StabilizationMode::Retrograde;
        flight.world.Fly(10);
        // Plain retrograde would lay the ship flat in the first case, lean it 45 degrees in the
        // second and turn it nearly upside down in the third.
        EXPECT_LT(flight.DegreesOff(flight.rocket.location->pos), 20);
    }
}

TEST(Steering, LeavesAShipThatHangsOnACanopyToItsRopes) {
    double braked[2];
    for (const bool hangs : {false, true}) {
        Flight flight(true, false, false);
        if (hangs)
            flight.rocket.GetModules<ParachuteModule>().front()->deploymentState = DeploymentState::DrogueDeployed;
        // One radian per second, so what is missing after the flight is the share that was braked.
        flight.rocket.rb->SetAngularVelocity({0, 1, 0});
        flight.world.Fly(0.2);
        braked[hangs] = 1 - flight.rocket.rb->angularVelocity().magnitude();
    }
    // Under a canopy a tenth of the usual braking is left: if 0.5 is lost without one, 0.05 is
    // lost with it, give or take 0.01.
    EXPECT_NEAR(braked[1], 0.1 * braked[0], 0.02 * braked[0]);
}

TEST(Steering, ATouchOfTheStickIsATouchInTimeWarpToo) {
    double spin[2];
    for (const bool warps : {false, true}) {
        Flight flight(true, false, false);
        if (warps) flight.world.time.SetState(10'000, {.realtime = false});
        flight.world.Fly(0.1);
        // Makes sure that the second round really runs off physics, or both would measure the
        // same.
        ASSERT_EQ(flight.rocket.PhysicsMode(), !warps);
        flight.rocket.rotation->inputAxis_Direct.stick = {1, 0};
        flight.world.Fly(0.5);
        // Read from the ship's physics module and not from the body, as the ship is on rails in
        // the second round.
        spin[warps] = flight.rocket.physics->GetAngularVelocityForSave().magnitude();
    }
    // Without a real spin the comparison below would hold for two ships that never moved.
    EXPECT_GT(spin[0], 0.01);
    EXPECT_NEAR(spin[1], spin[0], 0.1 * spin[0]);
}

TEST(Burns, LeadToTheOrbitThatWasPredicted) {
    Flight flight(true, true, false);
    Rocket& rocket = flight.rocket;
    rocket.throttle.throttleOn = false;
    rocket.rotation->sas_Mode = StabilizationMode::Prograde;
    flight.world.Fly(30);
    const Orbit before(rocket.location->Value());
    const LocalDeltaV deltaV{80, 0, 0};
    // The prediction changes the speed at one moment, a real burn takes time. Put at the middle of
    // the burn the two agree best: 80 m/s at 10 m/s² burn for 8 seconds, so the moment lies 4
    // seconds ahead and the engine starts now.
    const double halfBurn = deltaV.prograde / *rocket.GetAcceleration() / 2;
    const Burn burn = Burn::Create(before, flight.world.time.worldTime + halfBurn, deltaV);
    const Orbit predicted = *burn.GetOutputOrbit();

    rocket.throttle.throttleOn = true;
    rocket.throttle.throttlePercent = 1;
    // The semi-major axis grows all through a prograde burn, so passing the predicted one tells
    // when to stop.
    ASSERT_TRUE(flight.world.FlyUntil([&] { return Orbit(rocket.location->Value()).sma > predicted.sma; }, 60));
    const Orbit flown(rocket.location->Value());
    // The errors are measured against the climb that was asked for, as 1% of the whole orbit would
    // hide a poor burn.
    const double climbed = predicted.apoapsis - before.apoapsis;
    EXPECT_NEAR(flown.apoapsis, predicted.apoapsis, 0.01 * climbed);
    EXPECT_NEAR(flown.periapsis, predicted.periapsis, 0.01 * climbed);
}
