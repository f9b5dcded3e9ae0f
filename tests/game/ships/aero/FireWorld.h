// A flight world whose air burns: which parts it meets is found with the graphics card.
#pragma once

#include "engine/graphics/Graphics.h"
#include "engine/graphics/textures/ReadBack.h"
#include "engine/window/Window.h"
#include "game/ships/aero/reentry/ReentryManager.h"
#include "tests/game/ships/HandBuilt.h"
#include "tests/game/ships/TestWorld.h"

class FireWorld : public TestWorld {
public:
    FireWorld() : TestWorld(true) {
        Window::Open({.size = {64, 64}, .hidden = true});
        Graphics::Start();
        Frame::drawing = false;
    }
    ~FireWorld() { Frame::drawing = true; }

    static HandBuilt Capsule(bool withShield) {
        HandBuilt save("Capsule", {0, 0.25f, 0});
        if (withShield) save.Add("Heat_Shield", {}, {0, "N:1", "N:0"});
        return save;
    }

    // Tail first, from where the air begins. Without air, the way would dip to `lowest`, metres above the sea; the
    // speed is that at the air's edge.
    Rocket& ComeHome(const BuildSave& ship, double speed = 1720, double lowest = 5000) {
        Rocket& rocket = Launch(ship);
        rocket.jointGroup.parts[0]->mass += 0.55f;  // two people and a parachute
        Fly(0.1);
        const double r = earth().radius + 19990, foot = earth().radius + lowest;
        const double atFoot = std::sqrt(speed * speed + 2 * earth().mass * (1 / foot - 1 / r));
        const double across = atFoot * foot / r;
        const Double3 velocity{-std::sqrt(speed * speed - across * across), 0, across};
        rocket.physics->SwitchState(PhysicsLoadState::Unloaded);
        rocket.physics->SetLocationAndState({time.worldTime, &earth(), false, {r, 0, 0}, velocity},
                                            ToEuler(FromTo(Double3::up, -velocity)), {},
                                            PhysicsLoadState::Loaded_Rails);
        return rocket;
    }

    void Burn(double framesPerSecond) {
        ReentryManager::RunReentry(true);
        Frame::Run(1 / framesPerSecond);
        ReadBack::Finish();
    }
};
