/*
 * Turns presses from pointers into events, sound and looks. OnDown and OnUp count the fingers on
 * the button, and isPressed and the glow follow that count. Click chooses between the usable and
 * the disabled event. SetEnabled ends running presses itself, so listeners get their onUp even
 * though the finger is still down. Looks are changed through children found by name, and a button
 * without such a child simply skips that part.
 */
#include "game/ui/widgets/UIButton.h"

#include "engine/canvas/ImageElement.h"
#include "engine/canvas/RectTransform.h"
#include "engine/canvas/TextElement.h"
#include "game/audio/SoundPlayer.h"
#include "game/core/Platform.h"
#include "game/ui/Look.h"

DEFINE_FIELDS(UIButton, clickEvent, holdEvent, noClickSound, canBeSelected, layoutPriority, border, advancedBorder, top,
              bottom, left, right, isUsable)
COMPONENT(UIButton)

RectTransform& UIButton::rect() const { return *object().Get<RectTransform>(); }

void UIButton::OnStart() {
    // The events stored with the scene run as ordinary listeners, so a ClearEvents after this
    // point removes them too.
    onClick.Add([this](ClickData data) { clickEvent.Run(data); });
    onHold.Add([this](HoldData data) { holdEvent.Run(data); });
    if (!isUsable) Fade();
    if (SceneObject* edge = object().FindChild("Edge")) edge->SetActive(Platform::IsPC());
}

void UIButton::OnDisabled() {
    IScreenInputElement::OnDisabled();
    SetGlow(false);
}

void UIButton::ClearEvents() {
    onDown.Clear(), onDownDisabled.Clear(), onHold.Clear(), onUp.Clear();
    onClick.Clear(), onClickDisabled.Clear(), onLongClick.Clear(), onScroll.Clear(), onZoom.Clear();
}

// Pointers

bool UIButton::IsInside(Vector2 position) const {
    const auto* own = object().Get<RectTransform>();
    if (!own) return false;
    const Double3 point = transform().PointToLocal({position.x, position.y, 0});
    Rect area = own->rect();
    area.width += advancedBorder ? left + right : 2 * border;
    area.height += advancedBorder ? top + bottom : 2 * border;
    return area.Contains({float(point.x), float(point.y)});
}

void UIButton::OnDown(const DownData& data) {
    if (!isUsable) return onDownDisabled(data);
    SetGlow(true);
    lastTouchPosition = data.position;
    ++presses;
    onDown(data);
    // Worked out from the count instead of set to true, because a listener of onDown may have
    // disabled the button and thereby ended its presses.
    isPressed = presses > 0;
}

void UIButton::OnHold(const HoldData& data) {
    lastTouchPosition = data.position;
    onHold(data);
}

void UIButton::OnUp(const ClickData& data) {
    // The count is already 0 if the button was disabled during the press; EndPresses has then sent
    // onUp, and this check prevents a second one.
    if (presses > 0) {
        --presses;
        onUp(data);
        isPressed = presses > 0;
    }
    if (data.isClick) Click(data);
    // With two fingers down, lifting one leaves the count at 1 and the glow on.
    SetGlow(presses > 0);
}

void UIButton::Click(const ClickData& data) {
    // The sound also plays for a disabled button, unless noClickSound is set.
    if (!noClickSound) SoundPlayer::PlayUIClip({"click"});
    (isUsable ? onClick : onClickDisabled)(data);
}

void UIButton::EndPresses() {
    // Sends one onUp for each finger still counted, at the last known position. No click follows,
    // as Click is not called.
    for (; presses > 0; --presses) onUp({lastTouchPosition, false, false, false});
    isPressed = false;
}

// Acts as a click without a press, so neither onDown nor onUp is sent.
void UIButton::OnSubmit() { Click({{0, 0}, true}); }

// State

void UIButton::SetEnabled(bool on) {
    // Set before the presses end, so that listeners of onUp already find the button disabled.
    isUsable = on;
    Fade();
    if (on) return;
    if (isPressed) SetGlow(false);
    EndPresses();
}

void UIButton::Fade() {
    const float opacity = isUsable ? 1 : Look::faded;
    // Replaces the opacity instead of scaling it, so a text's own transparency is lost. Texts
    // added later keep theirs until the next call.
    object().ForEachBelow<TextElement>([&](TextElement& text) { text.colour.a = opacity; }, true);
    const SceneObject* icon = object().FindChild("Icon");
    if (!icon) icon = object().FindChild("Button Icon");
    if (icon) icon->ForEachBelow<ImageElement>([&](ImageElement& image) { image.colour.a = opacity; }, true);
}

void UIButton::SetGlow(bool on) {
    if (SceneObject* glow = object().FindChild("Glow")) glow->SetActive(on);
}

void UIButton::SetLamp(bool on) {
    if (SceneObject* lamp = object().FindChild("Lamp"))
        lamp->Get<ImageElement>()->colour = on ? Look::amber : Look::dark;
}

void UIButton::SetOutline(bool on) {
    if (SceneObject* outline = object().FindChild("Outline")) outline->SetActive(on);
}
