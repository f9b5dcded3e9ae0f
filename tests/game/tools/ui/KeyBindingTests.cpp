/*
 * Checks when a key binding counts as pressed and how a row of the settings takes a new one.
 * Bindings are asked directly after scripted keys; the lists given to KeyBinding::Use decide
 * whether a key gives way while Control is held. For the rows, a button opens a screen that waits
 * for the next input, and the binding is compared once that screen has closed.
 */
#include "game/tools/ui/input/KeyBinding.h"

#include "game/tools/core/scene/SceneState.h"
#include "game/tools/ui/input/KeybindingElement.h"
#include "game/tools/ui/screens/Focus.h"
#include "tests/game/tools/ui/UiTest.h"

namespace {
class KeyBindingTest : public UiTest {
protected:
    // The lists are static, so they are emptied for the tests that follow.
    ~KeyBindingTest() override { KeyBinding::Use({}, {}); }
};

TEST_F(KeyBindingTest, GivesWayToControlOnlyInScenesWhereTheKeyIsBoundWithIt) {
    const KeyBinding turn = KeyBinding::FromKey(Key::A), copy = KeyBinding::WithCtrl(Key::C),
                     crew = KeyBinding::FromKey(Key::C), throttleDown = KeyBinding::FromKey(Key::LeftControl);
    // The first list belongs to the build scene and the second to the others. Control with A is
    // bound in the first alone, Control with C in the second alone.
    KeyBinding::Use({KeyBinding::WithCtrl(Key::A)}, {turn, copy, crew, throttleDown});
    script.SetKey(Key::LeftControl, true);
    script.SetKey(Key::A, true);
    script.SetKey(Key::C, true);
    RunFrames(1);
    // No build manager is set, so the second list counts. It has no Control with A, and A keeps
    // working while Control is held; C gives way to copy.
    EXPECT_TRUE(turn.IsHeld());
    EXPECT_TRUE(throttleDown.IsHeld());
    EXPECT_TRUE(copy.IsDown());
    EXPECT_FALSE(crew.IsDown());
    // Now the first list counts and the two keys change roles. No frame runs in between, so the
    // scene is looked up at the moment of asking.
    SceneState::buildManager = *base;
    EXPECT_FALSE(turn.IsHeld());
    EXPECT_TRUE(crew.IsDown());
    SceneState::buildManager = nullptr;
    script.SetKey(Key::LeftControl, false);
    RunFrames(1);
    EXPECT_TRUE(crew.IsHeld());
    EXPECT_FALSE(copy.IsHeld());
    // While a text is being edited, its letters must not steer the game as well.
    Input::SetTextEdited(true);
    EXPECT_FALSE(crew.IsHeld());
    Input::SetTextEdited(false);
}

TEST_F(KeyBindingTest, TheNextKeyBecomesTheBinding) {
    const struct {
        const char* name;
        std::function<void(ScriptedInput&)> press;
        KeyBinding expected;
    } cases[] = {
        {"key", [](auto& script) { script.SetKey(Key::Z, true); }, KeyBinding::FromKey(Key::Z)},
        {"with Control",
         [](auto& script) {
             script.SetKey(Key::LeftControl, true);
             script.SetKey(Key::Z, true);
         },
         KeyBinding::WithCtrl(Key::Z)},
        {"key that presses buttons", [](auto& script) { script.SetKey(Key::Return, true); },
         KeyBinding::FromKey(Key::Return)},
        {"button that presses buttons", [](auto& script) { script.SetKey(Key::Gamepad0, true); },
         KeyBinding::FromKey(Key::Gamepad0)},
        {"button that closes menus", [](auto& script) { script.SetKey(Key::Gamepad0 + 1, true); },
         KeyBinding::FromKey(Key::Gamepad0 + 1)},
        {"stick", [](auto& script) { script.SetAxis("Vertical", -1); }, KeyBinding(false, "Vertical", "Stick-L-Down")},
        {"Escape keeps the old one", [](auto& script) { script.SetKey(Key::Escape, true); },
         KeyBinding::FromKey(Key::A)},
        {"a click keeps it", [](auto& script) { script.SetKey(Key::MouseLeft, true); }, KeyBinding::FromKey(Key::A)},
        {"a tap keeps it", [](auto& script) { script.Touch(0, Vector2(100, 50)), script.Lift(0); },
         KeyBinding::FromKey(Key::A)}};
    for (const auto& [name, press, expected] : cases) {
        SCOPED_TRACE(name);
        // Starts from A each time, so the cases that keep the old binding have something to show.
        KeyBinding binding = KeyBinding::FromKey(Key::A);
        UIButton& button = AddButton({0, 0});
        KeybindingElement& row = button.object().Add<KeybindingElement>([&](KeybindingElement& made) {
            made.button = button;
            made.text = *button.object().GetBelow<TextElement>(true);
        });
        // The lambda names a reference as its result; without that it would return a copy instead
        // of binding itself.
        row.Initialize(
            *base->holder, [&]() -> auto& { return binding; });
        Focus::Select(&button);  // as by keyboard or gamepad: no pointer comes near
        Press(Key::Return);
        // The base screen and, on top of it, the one that waits for a key.
        EXPECT_EQ(manager->StackCount(), 2);
        press(script);
        RunFrames(1);
        script.ReleaseAll();
        script.SetAxis("Vertical", 0);
        RunFrames(2);
        // Return and the gamepad button also press whatever has the focus. If the captured press
        // reached the button again, a second waiting screen would be open here.
        EXPECT_EQ(manager->StackCount(), 1);
        EXPECT_TRUE(base->IsOpen());
        EXPECT_EQ(Focus::Selected(), &button);
        EXPECT_EQ(binding.key, expected.key);
        EXPECT_EQ(binding.ctrl, expected.ctrl);
        // For the stick, the sign of the movement is part of the binding: -1 on "Vertical" gives a
        // negative direction, shown as "Stick-L-Down".
        EXPECT_EQ(binding.axisName, expected.axisName);
        EXPECT_EQ(binding.axisPositive, expected.axisPositive);
        EXPECT_EQ(binding.axisDisplayName, expected.axisDisplayName);
        button.object().Destroy();
    }
}
}
