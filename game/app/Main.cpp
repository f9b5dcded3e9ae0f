// The program: reads the options, starts the engine's services, runs frames until someone quits.
#include <atomic>
#include <chrono>
#include <cstdio>
#include <thread>

#include "engine/canvas/Canvas.h"
#include "engine/files/Files.h"
#include "engine/files/SafeWriter.h"
#include "engine/frame/Frame.h"
#include "engine/graphics/Graphics.h"
#include "engine/graphics/effects/Overlay.h"
#include "engine/input/Input.h"
#include "engine/input/WindowInput.h"
#include "engine/log/Log.h"
#include "engine/physics/Physics.h"
#include "engine/scene/Scene.h"
#include "engine/tasks/Task.h"
#include "engine/window/Window.h"
#include "game/app/Loader.h"
#include "game/app/Options.h"
#include "game/core/GameInit.h"
#include "game/core/files/AppLogger.h"
#include "game/developer/DrivingScript.h"
#include "game/localisation/LanguageManager.h"
#include "game/settings/Settings.h"

namespace {
// Play() carries a run from its options to an exit code. Storage, platform and script come first,
// then settings, window, services and the first scene; after the last frame they are taken down
// again. The frame loop knows input and layout only through the callbacks set in StartServices().
// Errors that are thrown end in main(), which prints them and returns 1.
constexpr double drivenFrame = 1 / 60.0;  // seconds; headless runs don't wait for the clock

// Null without a script. An error while reading or parsing gets the path put in front, so that the
// message printed by main() says which script it was.
std::unique_ptr<DrivingScript> ReadScript(const Options& options) {
    if (options.drive.empty()) return nullptr;
    try {
        return std::make_unique<DrivingScript>(options.drive, Files::ReadText(options.drive));
    } catch (const std::exception& error) { throw std::runtime_error(options.drive + ": " + error.what()); }
}

bool HasDisplay() {
    const auto isSet = [](const char* name) {
        const char* value = std::getenv(name);
        // A variable that is set but empty counts as no display.
        return value && *value;
    };
    return isSet("DISPLAY") || isSet("WAYLAND_DISPLAY");
}

void OpenWindow(const Options& options) {
    const char* noDisplay = "There is no display here. To play without one, by script: --headless";
    if (!options.headless && !HasDisplay()) throw std::runtime_error(noDisplay);
    // A headless run has a window too, only hidden, so the services after it start the same way in
    // both modes.
    Window::Open({.size = {options.width, options.height}, .hidden = options.headless});
    if (!options.headless && Window::IsHidden()) throw std::runtime_error(noDisplay);  // it didn't answer
}

void StartServices() {
    Graphics::Start();
    Physics::Start();
    WindowInput::Start();
    Frame::services.readInput = [] {
        // Events are taken in first, so that Input reads what arrived for this very frame.
        Window::HandleEvents();
        Input::Read();
    };
    Frame::services.layOut = Canvas::LayOut;
    Overlay::draw = Canvas::Draw;
}

void ApplySettings() {
    const GeneralSettings& general = Settings::generalSettings;
    LanguageManager::Start({general.language, general.customLanguage});
    Settings::PutIntoEffect();
}

// By the usual road, or right into a scene that needs nothing of the game.
void OpenFirstScene(const std::string& wanted) {
    SceneLoader::Initialize();
    // Without a name, Home is noted in lastScene and the Loader scene opens. A name that
    // SceneLoader doesn't know gets the Base scene first and is then loaded directly. Asking for
    // the Loader itself leaves lastScene as it was.
    const auto type = SceneLoader::FindScene(wanted.empty() ? "Home" : wanted);
    if (!type) Scenes::Load(SceneLoader::GetSceneName(SceneType::Base));
    else if (type != SceneType::Loader) Loader::lastScene = *type;
    Scenes::Load(type ? SceneLoader::GetSceneName(SceneType::Loader) : wanted);
}

void RunFrames(bool headless) {
    using Watch = std::chrono::steady_clock;
    Frame::drawing = !headless;  // a headless script asks for the frames whose pictures it wants
    for (auto before = Watch::now(); !Frame::quitting;) {
        // Taken at the start of the frame, so work and sleep together fill the frame time, and a
        // frame that overran doesn't sleep at all.
        const auto now = Watch::now();
        // Headless, 60 frames are one second of game time however long they really take.
        Frame::Run(headless ? drivenFrame : std::chrono::duration<double>(now - before).count());
        before = now;
        if (headless) Tasks::FinishWork();  // nothing comes late only because the game's time runs ahead
        else std::this_thread::sleep_until(now + Settings::graphicsSettings.FrameTime());
    }
}

int Play(const Options& options) {
    static std::atomic<int> uncaught = 0;  // any thread may log, also after this function
    // Listens before anything is loaded, so exceptions logged during the start count as well.
    Log::Listen([](const LogLine& line) { uncaught += line.level == LogLevel::Exception; });
    // Has to come before the settings are loaded, or they would be read from the usual place.
    if (!options.data.empty()) Files::UseStorage(options.data);
    if (!options.platform.empty()) Platform::Use(options.platform);
    const auto script = ReadScript(options);
    GameInit::BeforeFirstScene();
    AppLogger::SubscribeToLog();
    Settings::LoadSettings();
    OpenWindow(options);
    StartServices();
    ApplySettings();
    OpenFirstScene(options.scene);
    if (script) script->Start(options.width, options.height);
    RunFrames(options.headless);
    // Judged before the teardown, so what is logged from here on doesn't change the result.
    // Without a script, logged exceptions don't affect the exit code.
    const bool failed = script && (script->failed() || uncaught);
    Frame::Reset();
    // The reverse of the order they were started in: graphics stop while their window is still
    // open.
    Physics::Stop();
    Graphics::Stop();
    Window::Close();
    SafeWriter::Finish();
    return failed ? 1 : 0;
}
}

int main(int count, char** arguments) {
    try {
        // Leaves out the first argument, the program's own name.
        const Options options = Options::Parse({arguments + 1, arguments + count});
        if (!options.help) return Play(options);
        std::printf("%s", Options::Help());
        return 0;
    } catch (const std::exception& problem) {
        std::fprintf(stderr, "%s\n", problem.what());
        // An exception skips the same call at the end of Play(), so writing is finished here
        // instead.
        SafeWriter::Finish();
        return 1;
    }
}
