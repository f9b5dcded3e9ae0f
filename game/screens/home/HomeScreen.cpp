/*
 * Runs the title: a view of the home planet with the sky around it, and the greetings laid over
 * it. OnStart sets up the screens, the view and the music, then Greet shows what the player has to
 * know. After that OnFrame moves the planets, the camera and the environment by the clock, and
 * OnLateFrame moves the rocket. The scene's builder has to fill in the references before OnStart.
 */
#include "game/screens/home/HomeScreen.h"

#include <utility>

#include "engine/frame/Clock.h"
#include "engine/frame/Frame.h"
#include "engine/input/Input.h"
#include "engine/scene/SceneObject.h"
#include "game/screens/flight/FlightShaders.h"
#include "game/screens/home/WorldsMenu.h"
#include "game/screens/online/NewsNotifications.h"
#include "game/ships/cameras/WorldCameras.h"
#include "game/space/environment/WorldEnvironment.h"
#include "game/space/planets/Planetarium.h"
#include "game/space/world/WorldView.h"
#include "game/tools/audio/MusicPlayer.h"
#include "game/tools/core/scene/SceneState.h"
#include "game/tools/localisation/LanguageManager.h"
#include "game/tools/localisation/Loc.h"
#include "game/tools/scenes/SceneLoader.h"
#include "game/tools/settings/Settings.h"
#include "game/tools/settings/SettingsFile.h"
#include "game/tools/ui/dialogs/TextPopupMenu.h"
#include "game/tools/ui/dialogs/TryOrTell.h"
#include "game/tools/ui/screens/ScreenManager.h"

COMPONENT(HomeScreen)

namespace {
constexpr double viewTime = 9017000;  // seconds: Earth lies in daylight, and the Moon stands above its edge
constexpr double viewHeight = 32000, viewDistance = 100, moonLooksLarger = 2.5;

// Greet holds the news back while the language is being chosen, so it is shown from here. The
// settings are changed in a copy and applied as a whole, with code name and custom flag together.
void SpeakChosen(const LanguageRef& language) {
    LanguageManager::LoadAndSetLanguage(language, [](const std::string& report) { TextPopupMenu::ShowText(report); });
    GeneralSettings settings = Settings::generalSettings;
    settings.language = language.codeName;
    settings.customLanguage = language.custom;
    TryOrTell([&] { Settings::generalSettings.Apply(settings); });
    NewsNotifications::main->TryShowLocalNotifications();
}
}

HomeScreen::HomeScreen() {
    main = this;
    SceneState::homeScreen = this;
}

void HomeScreen::OnStart() {
    FlightShaders::MakeTitleReady();
    ScreenManager::main->Initialize(*mainScreen);
    ShowSolarSystem();
    // HubScreen::Exit asks for the alternative music, so coming back from there plays
    // "homeReturn".
    MusicPlayer::PlayMusicPlaylist(SceneLoader::CurrentJourney().alternativeMusic ? "homeReturn" : "home");
    Greet();
}

void HomeScreen::ShowSolarSystem() {
    GameCamera& camera = *cameras->worldCamera;
    // First, nearest and farthest distance are the same, which leaves no room to zoom.
    camera.Initialize(*screenInputs, viewDistance, viewDistance, viewDistance, {});
    clock.worldTime = viewTime;
    Planet& home = *Planetarium::main->originPlanet;
    Planetarium::main->UpdatePlanetLocations(viewTime);
    WorldView::main->SetViewLocation({viewTime, &home, false, {0, 0, -(home.radius + viewHeight)}, {}});
    worldEnvironment->CreateEnvironment(*camera.cam, *cameras->scaledWorldCamera);
    worldEnvironment->Enlarge("Moon", moonLooksLarger);
    camera.cameraSpace->transform.SetRotation(FromEuler({0, Screen::IsPortrait() ? -80.0 : -70.0, 90}));
}

void HomeScreen::Greet() {
    const std::string& reason = SceneLoader::CurrentJourney().reasonForHome;
    // A language of nothing but blanks counts as not chosen yet.
    const bool isFirstStart = Settings::generalSettings.language.find_first_not_of(" \t") == std::string::npos;
    if (isFirstStart) LanguageManager::OpenLanguageSelectMenu(SpeakChosen);
    else NewsNotifications::main->TryShowLocalNotifications();
    if (!reason.empty()) TextPopupMenu::ShowText(reason);
    // The exchange empties the list, so each damaged file is told of once and not again on the
    // next return to the title.
    for (const std::string& file : std::exchange(SettingsFile::damaged, {}))
        TextPopupMenu::ShowText(Loc::Settings().ToString() + ": " + Loc::Build_Is_Damaged().ToString() + "\n" + file);
}

void HomeScreen::OnFrame() {
    clock.worldTime += clock.timewarpSpeed * Clock::frameStep;
    Planetarium::main->UpdatePlanetLocations(clock.worldTime);
    // The camera follows the planets' new places, and the environment follows the camera; another
    // order would draw one of them a frame late.
    cameras->worldCamera->PositionCamera(false);
    worldEnvironment->UpdateEnvironment(cameras->worldCamera->cam->transform());
}

void HomeScreen::OnLateFrame() {
    if (!rocket) return;
    Transform& place = rocket->transform;
    // Multiplied on the right, the turn is about the rocket's own long axis, however it leans. At
    // 10 degrees a second a full turn takes 36 seconds.
    place.SetLocalRotation(place.localRotation() * AngleAxis(rocketRotationSpeed * Clock::frameStep, Double3::up));
    place.SetPosition(place.position() + rocketVelocity * Clock::frameStep);
}

void HomeScreen::PlayButtonPressed() { WorldsMenu::main->Open(); }
void HomeScreen::QuitGame() { Frame::AskToQuit(); }
