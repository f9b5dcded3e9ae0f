#include "game/ships/parts/gear/DockingPort.h"
#include "game/ships/parts/gear/WheelModule.h"
#include "game/ships/parts/mechanisms/DetachModule.h"
#include "tests/game/space/terrain/GroundWorld.h"

namespace {
// As W, A, S and D do
void Drive(Rocket& rover, Vector2 keys) { rover.inputs->inputAxis_Direct.stick = rover.inputs->inputAxis_Rover = keys; }

// Free of the rocket that carries it, which stays on the pad.
Rocket& ReadyRover(GroundWorld& world) {
    Rocket& carrier = world.Launch("Rover carrier");
    carrier.throttle.throttleOn = false;
    world.Fly(0.1);
    while (!PlayerController::ActiveRocket()->staging->data.stages.empty())
        PlayerController::ActiveRocket()->staging->TriggerStage();
    return *PlayerController::ActiveRocket();
}

double LeanOf(const Rocket& rover) { return AngleBetween(rover.rb->transform().up(), rover.location->pos); }
}

TEST(Driving, TheReadyRoverTakesItsBendsOnEachGround) {
    const struct {
        const char* ground;
        double latitude, longitude;
    } places[] = {{"Earth", 5, 5}, {"Moon", 0, 30}, {"Mars", 10, 20}};
    const std::pair<Vector2, double> keys[] = {{{0, 1}, 14}, {{1, 0}, 2},  {{-1, 0}, 3}, {{0, 1}, 8},
                                               {{-1, 0}, 4}, {{0, 1}, 10}, {{0, -1}, 3}, {{1, 0}, 3}};
    for (const auto& [ground, latitude, longitude] : places) {
        SCOPED_TRACE(ground);
        GroundWorld world(ground);
        Rocket& rover = ReadyRover(world);
        const Double3 up = PlaceAt(latitude, longitude);
        world.Put(rover, up, 3, up * -3);
        world.FlyInRealTime(3);
        const std::size_t parts = rover.jointGroup.parts.size();
        double fastest = 0, steepest = 0;
        for (const auto& [held, seconds] : keys) {
            Drive(rover, held);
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
            rover.SetRotation(ToEuler(AngleAxis(lean, Double3::Cross(up, Double3::up)) * FromEuler(rover.Rotation())));
            world.FlyInRealTime(4);
            const std::size_t parts = rover.jointGroup.parts.size();
            EXPECT_GT(LeanOf(rover), 45);
            Drive(rover, {0, 1});
            world.FlyInRealTime(8);
            EXPECT_LT(LeanOf(rover), 30);
            EXPECT_EQ(rover.jointGroup.parts.size(), parts);
        }
}
