/*
 * Switches a value with each permitted click; the look follows on its own in OnLateFrame.
 */
#include "game/tools/ui/widgets/ToggleButton.h"

#include <algorithm>

#include "engine/frame/Clock.h"
#include "engine/scene/SceneObject.h"
#include "game/tools/audio/SoundPlayer.h"
#include "game/tools/ui/widgets/UIButton.h"

DEFINE_FIELDS(ToggleButton, button, toggleAnimation, isOn)
COMPONENT(ToggleButton)

void ToggleButton::OnCreated() {
    if (!button) button = object().Get<UIButton>();
    button->onClick.Add(this, &ToggleButton::Toggle);
    // Toggle plays its own sound, also when canToggle refuses.
    button->noClickSound = true;
    SetValue(isOn);
}

void ToggleButton::Toggle() {
    if (!canToggle || canToggle()) SetValue(!isOn, {.raiseEvent = true, .animate = true});
    SoundPlayer::PlayUIClip({"toggle"});
}

void ToggleButton::SetValue(bool on, Turning how) {
    isOn = on;
    if (how.raiseEvent) onValueChanged(on);
    // Animated, it begins at the opposite end: turning on starts at 0 and plays to the clip's
    // length. Otherwise it is at its goal at once.
    shownAt = on != how.animate ? toggleAnimation.length() : 0;
}

void ToggleButton::OnLateFrame() {
    constexpr double speed = 1.5;
    const double step = speed * Clock::unscaledFrameStep, target = isOn ? toggleAnimation.length() : 0;
    shownAt += std::clamp(target - shownAt, -step, step);
    toggleAnimation.Sample(object(), shownAt);
}
