// Steers an astronaut outside: a stick and a few keys while he walks, keys for every direction while he flies with his
// jetpack. Keyboard and gamepad add to them. On desktops only what has no key of its own is on the screen.
#pragma once

#include "game/screens/flight/FlightPanel.h"
#include "game/screens/flight/controls/ScreenButtons.h"
#include "game/tools/ui/input/InputAxis.h"

class Astronaut_EVA;
class Joystick;
class RectTransform;
struct KeybindingSettings;

class AstronautControlsUI : public FlightPanel {
public:
    static AstronautControlsUI& AddTo(RectTransform& hud);

    bool IsFor(const Player* player) const override;
    void SetTarget(Player* player) override;
    void SetEnabled(bool hasControl) override;
    void ProcessInputs() override;
    void RunUpdate() override;

private:
    void BuildTouchInputs(RectTransform& area);
    void BuildKeys(RectTransform& area);
    void BindKeys(const KeybindingSettings& bindings);
    void ShowJetpackMode();

    // On phones
    Ref<SceneObject> groundInterface, thrustersInterface;
    Ref<Joystick> joystick;
    Ref<UIButton> jumpButton, syncVelocity;
    Axis horizontal, forward, vertical;
    // Everywhere
    Ref<UIButton> rcsToggleButton, plantFlagButton;

    InputAxis stickX, stickY, sideways, upAndDown, ahead;
    KeyInput jump, matchVelocity, jetpackToggle;
    Ref<Astronaut_EVA> target;
};
