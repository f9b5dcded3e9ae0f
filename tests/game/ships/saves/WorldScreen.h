// A screen over a world: a test opens menus there, and presses what the player reads on it.
#pragma once

#include <gmock/gmock.h>

#include "engine/canvas/Canvas.h"
#include "engine/frame/Frame.h"
#include "engine/input/ScriptedInput.h"
#include "game/tools/ui/Make.h"
#include "game/tools/ui/screens/ScreenManager.h"

class WorldScreen : public ScriptedInput {
public:
    WorldScreen(int width, int height) {
        Resize(width, height);
        Frame::services.readInput = Input::Read;
        Frame::services.layOut = Canvas::LayOut;
    }

    // The canvas for menus, with a base screen below them
    static RectTransform& Open(Scene& scene) {
        RectTransform& canvas = Canvas::New(scene).rect();
        scene.Add("screens").Add<ScreenManager>().Initialize(Make::Screen(canvas, "Base"));
        return canvas;
    }

    static void Click(const std::string& what) {
        Frame::Run(1 / 60.0);
        Canvas::LayOut();
        const auto found = Canvas::Find(what);
        ASSERT_TRUE(found) << what << " in " << testing::PrintToString(Canvas::VisibleTexts());
        found->element->GetAbove<UIButton>()->OnSubmit();
        Frame::Run(1 / 60.0);
    }
};
