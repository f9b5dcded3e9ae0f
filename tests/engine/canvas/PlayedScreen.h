// A screen with scripted devices, for tests that press and look.
#pragma once

#include "engine/canvas/Canvas.h"
#include "engine/input/ScriptedInput.h"
#include "tests/engine/TestScene.h"

class PlayedScreen : public SceneTest {
protected:
    PlayedScreen(int width, int height) {
        script.Resize(width, height);
        Frame::drawing = false;
        Frame::services.readInput = Input::Read;
        Frame::services.layOut = Canvas::LayOut;
        // One frame up front, so a derived fixture starts on a screen that already has its size.
        RunFrames(1);
    }
    // Runs one frame with the key down and one with it up, so the release has been seen too when
    // this returns.
    void Press(int key) {
        script.SetKey(key, true);
        RunFrames(1);
        script.SetKey(key, false);
        RunFrames(1);
    }

    ScriptedInput script;
};
