// A block of small nozzles that turn and shift the rocket. Its control writes a throttle into each nozzle;
// the block makes forces of them. Only `thrust` is in tonnes-force.
#pragma once

#include "engine/math/Double3.h"
#include "engine/scene/SceneObject.h"
#include "game/ships/effects/flames/FlameModule.h"
#include "game/ships/parts/PartModules.h"
#include "game/ships/parts/fuel/FlowModule.h"
#include "game/tools/audio/ContinuousAudio.h"

class RigidBody;

struct Thruster {
    Vector3 position{0}, direction{0};  // in the frame of the object above `effect`; it blows along `direction`
    Ref<FlameModule> effect;
    float throttle = 0;  // 0 to 1

    Double3 WorldPosition() const;
    Double3 WorldForceDirection() const;  // against the exhaust
    static const FieldList& Fields();

private:
    const Transform& frame() const;
};

class RcsModule final : public Component,
                        public IInitializePartModule,
                        public I_PartMenuDrawer,
                        public I_PartLoadListener {
public:
    float thrust = 0.1f;  // of one nozzle
    float efficiency_Isp = 120;
    Ref<FlowModule> consumer;
    std::vector<Thruster> thrusters;
    Ref<ContinuousAudio> audioModule;

    float TotalThrottle() const;  // of all nozzles together
    void RunFixedUpdate(RigidBody& body, float vacuumExpansion);
    void RunTimewarpUpdate();  // on rails nothing fires: flames and sound end

    void Initialize() override;
    void Load(bool loaded) override {
        if (!loaded) RunTimewarpUpdate();
    }
    int MenuPriority() const override;
    void Draw(PartMenu& menu) override;

    static const FieldList& Fields();

private:
    void TellWhenEmpty(const RigidBody& body);
    bool hadFuel = false;
};
