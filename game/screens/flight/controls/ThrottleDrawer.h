// Power: the throttle with its keys, the ignition and the RCS switch of the rocket that is flown.
// The settings live in the rocket; this panel shows and changes them.
#pragma once

#include "engine/scene/ComponentType.h"
#include "game/screens/flight/FlightPanel.h"
#include "game/tools/ui/input/InputAxis.h"

class ControlModeSelector;
class ImageElement;
class RectTransform;
class Rocket;
class TextElement;
class UIButton;
struct KeybindingSettings;

class ThrottleDrawer : public FlightPanel {
public:
    static inline Ref<ThrottleDrawer> main;  // of the flight
    static ThrottleDrawer& AddTo(RectTransform& hud,
                                 ControlModeSelector& modes);  // which keep its RCS key, or percents

    bool IsFor(const Player* player) const override;  // on phones only where the throttle counts
    void SetTarget(Player* player) override;
    void SetEnabled(bool hasControl) override;
    void ProcessInputs() override;
    void ToggleThrottle();
    static void ToggleRCS();  // also when a mode that needs it is chosen

    void OnLateFrame() override { UpdateDisplay(); }
    void RunUpdate() override { UpdateDisplay(); }  // also while it is hidden: the RCS key isn't

private:
    void BuildBar(RectTransform& hud);
    void BuildDial(RectTransform& hud, RectTransform& percentPlace);
    void BindKeys(const KeybindingSettings& bindings);
    void Drag(Vector2 pixels);
    bool CheckControl() const;  // says so when there is none
    bool CheckRealtime(const std::string& refusal) const;
    void ChangeThrottle(float to);
    void UpdateDisplay();

    Ref<SceneObject> holder;
    Ref<UIButton> throttleToggleButton, rcsToggleButton, stageListButton;  // the last one on phones
    Ref<TextElement> throttlePercent;
    Ref<RectTransform> throttleBar, throttleHandle;  // phones
    Ref<UIButton> throttleBarButton;
    Ref<ImageElement> throttleDial;  // desktops
    Ref<RectTransform> throttleNotch;

    InputAxis throttleAxis;
    KeyInput zeroThrottleKey, fullThrottleKey, ignitionKey, rcsKey;
    Ref<Rocket> rocket;
    bool controlEnabled = false;
    double askedInVain = -1e9;  // when the last thrust was asked for with the ignition off, in unscaled time
};
