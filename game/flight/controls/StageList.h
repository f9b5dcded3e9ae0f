// The list in which the player sorts the stages of the rocket that is flown: over the stage button on desktops,
// elsewhere in its place, behind a key.
#pragma once

#include "game/flight/FlightPanel.h"

class RectTransform;
class RocketStaging;
class StageEditor;
class UIButton;

class StageList : public FlightPanel {
public:
    static StageList& AddTo(RectTransform& hud, SceneObject& stageButton, UIButton* openKey);

    void SetShown(bool /*on*/) override { RunUpdate(); }
    void SetTarget(Player* player) override;
    void SetEnabled(bool hasControl) override;
    void RunUpdate() override;
    void ClearSelection();

private:
    void Toggle();

    Ref<RectTransform> hud;
    Ref<SceneObject> stageButton;
    Ref<UIButton> openKey;  // none on desktops, where the list is always open
    Ref<StageEditor> editor;
    Ref<RocketStaging> staging;
};
