/*
 * Starts two loading tasks and ends them again while reading the text on the screen. The newest
 * running task is shown with its progress and steps, and the screen goes once the last one has
 * ended.
 */
#include "game/tools/ui/dialogs/LoadingMenu.h"

#include <gmock/gmock.h>

#include "tests/game/tools/ui/UiTest.h"

namespace {
using testing::Contains;
using testing::HasSubstr;
using testing::Not;
using testing::StartsWith;

TEST_F(UiTest, TheLoadingScreenShowsTheNewestTask) {
    LoadingMenu& loading = LoadingMenu::New(*canvas);
    const auto terrain = loading.StartTask({.name = "Loading terrain"});
    // A progress of 0.426 is shown rounded, as 43%. Of the seven steps not all fit: the text stops
    // after five line breaks.
    const auto parts = loading.StartTask({.name = "Loading parts",
                                          .progress = [] { return 0.426; },
                                          .subTasks = [] { return std::vector<std::string>(7, "step"); }});
    RunFrames(1);
    const std::string text = Canvas::VisibleTexts().back();
    EXPECT_THAT(text, StartsWith("Loading parts (43%)"));
    EXPECT_EQ(std::count(text.begin(), text.end(), '\n'), 5);
    Touch({900, 500});
    EXPECT_TRUE(background->inputStart.empty()) << "nothing behind it can be touched";
    Lift();
    // Tasks end by the handle that StartTask gave. The older one was still running underneath and
    // is shown again.
    loading.EndTask(parts);
    RunFrames(1);
    EXPECT_THAT(Canvas::VisibleTexts(), Contains(HasSubstr("Loading terrain")));
    loading.EndTask(terrain);
    // No frame runs before this check, so the text must vanish at once with the last task.
    EXPECT_THAT(Canvas::VisibleTexts(), Not(Contains(HasSubstr("Loading"))));
}
}
