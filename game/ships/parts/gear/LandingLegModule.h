// A landing leg. It swings out, then hands over to the spring in its foot; on its way back the foot is drawn in first.
// While it stands, it keeps the rocket from sliding.
#pragma once

#include "engine/animation/Clip.h"
#include "engine/scene/SceneObject.h"
#include "game/ships/parts/PartModules.h"

class OneShotAudio;
class SuspensionModule;

class LandingLegModule final : public Component,
                               public I_HasPart,
                               public IInitializePartModule,
                               public I_PartVariables,
                               public I_PartMenu_Multiples<LandingLegModule> {
public:
    // From the template
    Ref<SuspensionModule> suspension;
    Ref<SceneObject> leg, pad;  // what swings, and what turns to the ground
    Clip extendAnimation;       // of `leg`, from folded to out
    Ref<OneShotAudio> extendLegsAudio, retractLegsAudio;

    float animationTime = 0;    // seconds into the clip
    float animationSpeed = -1;  // above 0: it goes out, or is out

    bool IsDeployed() const { return animationSpeed > 0; }
    void Move(float speed);  // above 0: out
    void ExtendLeg(PartEventHolder&) { Move(1); }
    const char* StateName() const;  // for whoever asks from outside

    void RunFixedUpdate(Rocket& rocket, const Double3& gravity);  // every physics step, after the suspensions

    void Initialize() override;
    SavedValues Saved() override;

    int MenuPriority() const override { return -80; }
    void Draw(const std::vector<LandingLegModule*>& legs, PartMenu& menu) override;

    void OnFrame() override;

    static const FieldList& Fields();
    OPERATIONS(LandingLegModule, ExtendLeg)

private:
    enum class LegMotion { RotateLeg, MovePiston };

    void SetDeployed(const std::vector<LandingLegModule*>& legs, bool deployed);
    void Advance(double seconds);
    void Swing(double seconds);
    void MovePiston(double seconds);
    void SampleClip();

    LegMotion motion = LegMotion::RotateLeg;
    float sampledTime = -1;  // not yet
    bool hadContact = false;
};
