/*
 * Opens the cheats menu over a base screen in a saved world and works it with a scripted mouse.
 * The fixture builds canvas, screen manager and menu in that order, then flies briefly so that
 * there is something to tap. The test finds what it taps by its text and reads the outcome from
 * CheatsState::current.
 */
#include "game/screens/flight/cheats/CheatsMenu.h"

#include "engine/canvas/Canvas.h"
#include "engine/input/ScriptedInput.h"
#include "game/tools/ui/Make.h"
#include "game/tools/ui/screens/ScreenManager.h"
#include "tests/game/ships/saves/SavedWorld.h"

namespace {
class CheatsMenuTest : public SavesTest {
protected:
    CheatsMenuTest() {
        Frame::services.readInput = Input::Read;
        Frame::services.layOut = Canvas::LayOut;
        script.Resize(1800, 1500);
        RectTransform& canvas = Canvas::New(world.scene).rect();
        world.scene.Add("Screens").Add<ScreenManager>().Initialize(Make::Screen(canvas, "Base"));
        CheatsMenu::AddTo(canvas).Open();
        world.Fly(0.1);
    }
    void Tap(Vector2 place) {
        script.MoveMouse(place);
        // Press and release each get a stretch of flight of their own, so that the interface sees
        // both.
        for (const bool on : {true, false}) {
            script.SetKey(Key::MouseLeft, on);
            world.Fly(0.05);
        }
    }
    void Tap(const char* text) { Tap(Canvas::Find(text)->centre); }
    void TapSwitch(const char* name) {
        const SceneObject& row = *Canvas::Find(name)->element->parent();
        Tap(row.GetBelow<ToggleButton>(true)->object().Get<RectTransform>()->WorldRect().centre());
    }

    SavedWorld world{"Cheats"};
    ScriptedInput script;
};

TEST_F(CheatsMenuTest, AWorldIsUnlockedOnceAndRemembersIt) {
    // While the world is locked, the same tap that works further down must change nothing.
    TapSwitch("No Gravity");
    EXPECT_FALSE(CheatsState::current.noGravity);
    Tap("Enable cheats");
    Tap("Enable");
    TapSwitch("No Gravity");
    EXPECT_TRUE(CheatsState::current.noGravity);
    world.session.EnterWorld("Cheats", true);
    EXPECT_TRUE(world.session.state.cheatsEnabled);
    EXPECT_TRUE(CheatsState::current.noGravity);
    EXPECT_FALSE(CheatsState::current.infiniteFuel);
}
}
