// A small rocket in orbit whose capsule stands on a fairing, or on something else that is as high.
#pragma once

#include "tests/game/ships/TestWorld.h"

inline Rocket& LaunchInto60Km(TestWorld& world, const std::string& below) {
    BuildSave save;
    save.parts.resize(3);
    save.nodes.resize(3);
    const std::string names[] = {"Capsule", below, "Short_Tank"};
    for (int i = 0; i < 3; ++i) save.parts[i].n = names[i];
    save.parts[1].p = {0, -0.3125, 0};
    save.parts[2].p = {0, -1.5625, 0};
    for (int i = 1; i < 3; ++i) save.nodes[i] = BuildNodeSave{i - 1, "N:1", "N:0"};
    Rocket& rocket = world.Launch(save);
    const double radius = world.earth().radius + 60000;
    const Location place{0, &world.earth(), false, {radius, 0, 0}, {0, 0, std::sqrt(world.earth().mass / radius)}};
    rocket.physics->SwitchState(PhysicsLoadState::Loaded_Rails);
    rocket.physics->SetLocationAndState(place, {}, {}, PhysicsLoadState::Loaded_Rails);
    world.Fly(0.2);
    return rocket;
}
