// A rocket put together by hand, floating in empty space.
#pragma once

#include "engine/physics/Physics.h"
#include "engine/physics/RigidBody.h"
#include "game/aero/DragModule.h"
#include "game/parts/Part.h"
#include "game/parts/engines/BoosterModule.h"
#include "game/parts/engines/EngineModule.h"
#include "game/parts/fuel/ResourceManager.h"
#include "game/parts/fuel/ResourceModule.h"
#include "game/rockets/Rocket.h"
#include "game/world/ObjectPhysics.h"
#include "tests/engine/TestScene.h"

// Tests add parts, join them, call Finish once and only then burn fuel. The scene owns the
// objects; this class just keeps references, so the scene must outlive it.
class TestRocket {
public:
    // Wires up by hand the components that the rocket refers to, and marks its physics as loaded.
    explicit TestRocket(Scene& scene) : object(scene.Add("rocket")), rocket(object.Add<Rocket>()) {
        rocket.partHolder = object;
        rocket.rb = object.Add<RigidBody>();
        rocket.resourceManager = object.Add<ResourceManager>();
        rocket.physics = object.Add<ObjectPhysics>();
        rocket.physics->loader = object.Add<DistanceLoader>();
        rocket.physics->loader->state = PhysicsLoadState::Loaded_Physics;
    }

    // It grows part by part, without all that a real rocket works out anew each time.
    JointGroup& group() { return const_cast<JointGroup&>(rocket.jointGroup); }

    // Three attachment points make the references "N:0" to "N:2" valid, which Join needs.
    Part& Add(const std::string& name = "part") {
        Part& part = object.AddChild(name).Add<Part>();
        part.object().Add<MeshDragModule>();
        part.mass = 1;
        part.magnetData.resize(3);
        group().parts.push_back(&part);
        return part;
    }
    // With no dry mass the whole wet mass is resource, so a tank of 9 holds 9 when full.
    Part& AddTank(float fuel, ResourceType type = ResourceType::Liquid_Fuel) {
        Part& part = Add("tank");
        part.object().Add<ResourceModule>([&](ResourceModule& tank) {
            tank.resourceType = type;
            tank.fullWetMass = fuel;
            tank.dryMassPercent = 0;
        });
        return part;
    }
    // The flow module comes first because the engine keeps a reference to it. The part itself
    // serves as the gimbal.
    Part& AddEngine(float thrust, float isp) {
        Part& part = Add("engine");
        FlowModule& consumer = part.object().Add<FlowModule>();
        part.object().Add<EngineModule>([&](EngineModule& engine) {
            engine.thrust = thrust;
            engine.efficiency_Isp = isp;
            engine.consumer = consumer;
            engine.gimbal = part.object();
        });
        return part;
    }
    void Join(Part& a, Part& b) { group().joints.push_back({&a, &b, "N:0", "N:1"}); }

    // Call it after the last Add and Join: modules added later would get no rocket. The flow model
    // is built last, from parts that are already initialized.
    void Finish() {
        for (Part* part : rocket.jointGroup.parts) part->Initialize();
        for (I_HasRocket* module : rocket.GetModules<I_HasRocket>()) module->rocket = rocket;
        rocket.resourceManager->BuildFlowModel(rocket);
    }
    FlowModel& fuel() { return *rocket.resourceManager->liquidFuelFlowModel; }

    // One physics step of its engines, at full throttle
    void Burn() {
        const auto engines = rocket.GetModules<EngineModule>();
        // The flow runs before the engines take their step, and both use the same list.
        fuel().RunFlow(engines, {}, {});
        for (EngineModule* engine : engines) engine->RunFixedUpdate(1, 0);
    }
    // Sums the tanks of every resource type: a full tank of 9 and a half-full one give 13.5.
    double FuelLeft() const {
        double left = 0;
        for (const ResourceModule* tank : rocket.GetModules<ResourceModule>())
            left += tank->resourcePercent * tank->MaxResourceAmount();
        return left;
    }

    // Must stay above rocket: members are initialized in this order, and the rocket is added to
    // this object.
    SceneObject& object;
    Rocket& rocket;
};
