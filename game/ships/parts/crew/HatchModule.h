// A door between a part and the outside. It stands in the doorway; whoever leaves comes out at the exit point.
#pragma once

#include "engine/scene/SceneObject.h"
#include "game/ships/parts/mechanisms/AnimationModule.h"
#include "game/tools/audio/OneShotAudio.h"

class HatchModule final : public Component, public I_PartMenuDrawer, public I_HasPart {
public:
    Ref<SceneObject> exitPoint;
    Ref<AnimationModule> openCloseAnimator;  // none: there is no door to move
    Ref<OneShotAudio> hatchOpenAudio, hatchCloseAudio;

    enum class Pace { Slowly, AtOnce };
    void SetOpen(bool open, Pace pace = Pace::Slowly);
    bool IsOpen() const { return openCloseAnimator && openCloseAnimator->time > 0.9f; }

    int MenuPriority() const override { return -20; }
    void Draw(PartMenu& menu) override;

    FIELDS(HatchModule, exitPoint, openCloseAnimator, hatchOpenAudio, hatchCloseAudio)
};
