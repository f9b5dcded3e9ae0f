/*
 * Turns presses, hovering and selection into events for listeners and into the look of child
 * objects. OnDown counts a press and OnUp gives it back; SetEnabled(false) and OnDestroyed end
 * what is still counted, so that listeners that began something can finish it. ShowState redraws
 * the glow after a change of state, while Fade recolours texts, icon, surface and lamp.
 */
#include "game/tools/ui/widgets/UIButton.h"

#include "engine/canvas/ImageElement.h"
#include "engine/canvas/RectTransform.h"
#include "engine/canvas/TextElement.h"
#include "game/tools/audio/SoundPlayer.h"
#include "game/tools/core/Platform.h"
#include "game/tools/ui/Look.h"

DEFINE_FIELDS(UIButton, clickEvent, holdEvent, noClickSound, canBeSelected, isBare, layoutPriority, border,
              advancedBorder, top, bottom, left, right, fill, isUsable)
COMPONENT(UIButton)

RectTransform& UIButton::rect() const { return *object().Get<RectTransform>(); }

void UIButton::OnStart() {
    onClick.Add([this](ClickData data) { clickEvent.Run(data); });
    onHold.Add([this](HoldData data) { holdEvent.Run(data); });
    // Only a disabled button is recoloured here; an enabled one keeps the colours it was made with
    // until SetEnabled is called.
    if (!isUsable) Fade();
    if (SceneObject* edge = object().FindChild("Edge")) edge->SetActive(Platform::IsPC());
}

void UIButton::OnDisabled() {
    IScreenInputElement::OnDisabled();
    isHovered = isSelected = false;
    ShowState();
}

// Drops the listeners added in OnStart too, so clickEvent and holdEvent no longer run after it.
void UIButton::ClearEvents() {
    onDown.Clear(), onDownDisabled.Clear(), onHold.Clear(), onUp.Clear();
    onClick.Clear(), onClickDisabled.Clear(), onLongClick.Clear(), onScroll.Clear(), onZoom.Clear();
}

// Pointers

bool UIButton::IsInside(Vector2 position) const {
    const auto* own = object().Get<RectTransform>();
    if (!own) return false;
    Rect area = own->rect();
    area.width += advancedBorder ? left + right : 2 * border;
    area.height += advancedBorder ? top + bottom : 2 * border;
    return area.Contains(own->ToLocal(position));
}

void UIButton::OnDown(const DownData& data) {
    if (!isUsable) return onDownDisabled(data);
    lastTouchPosition = data.position;
    ++presses;
    ShowState();
    onDown(data);
    // A listener of onDown may have disabled the button, which ends the press, so the count is
    // read again.
    isPressed = presses > 0;
}

void UIButton::OnHold(const HoldData& data) {
    lastTouchPosition = data.position;
    onHold(data);
}

void UIButton::OnUp(const ClickData& data) {
    // The count is 0 if the press began while the button was disabled or was ended early; onUp is
    // then not told, but a click still reaches Click.
    if (presses > 0) {
        --presses;
        onUp(data);
        isPressed = presses > 0;
    }
    ShowState();
    const bool canBeLifted = onLongClick.ListenerCount() > 0;  // else a slow press means what a quick one does
    if (data.isClick || (data.isStationaryRelease && !canBeLifted)) Click(data);
}

// Fingers leave, though nothing tells it.
void UIButton::OnHoverEnter() { SetState(isHovered, Platform::IsPC()); }

void UIButton::Click(const ClickData& data) {
    if (!noClickSound) SoundPlayer::PlayUIClip({"click"});
    (isUsable ? onClick : onClickDisabled)(data);
}

void UIButton::EndPresses() {
    // No pointer was lifted here, so listeners get the last known position and isRelease false.
    for (; presses > 0; --presses) onUp({.position = lastTouchPosition, .isRelease = false});
    isPressed = false;
}

void UIButton::OnSubmit() { Click({{0, 0}, true}); }

// State

void UIButton::SetEnabled(bool on) {
    isUsable = on;
    Fade();
    if (!on) EndPresses();
    ShowState();
}

void UIButton::Fade() {
    const float opacity = isUsable ? 1 : Look::faded;
    const auto fade = [&](Graphic& words) {
        // Without a visible fill, texts and icon keep their own colour and only the opacity
        // changes.
        if (fill.a > 0) words.colour = isUsable ? Look::ink : Look::paper;
        words.colour.a = opacity;
    };
    object().ForEachBelow<TextElement>(fade, true);
    const SceneObject* icon = object().FindChild("Icon");
    if (!icon) icon = object().FindChild("Button Icon");
    if (icon) icon->ForEachBelow<ImageElement>(fade, true);
    if (fill.a > 0) object().Get<ImageElement>()->colour = isUsable ? fill : Look::lift;
    ShowLamp();
}

void UIButton::SetState(bool& state, bool on) {
    state = on;
    ShowState();
}

void UIButton::ShowState() {
    const float opacity = presses > 0 ? Look::pressed : isHovered || isSelected ? Look::hovered : 0;
    ShowGlow(object(), isUsable ? opacity : 0, isSelected);
}

void UIButton::ShowGlow(SceneObject& element, float opacity, bool isSelected) {
    SceneObject* glow = element.FindChild("Glow");
    if (!glow) return;
    glow->Get<ImageElement>()->colour.a = opacity;
    // Ring is a child of the glow, so the glow must stay active while selected, even at opacity 0.
    glow->SetActive(opacity > 0 || isSelected);
    glow->FindChild("Ring")->SetActive(isSelected);
}

void UIButton::SetLamp(bool on) {
    // Kept, as Fade draws the lamp again when the button is enabled or disabled.
    isLit = on;
    ShowLamp();
}

void UIButton::ShowLamp() {
    if (SceneObject* lamp = object().FindChild("Lamp"))
        lamp->Get<ImageElement>()->colour = isLit ? Look::amber : isUsable ? Look::dark : Look::darkForNow;
}

void UIButton::SetOutline(bool on) {
    if (SceneObject* outline = object().FindChild("Outline")) outline->SetActive(on);
}
