// Flights over a sea that is deep enough for everything that falls into it.
#pragma once

#include "tests/game/ships/HandBuilt.h"
#include "tests/game/ships/TestWorld.h"

class Seabed : public HeightSource {
public:
    double GetTerrainHeight(const Double3&) const override { return -300; }
};

inline void MakeSea(TestWorld& world) {
    world.earth().hasOceans = true;
    world.earth().heightGenerator = std::make_unique<Seabed>();
    world.scene.Find("ground")->Destroy();
}

// Falls in so many metres a second from close above, leaning over by that angle.
inline Rocket& Drop(TestWorld& world, Rocket& rocket, double speed, double lean) {
    const Double3 up = world.padPosition().normalized();
    rocket.physics->SwitchState(PhysicsLoadState::Loaded_Rails);
    rocket.physics->SetLocationAndState(
        {0, &world.earth(), true, up * (world.earth().radius + rocket.radius + 2), up * -speed},
        ToEuler(FromEuler({270, 0, 0}) * AngleAxis(lean, Double3::right)), {}, PhysicsLoadState::Loaded_Physics);
    return rocket;
}
inline Rocket& Drop(TestWorld& world, const char* part, double speed, double lean) {
    return Drop(world, world.Launch(HandBuilt(part)), speed, lean);
}

class SeaWorld : public TestWorld {
public:
    SeaWorld() : TestWorld(true) { MakeSea(*this); }
};
