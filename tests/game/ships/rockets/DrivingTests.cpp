/*
 * Drives rovers over the ground of several worlds and checks that they go where the keys say and
 * lose no parts unless they hit a wall. Drive sets keys that stay held until its next call, so a
 * test presses, lets the world fly and then looks at speed, lean and part count. A key pair is
 * steering first and going second: {0, 1} is straight ahead. Rovers come either from the ready
 * carrier or from plates with wheels built by hand.
 */
#include "game/ships/parts/gear/DockingPort.h"
#include "game/ships/parts/gear/LandingLegModule.h"
#include "game/ships/parts/mechanisms/DetachModule.h"
#include "tests/game/ships/GroundWorld.h"
#include "tests/game/ships/HandBuilt.h"

namespace {
// As W, A, S and D do
void Drive(Rocket& rover, Vector2 keys) { rover.inputs->inputAxis_Direct.stick = rover.inputs->inputAxis_Rover = keys; }

// Free of the rocket that carries it, which stays on the pad.
Rocket& ReadyRover(GroundWorld& world) {
    Rocket& carrier = world.Launch("Rover carrier");
    // The carrier's engines must not push, or it would leave the pad together with the rover.
    carrier.throttle.throttleOn = false;
    world.Fly(0.1);
    // Each stage may hand the player over to another piece, so the active rocket is looked up
    // again every time. The one that is active when no stages are left is returned.
    while (!PlayerController::ActiveRocket()->staging->data.stages.empty())
        PlayerController::ActiveRocket()->staging->TriggerStage();
    return *PlayerController::ActiveRocket();
}

// Four, at the corners
void AddWheels(HandBuilt& save, const Vector3& corner, bool reversed = false) {
    // Wheels on the two sides are mounted facing opposite ways, so one side has its motor inverted
    // to push in the same direction; reversed swaps the sides and the rover drives backwards on
    // the same key. The rear pair steers against the front pair, which makes the bends tighter. A
    // corner of {0.9, 0.06, 1.25} gives wheels at x of 0.9 and -0.9 and z of 1.25 and -1.25.
    for (const int side : {-1, 1})
        for (const int end : {-1, 1})
            save.Add("Wheel", {corner.x * end, corner.y, corner.z * side}, {}, {0, -90.f * side, 0}).d = {
                {"motorOn", "True"},
                {"steerOn", "True"},
                {"inverseMotor", (side > 0) != reversed ? "True" : "False"},
                {"inverseSteer", end > 0 ? "False" : "True"}};
}

// Degrees between the rover's own up and the direction away from the planet's centre: 0 stands
// level, 90 lies on its side, 180 is on its roof.
double LeanOf(const Rocket& rover) { return AngleBetween(rover.rb->transform().up(), rover.location->pos); }
}

TEST(Driving, TheReadyRoverTakesItsBendsOnEachGround) {
    const struct {
        const char* ground;
        double latitude, longitude;
    } places[] = {{"Earth", 5, 5}, {"Moon", 0, 30}, {"Mars", 10, 20}};
    // Keys and the seconds they are held, 47 s in all. Bends follow straight runs, so the rover
    // enters them at speed.
    const std::pair<Vector2, double> keys[] = {{{0, 1}, 14}, {{1, 0}, 2},  {{-1, 0}, 3}, {{0, 1}, 8},
                                               {{-1, 0}, 4}, {{0, 1}, 10}, {{0, -1}, 3}, {{1, 0}, 3}};
    for (const auto& [ground, latitude, longitude] : places) {
        SCOPED_TRACE(ground);
        GroundWorld world(ground);
        Rocket& rover = ReadyRover(world);
        const Double3 up = PlaceAt(latitude, longitude);
        world.Put(rover, up, 3, up * -3);
        world.FlyInRealTime(8);
        // It has to be at rest before the drive, or the landing would count towards the speed and
        // lean measured below.
        EXPECT_LT(rover.location->vel.magnitude(), 0.001);
        const std::size_t parts = rover.jointGroup.parts.size();
        double fastest = 0, steepest = 0;
        for (const auto& [held, seconds] : keys) {
            Drive(rover, held);
            // Looks ten times a second, so 14 s give 140 samples and a short tilt in a bend isn't
            // missed.
            for (int i = 0; i < seconds * 10; ++i) {
                world.FlyInRealTime(0.1);
                fastest = std::max(fastest, rover.location->vel.magnitude());
                steepest = std::max(steepest, LeanOf(rover));
            }
        }
        EXPECT_GT(fastest, 5);
        EXPECT_LT(steepest, 45);
        EXPECT_EQ(rover.jointGroup.parts.size(), parts);
    }
}

TEST(Driving, WhoWasThrownOverGetsBackOnItsWheels) {
    for (const char* ground : {"Earth", "Moon"})
        for (const double lean : {90, 180}) {
            SCOPED_TRACE(testing::Message() << ground << ", " << lean);
            GroundWorld world(ground);
            Rocket& rover = ReadyRover(world);
            const Double3 up = PlaceAt(5, 5);
            world.Put(rover, up, 3, up * -1);
            // The axis is at right angles to up and therefore level, and multiplying from the left
            // turns the rover about it as it already stands. 90 puts it on its side and 180 on its
            // roof.
            rover.SetRotation(ToEuler(AngleAxis(lean, Double3::Cross(up, Double3::up)) * FromEuler(rover.Rotation())));
            world.FlyInRealTime(4);
            const std::size_t parts = rover.jointGroup.parts.size();
            // Makes sure that the rover really lies turned over, so that getting up is owed to the
            // keys.
            EXPECT_GT(LeanOf(rover), 45);
            Drive(rover, {0, 1});
            world.FlyInRealTime(8);
            EXPECT_LT(LeanOf(rover), 30);
            EXPECT_EQ(rover.jointGroup.parts.size(), parts);
        }
}

// A cabin on a plate with four wheels dips its nose when it brakes.
TEST(Driving, WhoBrakesMayScrapeOverTheGroundButNotDriveIntoAWall) {
    for (const bool meetsWall : {false, true}) {
        SCOPED_TRACE(meetsWall);
        TestWorld world;
        HandBuilt save("Lander_Cabin");
        save.Add("Plate", {0, -0.125f, 0}, {0, "N:1", "N:0"});
        AddWheels(save, {0.89f, 0.31f, 0.89f});
        Rocket& rover = world.Launch(save);
        world.Fly(1);
        Drive(rover, {0, 1});
        // The wall and the brakes both need a rover at speed; one that never gets there ends the
        // test here.
        ASSERT_TRUE(world.FlyUntil([&] { return rover.location->vel.IsLongerThan(13); }, 20));
        if (meetsWall) {
            SceneObject& wall = world.scene.Add("wall");
            // Set 10 m ahead in the direction of travel. At 13 m/s that is under 0.8 s away, well
            // within the 1.5 s flown afterwards, and the key for ahead stays held.
            wall.Add<TestGround>().place = rover.location->pos + rover.location->vel.normalized() * 10;
            wall.Add<BoxCollider>([](BoxCollider& box) { box.size = {1, 20, 20}; });
        } else Drive(rover, {0, -1});
        world.Fly(1.5);
        EXPECT_EQ(Scenes::FindAll<Part>().size() == save.parts.size(), !meetsWall);
    }
}

// Each has its port at the nose. One was set to drive backwards when it is told to go ahead.
TEST(Driving, RoversThatDockedNoseToNoseDriveOnAndEachItsOwnWayAfterwards) {
    for (const bool isReversed : {false, true}) {
        SCOPED_TRACE(isReversed);
        TestWorld world;
        // Puts a rover on the pad's ground, shifted along x and turned about its own upright axis.
        // The port is turned by -90 degrees so that its up points along the rover's x, which is
        // what noseOf reads.
        const auto launch = [&](double place, double turn, bool reversed) -> Rocket& {
            HandBuilt save("Plate");
            save.Add("Probe_Core", {0, 0.4f, 0}, {});
            save.Add("Docking_Port", {1.8f, 0.7f, 0}, {}, {0, 0, -90});
            AddWheels(save, {0.9f, 0.06f, 1.25f}, reversed);
            Rocket& rover = world.Launch(save);
            rover.physics->SwitchState(PhysicsLoadState::Loaded_Rails);
            rover.physics->SetLocationAndState(
                {0, &world.earth(), true, world.padPosition() + Double3{place, 0, -0.9}, {}},
                ToEuler(FromEuler({270, 0, 0}) * AngleAxis(turn, Double3::up)), {}, PhysicsLoadState::Loaded_Physics);
            return rover;
        };
        const auto noseOf = [](const Rocket& rover) {
            return rover.GetModules<DockingPort>().front()->transform().up();
        };
        const auto drive = [&](Rocket& rover, const Double3& ahead) {
            Drive(rover, {0, 1});
            world.Fly(3);
            EXPECT_GT(Double3::Dot(rover.location->vel, ahead), 1);
            Drive(rover, {});
            world.Fly(6);
        };
        // They face each other, 5 m apart. Each port sits 1.8 m out, which leaves 1.4 m between
        // them to close.
        Rocket &guest = launch(2.5, 180, false), &host = launch(-2.5, 0, isReversed);
        // Docking and parting change which rocket is which, so one part of the host is remembered
        // to recognise its piece later.
        const Part& ownPart = *host.jointGroup.parts.front();
        const double ahead = isReversed ? -1 : 1;
        world.Fly(2);
        ASSERT_LT(Double3::Dot(noseOf(host), noseOf(guest)), -0.9);
        PlayerController::SetPlayer(&host);
        // Half a key is enough for a gentle approach, and the sign makes up for a host whose
        // wheels push the other way.
        Drive(host, {0, float(0.5 * ahead)});
        // Docked rovers count as one rocket, so the number falling to one shows that the ports
        // have caught.
        ASSERT_TRUE(world.FlyUntil([&] { return WorldSimulation::main->rockets().size() == 1; }, 20));
        world.Fly(3);
        // The full key is always ahead here, so a reversed host takes the pair against its own
        // nose. More than 1 m/s that way shows that the guest's wheels follow instead of working
        // against it.
        drive(host, noseOf(host) * ahead);
        PartEventHolder holder;
        host.GetModules<DockingPort>().front()->detachModule->Detach(holder);
        ASSERT_EQ(WorldSimulation::main->rockets().size(), 2u);
        for (Rocket* rover : WorldSimulation::main->rockets()) {
            PlayerController::SetPlayer(rover);
            // Both should back away from each other. The host's piece needs the opposite key when
            // it is reversed: ahead is -1 then, so it gets +1, while the guest gets -1.
            Drive(*rover, {0, ownPart.object().IsBelow(rover->object()) ? float(-ahead) : -1});
            world.Fly(2);
            EXPECT_LT(Double3::Dot(rover->location->vel, noseOf(*rover)), -1);
            Drive(*rover, {});
        }
    }
}

namespace {
// A standing lander with a parked rover to its left
struct RoverBesideALander {
    RoverBesideALander(const BuildSave& lander, double distance, double aside)
        : lander(world.LaunchAt({0, 0, -2.2}, lander)), rover(world.LaunchAt({-distance, aside, -1.4}, SimpleRover())) {
        // Lets both settle on the ground first, so that tests count parts after the landing.
        world.Fly(2);
    }
    static HandBuilt SimpleRover() {
        HandBuilt save("Plate");
        save.Add("Lander_Cabin", {0, 0.125f, 0}, {0, "", "N:0"}, {0, 90, 0});
        AddWheels(save, {0.9f, 0.06f, 1.25f});
        return save;
    }
    // Has to stay ahead of the two references: members are initialised in the order of
    // declaration, and both rockets are launched from this world.
    TestWorld world;
    Rocket &lander, &rover;
};
}

TEST(Driving, WhoDrivesAgainstTheLegsOfALanderBreaksNothing) {
    // Shifts the rover sideways, so it meets the legs at different points or passes close to them.
    for (const double aside : {-1.0, -0.5, 0.4, 0.8, 1.2}) {
        SCOPED_TRACE(aside);
        RoverBesideALander scene(LanderOnLegs(), 9, aside);
        const std::size_t parts = Scenes::FindAll<Part>().size();
        Drive(scene.rover, {0, 1});
        scene.world.Fly(8);
        EXPECT_EQ(Scenes::FindAll<Part>().size(), parts);
    }
}

TEST(Driving, LegsThatComeOutBesideARoverBreakNothing) {
    for (const double distance : {2.7, 3.2, 3.8}) {
        SCOPED_TRACE(distance);
        HandBuilt folded = LanderOnLegs();
        // Without their saved state the legs start folded, which leaves ExtendLeg something to do
        // beside the rover.
        for (PartSave& part : folded.parts) part.d.reset();
        RoverBesideALander scene(folded, distance, 0);
        const std::size_t parts = Scenes::FindAll<Part>().size();
        PartEventHolder holder;
        for (LandingLegModule* leg : scene.lander.GetModules<LandingLegModule>()) leg->ExtendLeg(holder);
        scene.world.Fly(6);
        EXPECT_EQ(Scenes::FindAll<Part>().size(), parts);
    }
}
