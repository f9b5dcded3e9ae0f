// The thumb stick on the screen. Its knob follows the finger within a ring; let go, it glides back.
#pragma once

#include "game/tools/core/Obs.h"
#include "game/tools/ui/screens/IScreenInputElement.h"

class ImageElement;
class RectTransform;

class Joystick : public IScreenInputElement {
public:
    static const FieldList& Fields();
    Vector2_Local axis;  // -1 to 1 each
    Bool_Local holding{false};
    void SetEnabled(bool on);
    Event<> onInputDisabled;  // someone touches it in vain

    // Set up. Canvas units
    float radius = 0;       // around the knob: where it can be grabbed
    float outerRadius = 0;  // of a full pull
    bool horizontal = true, vertical = true;
    bool splitAxis = false;   // only the stronger direction counts
    bool noDeadZone = false;  // else the first third does nothing
    Ref<RectTransform> joystickRod;
    Ref<ImageElement> joystickImage;

    bool IsInside(Vector2 position) const override;
    void OnDown(const DownData& data) override;
    void OnHold(const HoldData& data) override;
    void OnUp(const ClickData& data) override;
    void OnFrame() override;

private:
    float Response(float pull) const;
    void PlaceRod(Vector2 place);

    bool isUsable = true;
    Vector2 touchStart{0}, rodVelocity{0};
};
