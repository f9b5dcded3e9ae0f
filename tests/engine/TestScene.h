// A clean engine for each test: no scenes, clocks at zero, frames run by hand.
#pragma once

#include <gtest/gtest.h>

#include "engine/frame/Clock.h"
#include "engine/frame/Frame.h"
#include "engine/log/Log.h"
#include "engine/scene/Scene.h"
#include "engine/tasks/Task.h"

class SceneTest : public testing::Test {
protected:
    struct Fresh {
        Fresh() { Frame::Reset(); }
        ~Fresh() { Frame::Reset(); }
    } fresh;  // first, so that the scene below is not cleared away
    static void RunFrames(int count, double seconds = 1 / 60.0) {
        for (int i = 0; i < count; ++i) Frame::Run(seconds);
    }
    Scene& scene = Scenes::New("Test");
};
