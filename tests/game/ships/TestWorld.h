// A flight world without a window: a small solar system, a pad, and rockets on it.
//
//   TestWorld world;
//   Rocket& rocket = world.Launch("First orbit");
//   world.FlyUntil([&] { return rocket.location->Height() > 1000; }, 60);
#pragma once

#include "engine/animation/Animator.h"
#include "engine/physics/Collider.h"
#include "engine/physics/Physics.h"
#include "game/screens/flight/GameManager.h"
#include "game/ships/parts/PartsLoader.h"
#include "game/ships/players/PlayerController.h"
#include "game/ships/players/WorldSimulation.h"
#include "game/ships/rockets/Rocket.h"
#include "game/ships/rockets/RocketAssembly.h"
#include "game/ships/rockets/RocketControl.h"
#include "game/ships/rockets/RocketStaging.h"
#include "game/space/planets/Planetarium.h"
#include "game/space/time/TimewarpManager.h"
#include "game/space/world/WorldView.h"
#include "tests/engine/TestScene.h"

// Solid ground that keeps its place on the turning planet.
class TestGround : public Component {
public:
    Double3 place;
    void OnStart() override { WorldView::main->onPositionOffset.Add(this, &TestGround::Follow); }
    void OnFrame() override { Follow(); }
    void Follow() {
        const bool seen = WorldView::main->viewLocation.surfaceRelative;
        object().GetBelow<Collider>(true)->SetEnabled(seen);
        transform().SetPosition(WorldView::FromPlanet_Pos(place));
    }
};

class TestWorld {
public:
    explicit TestWorld(bool withAir = false);
    ~TestWorld();

    Rocket& Launch(const std::string& blueprint);  // a file in content/blueprints
    Rocket& Launch(const BuildSave& save);
    Rocket& LaunchAt(const Double3& place, const BuildSave& save);  // upright, metres from the pad; up is -z
    // Seconds of frames at 1/60 s. False when time ran out.
    bool FlyUntil(const std::function<bool()>& done, double seconds);
    void Fly(double seconds) {
        FlyUntil([] { return false; }, seconds);
    }

    Planet& earth() { return *planetarium.originPlanet; }
    Double3 padPosition() { return {0, 0, -earth().radius}; }

    struct Fresh {
        Fresh() { Frame::Reset(), Physics::Start(), Animator::Start(); }
        ~Fresh() { Frame::Reset(), Physics::Stop(); }
    } fresh;
    Planetarium planetarium;
    TimewarpManager time;
    Scene& scene;
};
