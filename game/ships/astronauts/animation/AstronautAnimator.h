// Turns what happens to an astronaut into how he moves. Whoever moves him fills `state` and calls RunUpdate in every
// physics step; the rest are deeds that begin at once.
#pragma once

#include "engine/scene/ComponentType.h"
#include "engine/tasks/Task.h"

class AnimationReceiver;
class Animator;
class AstronautAnimationMixer;

class AstronautAnimator : public Component {
public:
    AstronautAnimator();
    ~AstronautAnimator() override;
    static const FieldList& Fields();

    struct State {
        float walkSpeed = 0, verticalVelocity = 0;  // m/s over the ground, and upwards
        float groundHeight = 0;                     // metres above it
        bool isGrounded = false, isSwimming = false, isPlantingFlag = false;
        bool jetpackMode = false;
        float gravity01 = 0;  // as a share of 9.8 m/s²
    };
    enum class AnimState { Grounded, Jumping, Falling, PickingUp, Landing, Swimming, SpaceFloating, JumpWalk };

    State state;
    AnimState animationState = AnimState::Grounded;

    Ref<Animator> animator;
    Ref<AnimationReceiver> animationReceiver;
    Ref<SceneObject> flagAnimationObject;  // in his hand
    float showFlagDelay = 0.3f;            // seconds

    void RunUpdate();

    // Deeds. Seconds of blending.
    void PlayIdleWalk(float blendTime);
    void PlayJump();
    void SetJumpWalk();
    void PlayLanding();
    void PlaySpaceFloating();
    Task<> PlayGetUpIE(bool faceUp);  // run by the caller, like the next; stops with him
    Task<> PlayPlantFlagIE();

    // Surroundings
    void SetGravity(float gravity01);
    void SetPlaybackSpeed(float speed);  // the time warp's; too fast to follow, he stands still
    void ToggleAnimator(bool enabled);   // off while he is a ragdoll

    void OnStart() override;

private:
    AstronautAnimationMixer& Mixer();
    void Restart(Task<> task);  // in place of all that it has begun
    void StopRoutines();
    void StartFalling();
    void LookWhetherHeFalls();
    Task<> VaryIdle();
    Task<> Land();
    Task<> ShowFlag(float delay, bool visible);

    std::unique_ptr<AstronautAnimationMixer> mixer;
    std::vector<Routine> routines;
    float jetpackWeight = 0, smoothedWalk = 0, fallingBlend = 0;
    bool animatorOff = false;
    double jumpStartTime = -1e30;
};
