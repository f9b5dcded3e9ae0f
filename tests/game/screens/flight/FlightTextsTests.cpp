/*
 * Looks for faults in the texts of the HUD, the pause menu and the flight tracker, in all
 * languages and in one wide and two tall windows. Each size gets a new world, in which the menus
 * are opened one after another.
 */
#include "engine/input/ScriptedInput.h"
#include "game/screens/flight/GamePauseMenu.h"
#include "game/screens/map/FlightTrackerMenu.h"
#include "tests/game/screens/flight/FlightScreen.h"
#include "tests/game/tools/ui/ShownTexts.h"

TEST(FlightTexts, CanBeReadInAllLanguages) {
    ScriptedInput script;
    Frame::services.readInput = Input::Read;
    for (const Vector2 size : {Vector2(1280, 720), Vector2(720, 1280), Vector2(720, 1600)}) {
        SCOPED_TRACE(size.x);
        script.Resize(int(size.x), int(size.y));
        TestWorld world;
        Rocket& rocket = world.Launch("First orbit");
        rocket.SetCustomName("Kestrel");
        OpenFlightScreen(world, rocket);
        const auto show = [&] { world.Fly(0.03); };
        EXPECT_EQ(TextFaultsInAllLanguages(show), "");
        GameManager::main->ui->gamePauseMenu->Open();
        EXPECT_EQ(TextFaultsInAllLanguages(show), "") << "pause";
        FlightTrackerMenu::main->Open();
        // The tracker is closed and opened again at each call, so that its texts are made anew and
        // not left over from before.
        EXPECT_EQ(TextFaultsInAllLanguages([&] {
                      FlightTrackerMenu::main->Close(CloseMode::Current);
                      FlightTrackerMenu::main->Open();
                      show();
                  }),
                  "")
            << "tracker";
    }
}
