// A screen of 1800 x 1000 pixels, one for each unit, with an open base screen to put widgets on.
#pragma once

#include "game/tools/ui/Make.h"
#include "game/tools/ui/screens/ScreenInputs.h"
#include "game/tools/ui/screens/ScreenManager.h"
#include "tests/engine/canvas/PlayedScreen.h"

class UiTest : public PlayedScreen {
protected:
    UiTest() : PlayedScreen(1800, 1000) {
        canvas = Canvas::New(scene).rect();
        base = Make::Screen(*canvas, "Base");
        base->pauseWhileOpen = false;
        // The owner is handed over while the component is being made, so it is not without one
        // when it first runs.
        background = scene.Add("Background").Add<ScreenInputs>([&](ScreenInputs& made) { made.owner = base; });
        manager = scene.Add("ScreenManager").Add<ScreenManager>();
        // Comes last, as the manager needs the finished base screen to start from.
        manager->Initialize(*base);
    }

    UIButton& AddButton(Vector2 place, Vector2 size = {200, 100}) {
        UIButton& button = Make::Button(Make::Content(*base), "");
        button.rect().Pin(Corner::bottomLeft, place, size);
        return button;
    }

    // Finger 0 unless another is named
    void Touch(Vector2 place, int finger = 0) {
        // For a finger that is already down this is a move and not a new press.
        script.Touch(finger, place);
        RunFrames(1);
    }
    void Lift(int finger = 0) {
        script.Lift(finger);
        RunFrames(1);
    }
    void Tap(Vector2 place) { Touch(place), Lift(); }
    // Counts 60 frames to the second and rounds up: 0.3 seconds are 18 frames, and 0.01 is still
    // one.
    void Wait(double seconds) { RunFrames(int(std::ceil(seconds * 60))); }
    Ref<RectTransform> canvas;
    Ref<MenuScreen> base;
    Ref<ScreenInputs> background;
    Ref<ScreenManager> manager;
};
