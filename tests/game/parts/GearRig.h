// A rocket of real parts in an empty scene, with weight and a floor: to see how it stands, rolls and lands.
#pragma once

#include "engine/frame/Frame.h"
#include "engine/physics/Collider.h"
#include "engine/scene/Layers.h"
#include "game/parts/PartsLoader.h"
#include "game/parts/gear/LandingLegModule.h"
#include "game/parts/gear/SuspensionModule.h"
#include "game/parts/gear/WheelModule.h"
#include "game/parts/heat/HeatManager.h"
#include "game/rockets/RocketControl.h"
#include "tests/game/parts/TestRocket.h"

// What the world simulation does in a flight
class GearDriver : public Component {
public:
    Ref<Rocket> rocket;
    double gravity = 9.8;

    // The centre of mass comes first, so that suspensions, wheels and legs work with the present
    // one. Weight is an acceleration and goes straight into the velocity, whatever the mass: a
    // step of 0.02 s at 9.8 adds 0.196 m/s downwards.
    void OnPhysicsStep() override {
        const Double3 weight(0, -gravity, 0);
        rocket->UpdateCenterOfMass();
        SuspensionModule::RunFixedUpdate_For_Suspensions(*rocket, weight);
        WheelModule::RunFixedUpdate_ForWheels(*rocket, weight);
        for (LandingLegModule* leg : rocket->GetModules<LandingLegModule>()) leg->RunFixedUpdate(*rocket, weight);
        rocket->rb->SetVelocity(rocket->rb->velocity() + weight * Clock::stepLength);
    }
};

struct GearWorld {
    struct Rig : TestRocket {
        using TestRocket::TestRocket;
        // Place and turn, in degrees about the vertical, are relative to the rig. Parenting puts
        // the part into the scene and the list puts it into the rocket, so both are needed.
        Part& AddPart(const std::string& name, const Double3& place, double turn) {
            Part& part = PartsLoader::main->CreatePart(name);
            part.object().SetParent(&object);
            part.transform().SetPose(place, FromEuler({0, turn, 0}));
            group().parts.push_back(&part);
            return part;
        }
    };

    GearWorld(double gravity, double slope) : gravity(gravity) {
        SceneObject& floor = scene.Add("floor");
        floor.layer = Layer::TerrainCollider;
        floor.transform.SetRotation(FromEuler({0, 0, slope}));
        floor.Add<BoxCollider>([](BoxCollider& box) {
            // Ten thick and centred five below, so the top passes through the origin and still
            // does so when the floor is tilted.
            box.size = {400, 10, 400};
            box.centre = {0, -5, 0};
        });
        scene.Add("parts").Add<PartsLoader>().LoadAllPartsNow();
    }
    // When all parts are there
    void Begin(const Double3& place, double lean) {
        // To be called once, after the last AddPart, since the centre of mass is taken from the
        // parts present. Gravity acts only from here on, as the driver is added last.
        rocket().heatManager = rig.object.Add<HeatManager>();
        rocket().rotation = rig.object.Add<RocketControl>();
        rocket().UpdateCenterOfMass();
        rig.object.transform.SetPose(place, FromEuler({0, 0, lean}));
        rig.object.Add<GearDriver>([&](GearDriver& driver) {
            driver.rocket = rocket();
            driver.gravity = gravity;
        });
    }
    void Run(double seconds, const std::function<void()>& watch = {}) {
        // One physics step to a frame, rounded up: 0.05 s in steps of 0.02 s makes three. The
        // watcher sees the state after each.
        for (int step = 0; step < seconds / Clock::stepLength; ++step) {
            Frame::Run(Clock::stepLength);
            if (watch) watch();
        }
    }
    Rocket& rocket() { return rig.rocket; }

    // Stands before the scene and the rig, so physics runs before they are built and stops only
    // after the rig is gone.
    struct Fresh {
        Fresh() { Frame::Reset(), Physics::Start(); }
        ~Fresh() { Frame::Reset(), Physics::Stop(); }
    } fresh;
    const double gravity;
    Scene& scene = Scenes::New("Test");
    Rig rig{scene};
};
