// A liquid-fuel engine. The rocket calls its passes; it pushes along the up axis of its gimbal.
// Seconds, tonnes; only `thrust` is in tonnes-force.
#pragma once

#include "engine/scene/ComponentType.h"
#include "game/ships/effects/flames/EngineEffects.h"
#include "game/ships/parts/PartModules.h"
#include "game/ships/parts/fuel/FlowModule.h"
#include "game/tools/audio/ContinuousAudio.h"

class EngineModule final : public Component,
                           public I_PartVariables,
                           public I_HasRocket,
                           public IInitializePartModule,
                           public I_PartMenu_Multiples<EngineModule>,
                           public I_PartLoadListener {
public:
    // From the template
    Ref<FlowModule> consumer;
    float thrust = 100;
    float efficiency_Isp = 220;
    bool vacuum = false;
    Ref<SceneObject> gimbal;  // steered by the rocket's control
    std::string nozzleMagnetRef;
    EngineEffects effects;
    Ref<ContinuousAudio> audioModule;
    AudioClip outOfFuelAudio;

    bool engineOn = false;    // switched on
    bool isOn = false;        // burning in the last physics step
    float throttleLimit = 1;  // 0.1 to 1
    float CurrentThrottle() const { return engineOn ? rocketThrottle : 0; }

    void SetEngineOn(bool on);  // refused without fuel
    void ToggleEngine(PartEventHolder&) { SetEngineOn(!engineOn); }

    // Passes
    void RunFixedUpdate(float throttle, float vacuumExpansion);  // physics step, after the fuel flow
    void RunUpdate();                                            // frame
    void RunTimewarpUpdate();                                    // physics step on rails: the fire goes out

    void Initialize() override;
    void Load(bool loaded) override;
    SavedValues Saved() override;
    int MenuPriority() const override { return -60; }
    void Draw(const std::vector<EngineModule*>& engines, PartMenu& menu) override;

    FIELDS(EngineModule, consumer, thrust, efficiency_Isp, vacuum, gimbal, nozzleMagnetRef, effects, audioModule,
           outOfFuelAudio)
    OPERATIONS(EngineModule, ToggleEngine)

private:
    bool HasFuel() const { return consumer && consumer->hasResource; }
    void Push();
    void UpdateAudio();

    float rocketThrottle = 0, vacuumExpansion = 0;
    bool outOfFuelMsgPending = false, audioDirty = false;  // raised by physics steps, answered by the next frame
};
