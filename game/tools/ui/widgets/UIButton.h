// The one button of the game. Menus, lists, switches, sliders and the keys of the cockpit are built on it.
// It shows its state through children with these names: "Glow" while pressed, hovered or selected, with a "Ring" for
// the last, "Icon" (or "Button Icon") and all texts faded while disabled, "Edge" on desktops, "Lamp" and "Outline" as
// its owner says.
#pragma once

#include "engine/graphics/Colour.h"
#include "engine/scene/Template.h"
#include "game/tools/core/Obs.h"
#include "game/tools/ui/screens/Focus.h"
#include "game/tools/ui/screens/IScreenInputElement.h"
#include "game/tools/ui/widgets/UIEvent.h"

class RectTransform;

class UIButton : public IScreenInputElement, public Selectable {
public:
    static const FieldList& Fields();
    RectTransform& rect() const;

    // Every onDown is followed by one onUp, whatever becomes of the button meanwhile.
    UIEvent<DownData> onDown, onDownDisabled;
    UIEvent<HoldData> onHold;  // every frame of a press, enabled or not
    UIEvent<ClickData> onUp;
    UIEvent<ClickData> onClick, onClickDisabled;
    UIEvent<LongClickData> onLongClick;
    UIEvent<float> onScroll;  // mouse wheel, backwards is positive; without listeners it goes to a button behind
    UIEvent<ZoomData> onZoom;
    void ClearEvents();
    StoredActions clickEvent, holdEvent;  // of templates

    // State
    void SetEnabled(bool on);
    bool ButtonEnabled() const { return isUsable; }
    Bool_Local isPressed{false};
    void SetLamp(bool on);
    void SetOutline(bool on);  // the chosen one of several

    static void ShowGlow(SceneObject& element, float opacity, bool isSelected);  // also for what is no button

    // Set up
    Colour fill{0, 0, 0, 0};  // of its surface, under words in ink, while it can be used; invisible: always the same
    bool noClickSound = false;
    bool canBeSelected = true;  // by keyboard and gamepad
    bool isBare = false;        // a panel's: it only keeps presses from what lies behind
    int layoutPriority = 0;     // higher is hit first
    float border = 0;           // makes it easier to hit: twice this to the right and upwards
    bool advancedBorder = false;
    float top = 0, bottom = 0, left = 0, right = 0;  // in place of `border`, if advanced

    bool IsInside(Vector2 position) const override;
    int Priority() const override { return layoutPriority; }
    void OnDown(const DownData& data) override;
    void OnHold(const HoldData& data) override;
    void OnUp(const ClickData& data) override;
    void OnLongClick(const LongClickData& data) override { onLongClick(data); }
    void OnZoom(const ZoomData& data) override { onZoom(data); }
    void OnHoverEnter() override;
    void OnHoverExit() override { SetState(isHovered, false); }

    bool IsSelectable() const override { return canBeSelected && isUsable; }
    void OnSelect() override { SetState(isSelected, true); }
    void OnDeselect() override { SetState(isSelected, false); }
    void OnSubmit() override;

    void OnStart() override;
    void OnDisabled() override;
    void OnDestroyed() override { EndPresses(); }

private:
    void EndPresses();
    void Click(const ClickData& data);
    void Fade();
    void SetState(bool& state, bool on);
    void ShowState();
    void ShowLamp();

    bool isUsable = true, isHovered = false, isSelected = false, isLit = false;
    int presses = 0;  // told by onDown, not yet by onUp
    Vector2 lastTouchPosition{0};
};
