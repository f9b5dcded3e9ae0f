// A flight world that is all sea.
#pragma once

#include "tests/game/world/TestWorld.h"

// A flat sea, deep enough for everything that falls into it
class Seabed : public HeightSource {
public:
    double GetTerrainHeight(const Double3&) const override { return -300; }
};

class SeaWorld : public TestWorld {
public:
    SeaWorld() : TestWorld(true) {
        earth().hasOceans = true;
        earth().heightGenerator = std::make_unique<Seabed>();
        scene.Find("ground")->Destroy();
    }

    // Falls in so many metres a second from close above, leaning over by that angle.
    Rocket& Drop(const char* part, double speed, double lean) {
        BuildSave save;
        save.parts.emplace_back().n = part;
        save.nodes.emplace_back();
        return Drop(Launch(save), speed, lean);
    }
    Rocket& Drop(Rocket& rocket, double speed, double lean) {
        const Double3 up = padPosition().normalized();
        rocket.physics->SwitchState(PhysicsLoadState::Loaded_Rails);
        rocket.physics->SetLocationAndState({0, &earth(), true, up * (earth().radius + rocket.radius + 2), up * -speed},
                                            ToEuler(FromEuler({270, 0, 0}) * AngleAxis(lean, Double3::right)), {},
                                            PhysicsLoadState::Loaded_Physics);
        return rocket;
    }
};
