// Moves pieces of a part between two poses: doors, flaps, shields. `time` runs towards `targetTime` at an even pace,
// and every piece follows it along a curve of its own. It sleeps while nothing moves.
#pragma once

#include "engine/animation/Clip.h"
#include "engine/fields/CurveForm.h"
#include "engine/scene/Event.h"
#include "engine/scene/SceneObject.h"
#include "game/ships/parts/PartModules.h"
#include "game/tools/core/Obs.h"

class AnimationModule final : public Component, public IInitializePartModule, public I_PartVariables {
public:
    // AnimatorState: the piece and what is below it show a moment of `animation`, 0 its start and 1 its end.
    enum AnimationMode { None, AxisRotation, LocalPosition, AnimatorState };

    struct AnimationData {
        AnimationMode animationMode = AxisRotation;
        Curve curve = Curve::Linear(0, 0, 1, 1);  // from `time` to how far this piece is
        Ref<SceneObject> transform;
        Clip animation;
        Vector3 rotationAxis{0, 1, 0};  // its own, at rest
        float rotationAngle = 180;      // degrees
        Vector3 animatedLocalPosition{0, 1, 0};
        std::optional<Vector3> baseRotation, baseLocalPosition;  // none: as the shape has it
        FIELDS(AnimationData, animationMode, curve, transform, animation, rotationAxis, rotationAngle,
               animatedLocalPosition, baseRotation, baseLocalPosition)
    };

    Float_Local time, targetTime;  // 0 in one pose, 1 in the other. Writing `time` jumps there
    float animationDuration = 1;   // seconds from 0 to 1
    bool animationDurationIsDifferentInBuildMode = false;
    float animationDuration_BuildMode = 1;
    std::vector<AnimationData> animationDatas;
    Event<> onAnimationStart, onAnimationComplete;

    void ApplyAnimation();
    bool IsOpening() const { return targetTime > 0.5f; }  // or open

    void Initialize() override;
    int InitializePriority() const override { return 20; }  // others measure what it has put in place

    SavedValues Saved() override;

    void OnStart() override;
    void OnFrame() override;

    FIELDS(AnimationModule, time, targetTime, animationDuration, animationDurationIsDifferentInBuildMode,
           animationDuration_BuildMode, animationDatas)

private:
    void Begin();
};
