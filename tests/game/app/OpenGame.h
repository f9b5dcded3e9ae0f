// The real game on its pad, in this process, for benches. Nothing is drawn until somebody turns Frame::drawing on.
#pragma once

#include <stdexcept>

#include "engine/canvas/Canvas.h"
#include "engine/frame/Frame.h"
#include "engine/graphics/Graphics.h"
#include "engine/graphics/effects/Overlay.h"
#include "engine/physics/Physics.h"
#include "engine/scene/Scene.h"
#include "engine/tasks/Task.h"
#include "engine/window/Window.h"
#include "game/app/Loader.h"
#include "game/app/SceneLoader.h"
#include "game/flight/controls/PlayerController.h"

// Once constructed, the game has left its loading scene and a rocket has stood for two seconds.
// Construction throws if there is none.
struct OpenGame {
    OpenGame() {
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
        // Loading goes on over several frames, so the loop below runs frames and finishes
        // background work until the loading scene is gone.
        Scenes::Load(SceneLoader::GetSceneName(SceneType::Loader));
        while (Scenes::Find("Loader")) Frame::Run(1 / 60.0), Tasks::FinishWork();
        if (!PlayerController::ActivePlayer()) throw std::runtime_error("no rocket stands on the pad");
        Fly(2);
    }
    ~OpenGame() {
        // The hook and the listeners are static and would outlive this object, so they are taken
        // back here.
        Overlay::draw = nullptr;
        Scenes::onLoaded.Clear();
        Frame::Reset();
        Physics::Stop();
    }
    static void Fly(double seconds) {
        // Steps of a fixed sixtieth, independent of how long a frame really takes.
        for (double flown = 0; flown < seconds; flown += 1 / 60.0) Frame::Run(1 / 60.0);
    }
};
