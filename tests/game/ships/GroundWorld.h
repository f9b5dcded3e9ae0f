// A flight world whose planet has the real ground of one of the game's.
#pragma once

#include "engine/tasks/Task.h"
#include "game/space/terrain/TerrainColliderManager.h"
#include "tests/game/ships/TestWorld.h"
#include "tests/game/space/terrain/RealGround.h"

class GroundWorld : public TestWorld {
public:
    explicit GroundWorld(const std::string& ground) {
        const Planet& real = RealGround().GetPlanet(ground);
        earth().hasTerrain = true;
        earth().radius = real.radius;
        earth().mass = real.mass;
        earth().terrainData = real.terrainData;
        earth().heightGenerator = std::make_unique<HeightGenerator>(earth());
        HeightGenerator::Of(earth())->SetSampler(HeightGenerator::Of(real)->sampler());
        earth().resourceLoadState = LoadingState::Loaded;
        scene.Find("ground")->Destroy();
        TerrainColliderManager::main->UpdatePlanet(earth());
    }

    // In flight, so many metres above the ground there.
    Rocket& Put(Rocket& rocket, const Double3& direction, double height, const Double3& velocity) {
        const double radius = earth().radius + earth().heightGenerator->GetTerrainHeight(direction) + height;
        const Location place{time.worldTime, &earth(), true, direction.normalized() * radius, velocity};
        WorldView::main->SetViewLocation(place);
        rocket.physics->SwitchState(PhysicsLoadState::Loaded_Rails);
        rocket.physics->SetLocationAndState(place, ToEuler(FromTo(Double3::up, direction)), {},
                                            PhysicsLoadState::Loaded_Physics);
        return rocket;
    }
    // The other threads keep up, as they do in a game that runs no faster than the clock.
    void FlyInRealTime(double seconds) {
        for (double flown = 0; flown < seconds; flown += 1 / 60.0) Frame::Run(1 / 60.0), Tasks::FinishWork();
    }
};
