/*
 * Keeps a value from 0 to 1 and draws it as fill, handle and text. A drag runs through
 * StartSliding, Slide and EndSliding, a gamepad step through the first and last of them. Their
 * values go through SetFillAmount, which limits, rounds and draws before it tells listeners.
 * canSlide can refuse each stage and gets true only at the start.
 */
#include "game/tools/ui/widgets/UISlider.h"

#include <algorithm>
#include <cmath>
#include <cstdio>

#include "engine/canvas/ImageElement.h"
#include "engine/canvas/RectTransform.h"
#include "engine/canvas/TextElement.h"
#include "game/tools/audio/SoundPlayer.h"
#include "game/tools/core/numbers/MathUtility.h"
#include "game/tools/ui/widgets/ScrollAwarePress.h"
#include "game/tools/ui/widgets/ScrollElement.h"
#include "game/tools/ui/widgets/UIButton.h"

DEFINE_FIELDS(UISlider, addAfterPercent, displayedRange_Start, displayedRange_End, valueRound, round, sliderType,
              button, percent, slider, handle, value)
COMPONENT(UISlider)

void UISlider::OnCreated() {
    if (!button) button = object().Get<UIButton>();
    button->noClickSound = true;
    button->canBeSelected = false;  // the slider itself is
    if (auto* list = object().GetAbove<ScrollElement>(true)) {
        const auto click = [this](const ClickData& up) { StartSliding(), EndSliding(up); };
        ScrollAwarePress::Register(*button, *list,
                                   {.onDown = [this](const DownData&) { StartSliding(); },
                                    .onHold = [this](const HoldData& hold) { Slide(hold); },
                                    .onUp = [this](const ClickData& up) { EndSliding(up); },
                                    .onClick = click,
                                    .slidesSideways = true});
    } else {
        button->onDown.Add(this, &UISlider::StartSliding);
        button->onHold.Add(this, &UISlider::Slide);
        button->onUp.Add(this, &UISlider::EndSliding);
    }
    Set(value);
}

void UISlider::SetFillAmount(float fillAmount, bool notify) {
    value = std::clamp(fillAmount, 0.0f, 1.0f);
    // valueRound is in displayed units: 10 in a range from 0 to 200 makes steps of 0.05.
    if (round) value = MathUtility::RoundToStep(value, valueRound / (displayedRange_End - displayedRange_Start));
    Draw();
    if (!notify) return;
    if (onSlide) onSlide(value);
    if (std::abs(lastSound - value) <= 0.05f) return;
    lastSound = value;
    SoundPlayer::PlayUIClip({"slider"}, true);
}

void UISlider::Draw() const {
    const bool across = sliderType == SliderType::Horizontal;
    if (slider) slider->fillAmount = value;
    if (handle) handle->SetAnchors({across ? value : 0, across ? 0 : value}, {across ? value : 1, across ? 1 : value});
    if (percent) percent->text = ValueText();
}

std::string UISlider::ValueText() const {
    if (getValueString)
        if (std::string text = getValueString(value); !text.empty()) return text;
    // The text shows hundredths: a displayed 0.25 with a valueRound of 0.01 becomes 25.
    const float shown = displayedRange_Start + (displayedRange_End - displayedRange_Start) * value;
    const float rounded = MathUtility::RoundToStep(shown * 100, valueRound * 100);
    char digits[32];
    std::snprintf(digits, sizeof(digits), "%g", double(rounded));
    return digits + addAfterPercent;
}

void UISlider::StartSliding() {
    if (canSlide && !canSlide(true)) return;
    if (onSlideStart) onSlideStart();
    running = value;
    SetFillAmount(value, true);
}

void UISlider::Slide(const HoldData& hold) {
    // UIButton passes holds on even while disabled, so isPressed is what stops the slide then.
    if (!button->isPressed || (canSlide && !canSlide(false))) return;
    const auto& rect = button->rect();
    const Double3 way = rect.transform().VectorToLocal({hold.drag.delta.x, hold.drag.delta.y, 0});
    // running keeps the raw sum: with steps of 0.1, moves of 0.02 added to the rounded value would
    // be lost each time. It also runs past the ends, so a pointer must come back as far before the
    // handle follows.
    running += sliderType == SliderType::Horizontal ? float(way.x) / rect.width() : float(way.y) / rect.height();
    SetFillAmount(running, true);
}

void UISlider::EndSliding(const ClickData& release) {
    if (canSlide && !canSlide(false)) return;
    const Rect bar = button->rect().WorldRect();
    const Vector2 place = (release.position - Vector2(bar.x, bar.y)) / bar.size();
    // A click jumps to its place: at 150 on a bar from 100 to 300 that is 0.25. After a drag the
    // value stays.
    if (release.isClick) SetFillAmount(sliderType == SliderType::Horizontal ? place.x : place.y, true);
    if (onSlideEnd) onSlideEnd();
}

// By gamepad it moves in steps.
bool UISlider::OnMove(Vector2 direction) {
    const float along = sliderType == SliderType::Horizontal ? direction.x : direction.y;
    if (along == 0 || !button->ButtonEnabled()) return false;
    // At least one rounding step, or rounding could take the move back: a valueRound of 1 in a
    // range from 0 to 10 gives 0.1.
    const float step = std::max(0.05f, valueRound / std::abs(displayedRange_End - displayedRange_Start));
    StartSliding();
    if (!canSlide || canSlide(false)) SetFillAmount(value + along * step, true);
    EndSliding({});
    return true;
}

// The slider has the focus, but the glow that shows it belongs to the button.
void UISlider::OnSelect() { button->OnSelect(); }
void UISlider::OnDeselect() { button->OnDeselect(); }
