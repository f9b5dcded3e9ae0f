// A small rocket in orbit whose capsule stands on a fairing, or on something else that is as high.
#pragma once

#include "tests/game/ships/HandBuilt.h"
#include "tests/game/ships/TestWorld.h"

inline Rocket& LaunchInto60Km(TestWorld& world, const std::string& below) {
    HandBuilt save("Capsule");
    save.Add(below, {0, -0.3125, 0}, {0, "N:1", "N:0"});
    save.Add("Short_Tank", {0, -1.5625, 0}, {1, "N:1", "N:0"});
    Rocket& rocket = world.Launch(save);
    const double radius = world.earth().radius + 60000;
    const Location place{0, &world.earth(), false, {radius, 0, 0}, {0, 0, std::sqrt(world.earth().mass / radius)}};
    rocket.physics->SwitchState(PhysicsLoadState::Loaded_Rails);
    rocket.physics->SetLocationAndState(place, {}, {}, PhysicsLoadState::Loaded_Rails);
    world.Fly(0.2);
    return rocket;
}
