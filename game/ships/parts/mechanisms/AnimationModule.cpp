/*
 * Runs `time` towards `targetTime` and poses the pieces to match. A new target wakes the module
 * through Begin; OnFrame then writes `time`, whose change calls ApplyAnimation, until the target
 * is reached and the module sleeps again. Poses are worked out from the stored rest pose, not from
 * the last frame, so errors don't add up.
 */
#include "game/ships/parts/mechanisms/AnimationModule.h"

#include "engine/frame/Clock.h"
#include "game/ships/parts/SavedValues.h"
#include "game/tools/core/scene/SceneState.h"

COMPONENT(AnimationModule)

void AnimationModule::Initialize() {
    for (AnimationData& piece : animationDatas) {
        if (!piece.transform) continue;
        const Transform& rest = piece.transform->transform;
        // Rest poses that the template leaves out are read before ApplyAnimation moves anything;
        // afterwards they would include the animation.
        if (!piece.baseRotation) piece.baseRotation = ToEuler(rest.localRotation());
        if (!piece.baseLocalPosition) piece.baseLocalPosition = rest.localPosition();
    }
    ApplyAnimation();
}

void AnimationModule::OnStart() {
    targetTime.OnChange(this, &AnimationModule::Begin);
    time.OnChange(this, &AnimationModule::ApplyAnimation);
}

void AnimationModule::Begin() {
    SetEnabled(true);
    onAnimationStart();
}

void AnimationModule::OnFrame() {
    const bool inBay = animationDurationIsDifferentInBuildMode && SceneState::IsBuildScene();
    const float duration = inBay ? animationDuration_BuildMode : animationDuration;
    // A duration of 2 s and a frame of 0.02 s give a step of 0.01. Without a duration the step is
    // big enough to arrive at once.
    const double step = duration > 0 ? Clock::frameStep / duration : 1e4;
    time = float(MoveTowards(time.Value(), targetTime.Value(), step));
    if (time.Value() != targetTime.Value()) return;
    // Sleeps before it reports, so that a listener may set a new target: Begin's waking would
    // otherwise be undone here.
    SetEnabled(false);
    onAnimationComplete();
}

void AnimationModule::ApplyAnimation() {
    for (const AnimationData& piece : animationDatas) {
        if (!piece.transform) continue;
        Transform& moved = piece.transform->transform;
        const float share = piece.curve.At(time);
        switch (piece.animationMode) {
            case None: break;
            case AxisRotation: {
                const Rotation rest = FromEuler(Double3(piece.baseRotation.value_or(Vector3(0))));
                // The axis is the piece's own, so the rest rotation carries it into the parent's
                // space first. Half of 180 degrees turns it by 90; a curve that goes beyond 1
                // overshoots, unlike the clamped position below.
                moved.SetLocalRotation(AngleAxis(share * piece.rotationAngle, rest * Double3(piece.rotationAxis)) *
                                       rest);
                break;
            }
            case LocalPosition: {
                const Vector3 rest = piece.baseLocalPosition.value_or(Vector3(0));
                moved.SetLocalPosition(
                    Double3(rest + (piece.animatedLocalPosition - rest) * std::clamp(share, 0.f, 1.f)));
                break;
            }
            case AnimatorState: piece.animation.Sample(*piece.transform, share * piece.animation.length()); break;
        }
    }
}

SavedValues AnimationModule::Saved() { return {SavedNumber("time", time), SavedNumber("targetTime", targetTime)}; }
