/*
 * Turns widgets on the screen into sources that an axis or key input asks for its value. Each
 * source holds a Ref and tests it on every read, giving 0 or not pressed when the widget is gone.
 * Binding also attaches the message shown when a disabled widget is touched.
 */
#include "game/screens/flight/controls/ScreenButtons.h"

#include "game/ships/rockets/NoControlMsg.h"
#include "game/tools/ui/input/InputAxis.h"
#include "game/tools/ui/input/Joystick.h"
#include "game/tools/ui/widgets/UIButton.h"

namespace {
bool IsPressed(const Ref<UIButton>& button) { return button && button->isPressed; }
}

void Axis::SetEnabled(bool on) const { ScreenButtons::SetEnabled(on, {negative.get(), positive.get()}); }

void ScreenButtons::BindJoystick(Joystick& forX, Joystick& forY, InputAxis& x, InputAxis& y) {
    forX.onInputDisabled.Add(&NoControlMsg::Show);
    // A stick that serves both directions is registered once, or its message would be shown twice.
    if (&forX != &forY) forY.onInputDisabled.Add(&NoControlMsg::Show);
    x.AddSource([stick = Ref(forX)] { return stick ? stick->axis.Value().x : 0; });
    y.AddSource([stick = Ref(forY)] { return stick ? stick->axis.Value().y : 0; });
}

void ScreenButtons::BindAxes(const std::vector<std::pair<Axis, InputAxis*>>& axes) {
    for (const auto& [buttons, axis] : axes) {
        NoControlMsg::AddTo({buttons.negative.get(), buttons.positive.get()});
        axis->AddSource([button = buttons.negative] { return IsPressed(button) ? -1.0f : 0.0f; });
        axis->AddSource([button = buttons.positive] { return IsPressed(button) ? 1.0f : 0.0f; });
    }
}

void ScreenButtons::BindToKeys(const std::vector<std::pair<UIButton*, KeyInput*>>& buttons) {
    for (const auto& [button, key] : buttons) {
        NoControlMsg::AddTo({button});
        key->AddSource([button = Ref(button), before = false]() mutable {
            // Keeps the last state to find the edges: pressing gives {true, false, true}, holding
            // {false, false, true}, letting go {false, true, false}. Every read moves it on, so a
            // second read in the same frame would miss the press.
            const bool now = IsPressed(button), last = std::exchange(before, now);
            return KeyInput::State{now && !last, !now && last, now};
        });
    }
}

void ScreenButtons::SetEnabled(bool on, std::initializer_list<UIButton*> buttons) {
    for (UIButton* button : buttons) button->SetEnabled(on);
}
