/*
 * Opens dialogs and menus over the base screen and checks what is visible, which screen is current
 * and where presses and focus go. The screens form a stack in the manager: opening one covers the
 * one below, and closing or destroying it uncovers that again. Input comes from scripted touches,
 * keys and gamepad buttons, and most checks follow after a few frames.
 */
#include <gmock/gmock.h>

#include "game/tools/ui/dialogs/ConfirmMenu.h"
#include "game/tools/ui/dialogs/MenuGenerator.h"
#include "game/tools/ui/dialogs/TextPopupMenu.h"
#include "game/tools/ui/screens/Focus.h"
#include "game/tools/ui/screens/PauseManager.h"
#include "game/tools/ui/screens/SteersBehindScreen.h"
#include "tests/game/tools/ui/UiTest.h"

namespace {
using testing::Contains;
using testing::IsEmpty;
using testing::Not;

class ScreenTest : public UiTest {
protected:
    void TapText(const std::string& text) {
        const auto sight = Canvas::Find(text);
        ASSERT_TRUE(sight) << text;
        Tap(sight->centre);
    }
    // Moves the action into the dialog. Without one, the answer does nothing but close it.
    void Ask(const std::string& question, std::function<void()> action = {}) {
        ConfirmMenu::Open({.text = question, .confirmText = "Yes", .confirmAction = std::move(action)});
        RunFrames(1);
    }
};

TEST_F(ScreenTest, EscapeClosesOneDialogAfterTheOther) {
    Ask("First?");
    Ask("Second?");
    // The base screen counts too, so two dialogs make three.
    EXPECT_EQ(manager->StackCount(), 3);
    EXPECT_TRUE(PauseManager::IsPaused());
    EXPECT_THAT(Canvas::VisibleTexts(), Contains("Second?"));
    EXPECT_THAT(Canvas::VisibleTexts(), Not(Contains("First?")));
    Press(Key::Escape);
    EXPECT_THAT(Canvas::VisibleTexts(), Contains("First?"));
    Press(Key::Escape);
    // Both dialogs are closed by now. This press meets the base screen, which must stay open.
    Press(Key::Escape);
    EXPECT_EQ(manager->currentScreen, base);
    EXPECT_FALSE(PauseManager::IsPaused());
    // The base screen can't be closed by code either; the attempt is an error.
    EXPECT_THROW(manager->CloseCurrent(), std::logic_error);
}

TEST_F(ScreenTest, AnAnswerClosesTheDialogBeforeItActs) {
    int answers = 0;
    // The answer opens a second dialog. If the first closed after its action, it would still be in
    // the stack, or take the new one away with it.
    Ask("Sure?", [&] { Ask("Really?", [&] { ++answers; }); });
    TapText("Yes");
    EXPECT_THAT(Canvas::VisibleTexts(), Contains("Really?"));
    EXPECT_EQ(manager->StackCount(), 2);
    TapText("Yes");
    EXPECT_EQ(answers, 1);
    EXPECT_EQ(manager->StackCount(), 1);
}

TEST_F(ScreenTest, ADestroyedScreenUncoversTheOneBelow) {
    MenuScreen& screen = Make::Screen(*canvas, "Menu");
    UIButton& button = Make::Touch(Make::Content(screen));
    int ups = 0;
    button.onUp.Add([&] { ++ups; });
    screen.Open();
    Touch({900, 500});
    EXPECT_TRUE(button.isPressed);
    // The finger is still down. The button must get its up exactly once, although it disappears
    // before the finger is lifted.
    screen.object().Destroy();
    RunFrames(2);
    Lift();
    EXPECT_EQ(ups, 1);
    EXPECT_EQ(manager->currentScreen, base);
    EXPECT_TRUE(base->IsOpen());
    EXPECT_FALSE(PauseManager::IsPaused());
}

TEST_F(ScreenTest, PressesStayOnTheDialog) {
    Ask("Sure?");
    // Lies in the corner, away from the dialog, and still must not reach the background.
    Touch({5, 5});
    EXPECT_THAT(background->inputStart, IsEmpty());
    Lift();
}

TEST_F(ScreenTest, NoSheetIsLargerThanASmallScreen) {
    std::string text;
    for (int line = 0; line < 100; ++line) text += "A line of a long report\n";
    // Twenty options and a hundred lines are more than either screen can hold, so the sheets have
    // to limit themselves and not merely fit by chance.
    const std::vector<std::optional<MenuGenerator::Option>> options(20, MenuGenerator::Option{.text = "One"});
    const std::function<void()> dialogs[] = {
        [&] { TextPopupMenu::ShowText(text + "end", "Close"); },
        [&] { ConfirmMenu::Open({.text = text + "end", .confirmText = "Close"}); },
        [&] { MenuGenerator::Open(text + "end", options); },
    };
    canvas->object().Get<Canvas>()->referenceResolution = 1500;  // the largest interface scale
    for (const glm::ivec2 size : {glm::ivec2(540, 1200), glm::ivec2(1200, 540)})
        for (const auto& open : dialogs) {
            script.Resize(size.x, size.y);
            open();
            RunFrames(3);
            const auto close = Canvas::Find("Close");
            const SceneObject* sheet = Canvas::Find("Sheet")->element.get();
            const Rect place = sheet->Get<RectTransform>()->WorldRect();
            EXPECT_GE(place.x, 0);
            EXPECT_GE(place.y, 0);
            EXPECT_LE(place.right(), size.x);
            EXPECT_LE(place.top(), size.y);
            // A dialog that shows no "Close" is left by Escape. Either way the base screen must be
            // back before the next one opens.
            if (close) Tap(close->centre);
            else Press(Key::Escape);
            EXPECT_EQ(manager->currentScreen, base);
        }
}

TEST_F(ScreenTest, AGamepadWorksThroughAMenu) {
    Tap({1, 1});  // until now the player used a pointer
    std::string chosen;
    const auto option = [&](const char* name) {
        // Takes chosen by reference and the name as a pointer, which stays valid because string
        // literals are passed.
        return MenuGenerator::Option{.text = name, .action = [&chosen, name] { chosen = name; }};
    };
    MenuGenerator::Open("", {option("One"), std::nullopt, option("Two"), option("Three")});
    RunFrames(1);
    // After a pointer was used nothing has the focus, and it appears with the first step by key.
    EXPECT_EQ(Focus::Selected(), nullptr);
    Press(Key::Down);  // the first step chooses where the screen wants to begin
    Press(Key::Down);
    Press(Key::Gamepad0);
    // The first press of Down chose One and the second went past the empty entry to Two.
    EXPECT_EQ(chosen, "Two");
    EXPECT_EQ(manager->currentScreen, base);
    // The gamepad was used last, so this menu begins with its first choice in focus and needs no
    // step.
    MenuGenerator::Open("", {option("One"), option("Two")});
    RunFrames(2);  // the next screen's first choice is ready
    Press(Key::Gamepad0);
    EXPECT_EQ(chosen, "One");
}

TEST_F(ScreenTest, WhereTheStickSteersOnlyTheDPadChooses) {
    int clicks = 0;
    UIButton& button = AddButton({100, 100});
    button.onClick.Add([&] { ++clicks; });
    // Names where the focus shall begin, but does not put it there yet.
    base->SelectButton(button.object());
    base->object().Add<SteersBehindScreen>();
    // Both the stick and the arrow key steer what lies behind the screen, so neither may give the
    // button the focus.
    script.SetAxis("Vertical", 1);
    Press(Key::Up);
    EXPECT_EQ(Focus::Selected(), nullptr);
    script.SetAxis("Vertical D-Pad", 1);
    RunFrames(1);
    EXPECT_EQ(Focus::Selected(), &button);
    // The focus set by the D-pad can be confirmed with the gamepad's button alone; Return still
    // belongs to the steering.
    Press(Key::Return);
    EXPECT_EQ(clicks, 0);
    Press(Key::Gamepad0);
    EXPECT_EQ(clicks, 1);
}
}
