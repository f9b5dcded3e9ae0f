// The program: reads the options, starts the engine's services, runs frames until someone quits.
#include <atomic>
#include <chrono>
#include <cstdio>
#include <thread>

#include "engine/animation/Animator.h"
#include "engine/canvas/Canvas.h"
#include "engine/files/Files.h"
#include "engine/files/FolderLock.h"
#include "engine/files/SafeWriter.h"
#include "engine/frame/Frame.h"
#include "engine/graphics/Graphics.h"
#include "engine/graphics/effects/Overlay.h"
#include "engine/graphics/textures/Image.h"
#include "engine/input/Input.h"
#include "engine/input/WindowInput.h"
#include "engine/log/Log.h"
#include "engine/physics/Physics.h"
#include "engine/scene/Scene.h"
#include "engine/sound/Sound.h"
#include "engine/tasks/Task.h"
#include "engine/window/Window.h"
#include "game/screens/app/Loader.h"
#include "game/screens/app/Options.h"
#include "game/tools/core/GameInit.h"
#include "game/tools/core/files/AppLogger.h"
#include "game/tools/core/files/StorageRoots.h"
#include "game/tools/driving/DrivingScript.h"
#include "game/tools/localisation/LanguageManager.h"
#include "game/tools/settings/Settings.h"

namespace {
constexpr double drivenFrame = 1 / 60.0;                 // seconds; headless runs don't wait for the clock
constexpr std::chrono::microseconds unseenFrame(16667);  // at least: no screen makes a minimised window wait

std::unique_ptr<DrivingScript> ReadScript(const Options& options) {
    if (options.drive.empty()) return nullptr;
    try {
        return std::make_unique<DrivingScript>(options.drive, Files::ReadText(options.drive));
    } catch (const std::exception& error) { throw std::runtime_error(options.drive + ": " + error.what()); }
}

bool HasDisplay() {
    const auto isSet = [](const char* name) {
        const char* value = std::getenv(name);
        return value && *value;
    };
    return isSet("DISPLAY") || isSet("WAYLAND_DISPLAY");
}

void OpenWindow(const Options& options) {
    const char* noDisplay = "There is no display here. To play without one, by script: --headless";
    if (!options.headless && !HasDisplay()) throw std::runtime_error(noDisplay);
    Window::Open({.size = {options.width, options.height}, .hidden = options.headless});
    Window::SetIcon(Image::Read(Files::Content() / "window.png"));
    GraphicsSettings::windowIsGiven = options.hasSize;
    if (!options.headless && Window::IsHidden()) throw std::runtime_error(noDisplay);  // it didn't answer
}

void StartServices(bool headless) {
    Graphics::Start();
    headless ? Sound::StartInMemory() : Sound::Start();
    Physics::Start();
    Animator::Start();
    WindowInput::Start();
    Frame::services.readInput = [] {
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
    const auto type = SceneLoader::FindScene(wanted.empty() ? "Home" : wanted);
    if (!type) Scenes::Load(SceneLoader::GetSceneName(SceneType::Base));
    else if (type != SceneType::Loader) Loader::lastScene = *type;
    Scenes::Load(type ? SceneLoader::GetSceneName(SceneType::Loader) : wanted);
}

void RunFrames(bool headless) {
    using Watch = std::chrono::steady_clock;
    Frame::drawing = !headless;  // a headless script asks for the frames whose pictures it wants
    auto beat = Watch::now();    // frames keep to it; one that is late begins a new one
    for (auto before = beat; !Frame::quitting;) {
        const auto now = Watch::now();
        Frame::Run(headless ? drivenFrame : std::chrono::duration<double>(now - before).count());
        before = now;
        const auto length = Settings::graphicsSettings.FrameTime();
        beat = std::max(beat + (Frame::drawing ? length : std::max(length, unseenFrame)), Watch::now());
        if (headless) Tasks::FinishWork();  // nothing comes late only because the game's time runs ahead
        else std::this_thread::sleep_until(beat);
    }
}

void RequireStorage(const FolderLock& lock) {
    if (lock.IsTaken()) throw std::runtime_error("The game is running already. Another one needs --data and a folder.");
    if (!lock.CanWrite() && !StorageRoots::GetWorldsFolder().FolderExists())
        throw std::runtime_error("Nothing could be saved in " + Files::Storage().string() + ": it can't be written.");
}

int Play(const Options& options) {
    static std::atomic<int> uncaught = 0;  // any thread may log, also after this function
    Log::Listen([](const LogLine& line) { uncaught += line.level == LogLevel::Exception; });
    if (!options.data.empty()) Files::UseStorage(options.data);
    const FolderLock lock(Files::Storage());
    RequireStorage(lock);
    if (!options.platform.empty()) Platform::Use(options.platform);
    const auto script = ReadScript(options);
    GameInit::BeforeFirstScene();
    AppLogger::SubscribeToLog();
    Settings::LoadSettings();
    OpenWindow(options);
    StartServices(options.headless);
    ApplySettings();
    OpenFirstScene(options.scene);
    if (script) script->Start(options.width, options.height);
    RunFrames(options.headless);
    Tasks::FinishWork();  // workers may still read what goes now: planets, parts
    const bool failed = script && (script->failed() || uncaught);
    Frame::Reset();
    Sound::Stop();
    Physics::Stop();
    Graphics::Stop();
    Window::Close();
    Tasks::FinishWork();  // workers may still read with the tables of the program
    SafeWriter::Finish();
    return failed ? 1 : 0;
}
}

int main(int count, char** arguments) {
    bool isSeen = false;  // by someone who may have no terminal to read
    try {
        const Options options = Options::Parse({arguments + 1, arguments + count});
        isSeen = !options.help && !options.headless && HasDisplay();
        if (!options.help) return Play(options);
        std::printf("%s", Options::Help());
        return 0;
    } catch (const std::exception& problem) {
        std::fprintf(stderr, "%s\n", problem.what());
        if (isSeen) Window::ShowProblem(problem.what());
        Tasks::FinishWork();
        SafeWriter::Finish();
        return 1;
    }
}
