// The real game on its pad, for measuring, and what two of its frames cost beside each other.
#pragma once

#include <fstream>

#include <unistd.h>

#include "engine/canvas/Canvas.h"
#include "engine/frame/Frame.h"
#include "engine/graphics/effects/Overlay.h"
#include "engine/physics/Physics.h"
#include "engine/scene/Scene.h"
#include "engine/tasks/Task.h"
#include "engine/window/Window.h"
#include "game/screens/app/Loader.h"
#include "game/ships/players/PlayerController.h"
#include "game/tools/scenes/SceneLoader.h"
#include "tests/Seconds.h"

struct Game {
    Game() {
        Frame::Reset();
        Window::Open({.size = {1920, 1080}, .hidden = true});
        Window::Resize({1920, 1080});
        Graphics::Start();
        Physics::Start();
        Frame::services.layOut = Canvas::LayOut;
        Overlay::draw = Canvas::Draw;
        Frame::drawing = false;
        SceneLoader::Initialize();
        Loader::lastScene = SceneType::Game;
        Scenes::Load(SceneLoader::GetSceneName(SceneType::Loader));
        while (Scenes::Find("Loader")) Frame::Run(1 / 60.0), Tasks::FinishWork();
        if (!PlayerController::ActivePlayer()) throw std::runtime_error("no rocket stands on the pad");
        Fly(2);
    }
    ~Game() {
        Overlay::draw = nullptr;
        Scenes::onLoaded.Clear();
        Frame::Reset();
        Physics::Stop();
    }
    static void Fly(double seconds) {
        for (double flown = 0; flown < seconds; flown += 1 / 60.0) Frame::Run(1 / 60.0);
    }
};

// What a frame costs with something, as a multiple of one without: the least of several, taken in turns.
inline double TimesWithout(const std::function<void(bool)>& turn) {
    double least[2] = {1e9, 1e9};
    for (int i = 0; i < 10; ++i)
        for (const bool on : {false, true}) {
            turn(on);
            Frame::Run(1 / 60.0);  // gets ready
            least[on] = std::min(least[on], SecondsToDraw([] { Frame::Run(1 / 60.0); }));
        }
    return least[true] / least[false];
}

inline double ResidentMegabytes() {
    std::size_t all = 0, resident = 0;
    std::ifstream("/proc/self/statm") >> all >> resident;
    return double(resident) * double(sysconf(_SC_PAGESIZE)) / 1e6;
}
