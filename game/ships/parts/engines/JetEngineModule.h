// An air-breathing engine. It can be built, switched and looked at; nothing gives it air yet, so it doesn't push.
#pragma once

#include "engine/math/Motion.h"
#include "engine/scene/SceneObject.h"
#include "game/ships/parts/PartModules.h"
#include "game/ships/parts/fuel/FlowModule.h"

class JetEngineModule final : public Component,
                              public I_HasRocket,
                              public I_PartVariables,
                              public I_PartMenu_Multiples<JetEngineModule> {
public:
    // From the template
    Ref<SceneObject> fakeFlame;  // shown while it burns
    Ref<FlowModule> consumer;
    float spinUpTime = 1;  // seconds from idle to full throttle
    bool hasMinSpeed = false;
    float minSpeed = 0;  // m/s
    Curve thrustCurve;   // tonnes-force by air speed in m/s
    bool hasAfterBurner = false;
    float afterBurner_IspMultiplier = 1;
    Curve afterBurnerThrustCurve;
    float maxAirConsumption = 0;  // m³ at full throttle
    float efficiency_Isp = 220;

    bool engineOn = false, afterburnerEnabled = false;
    float throttleLimit = 1;
    float rocketThrottle = 0;
    float targetThrottle = 0, currentThrottle = 0;  // spun up; limited by the air there is
    float percentAirVolumeProvided = 0;             // 0 to 1
    float airSpeed = 0, curveThrust = 0, currentIsp = 0;
    bool isOn() const { return burning; }

    void ToggleEngine(PartEventHolder&);  // refused below its lowest speed
    void UpdateAirThrottle(float airSpeed);
    void UpdateOutputThrottle();
    void SetIsOn(bool on);

    // Passes
    void RunUpdate() {}
    void RunFixedUpdate(float throttle) { rocketThrottle = throttle; }
    void RunTimewarpUpdate() {}

    SavedValues Saved() override;
    int MenuPriority() const override { return -70; }
    void Draw(const std::vector<JetEngineModule*>& engines, PartMenu& menu) override;

    static const FieldList& Fields();
    OPERATIONS(JetEngineModule, ToggleEngine)

private:
    bool IsTooSlow() const { return hasMinSpeed && airSpeed < minSpeed; }
    std::string MinSpeedText() const;
    bool burning = false;
};
