// A checkbox in the part menu that opens or closes something. Where it stands is the animation's business.
#pragma once

#include "engine/scene/SceneObject.h"
#include "game/ships/parts/PartModules.h"
#include "game/ships/parts/mechanisms/AnimationModule.h"
#include "game/tools/localisation/TranslationVariable.h"

class ToggleModule final : public Component, public I_PartMenuDrawer, public I_HasPart {
public:
    TranslationVariable toggleName;
    int partMenuPriority = -20;
    Ref<AnimationModule> animateModule;

    bool IsOn() const { return animateModule && animateModule->targetTime > 0.5f; }
    void SetOn(bool on);

    int MenuPriority() const override { return partMenuPriority; }
    void Draw(PartMenu& menu) override;

    FIELDS(ToggleModule, toggleName, partMenuPriority, animateModule)
};
