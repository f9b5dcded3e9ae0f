// A rocket of real parts in an empty scene, with weight and a floor: to see how it stands, rolls and lands.
#pragma once

#include "engine/physics/Collider.h"
#include "engine/scene/Layers.h"
#include "game/parts/PartsLoader.h"
#include "game/parts/gear/LandingLegModule.h"
#include "game/parts/gear/SuspensionModule.h"
#include "game/parts/gear/WheelModule.h"
#include "game/rockets/RocketControl.h"
#include "tests/game/parts/TestRocket.h"

class GearRig : public Component {
public:
    Ref<Rocket> rocket;
    double gravity = 9.8;

    void OnPhysicsStep() override {
        const Double3 weight(0, -gravity, 0);
        rocket->UpdateCenterOfMass();
        SuspensionModule::RunFixedUpdate_For_Suspensions(*rocket, weight);
        WheelModule::RunFixedUpdate_ForWheels(*rocket, weight);
        for (LandingLegModule* leg : rocket->GetModules<LandingLegModule>()) leg->RunFixedUpdate(*rocket, weight);
        rocket->rb->SetVelocity(rocket->rb->velocity() + weight * Clock::stepLength);
    }

    static void AddFloor(Scene& scene, double slope) {
        SceneObject& floor = scene.Add("floor");
        floor.layer = Layer::TerrainCollider;
        floor.transform.SetRotation(FromEuler({0, 0, slope}));
        floor.Add<BoxCollider>([](BoxCollider& box) {
            box.size = {400, 10, 400};
            box.centre = {0, -5, 0};
        });
    }

    static Part& AddPart(TestRocket& rig, const std::string& name, const Double3& place, double turn) {
        Part& part = PartsLoader::main->CreatePart(name);
        part.object().SetParent(&rig.object);
        part.transform().SetPose(place, FromEuler({0, turn, 0}));
        rig.rocket.jointGroup.parts.push_back(&part);
        return part;
    }
};
