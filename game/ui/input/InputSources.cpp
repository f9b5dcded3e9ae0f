/*
 * Feeds joysticks, screen buttons and keys into InputAxis and KeyInput by adding small functions
 * as sources. Binding happens once; afterwards a source looks up the current state whenever it is
 * called. Sources from widgets hold a Ref and report nothing pressed or zero when it is empty.
 * Sources from keys hold plain pointers to the bindings, which must outlive the axis or key they
 * feed.
 */
#include "game/ui/input/InputSources.h"

#include <algorithm>

#include "game/settings/Settings.h"
#include "game/ui/MsgDrawer.h"
#include "game/ui/input/InputAxis.h"
#include "game/ui/input/Joystick.h"
#include "game/ui/input/KeyBinding.h"
#include "game/ui/widgets/UIButton.h"

namespace {
bool IsPressed(const Ref<UIButton>& button) { return button && button->isPressed; }

// A gamepad's triggers steer nothing while they zoom the camera.
bool IsZooming(const KeyBinding& key) {
    // Applies while the enabling button is held. A binding counts as a zoom trigger if key, axis
    // name and direction all match; Ctrl is not compared.
    const KeybindingSettings& pad = Settings::controllerBindings();
    return pad.enableTriggerZoom.IsHeld() && std::ranges::any_of(pad.cameraZoom, [&](const KeyBinding& zoom) {
               return zoom.key == key.key && zoom.axisName == key.axisName && zoom.axisPositive == key.axisPositive;
           });
}

bool IsSteering(const KeyBinding& key) { return key.IsHeld() && !IsZooming(key); }
}

// Both buttons must exist, since SetButtonsEnabled uses the pointers unchecked.
void Axis::SetEnabled(bool on) const { InputSources::SetButtonsEnabled(on, {negative.get(), positive.get()}); }

void InputSources::BindJoystick(Joystick& forX, Joystick& forY, InputAxis& x, InputAxis& y) {
    forX.onInputDisabled.Add(&MsgDrawer::ShowNoControlMsg);
    // One joystick may steer both axes. Adding the handler twice would then show the message twice
    // for one touch.
    if (&forX != &forY) forY.onInputDisabled.Add(&MsgDrawer::ShowNoControlMsg);
    x.AddSource([stick = Ref(forX)] { return stick ? stick->axis.Value().x : 0; });
    y.AddSource([stick = Ref(forY)] { return stick ? stick->axis.Value().y : 0; });
}

void InputSources::BindButtonAxes(const std::vector<std::pair<Axis, InputAxis*>>& axes) {
    for (const auto& [buttons, axis] : axes) {
        MsgDrawer::AddNoControlMsg({buttons.negative.get(), buttons.positive.get()});
        // Each button is a source of its own, giving -1 or 0 and 1 or 0, so they can be read
        // independently.
        axis->AddSource([button = buttons.negative] { return IsPressed(button) ? -1.0f : 0.0f; });
        axis->AddSource([button = buttons.positive] { return IsPressed(button) ? 1.0f : 0.0f; });
    }
}

void InputSources::BindButtonsToKeys(const std::vector<std::pair<UIButton*, KeyInput*>>& buttons) {
    for (const auto& [button, key] : buttons) {
        MsgDrawer::AddNoControlMsg({button});
        // The source remembers the last reading to find the changes. Readings of up, down, down,
        // up give pressed on the second, held on the second and third, and released on the fourth.
        // Each call moves the memory on, so a second call in the same frame would miss the press.
        key->AddSource([button = Ref(button), before = false]() mutable {
            const bool now = IsPressed(button), last = std::exchange(before, now);
            return KeyInput::State{now && !last, !now && last, now};
        });
    }
}

void InputSources::BindKeysToAxes(const std::vector<std::pair<const std::array<KeyBinding, 2>*, InputAxis*>>& axes) {
    for (const auto& [keys, axis] : axes) {
        // Steering keys pass through IsSteering, so a trigger busy with zooming gives 0 here.
        axis->AddSource([keys = keys] { return IsSteering((*keys)[0]) ? -1.0f : 0.0f; });
        axis->AddSource([keys = keys] { return IsSteering((*keys)[1]) ? 1.0f : 0.0f; });
    }
}

void InputSources::BindKeysToButtons(const std::vector<std::pair<const KeyBinding*, KeyInput*>>& keys) {
    for (const auto& [binding, key] : keys)
        key->AddSource([binding = binding] {
            // No memory is needed here, unlike for screen buttons: the binding reports down, up
            // and held itself.
            return KeyInput::State{binding->IsDown(), binding->IsUp(), binding->IsHeld()};
        });
}

void InputSources::SetButtonsEnabled(bool on, std::initializer_list<UIButton*> buttons) {
    for (UIButton* button : buttons) button->SetEnabled(on);
}
