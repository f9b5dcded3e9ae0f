// What stands in the home scene before it begins.
#include "engine/canvas/Canvas.h"
#include "engine/scene/AtStart.h"
#include "engine/scene/Scene.h"
#include "game/screens/home/CreateWorldMenu.h"
#include "game/screens/home/HomeScreen.h"
#include "game/screens/home/ShowcaseRocket.h"
#include "game/screens/home/TitleFrame.h"
#include "game/screens/home/WorldsMenu.h"
#include "game/screens/online/NewsNotifications.h"
#include "game/ships/cameras/WorldCameras.h"
#include "game/space/environment/WorldEnvironment.h"
#include "game/space/world/WorldView.h"
#include "game/tools/localisation/Loc.h"
#include "game/tools/scenes/SceneLoader.h"
#include "game/tools/settings/menu/SettingsMenu.h"
#include "game/tools/ui/Shelf.h"
#include "game/tools/ui/screens/ScreenInputs.h"
#include "game/tools/ui/screens/ScreenManager.h"

namespace {
void AddMenu(RectTransform& canvas, HomeScreen& home) {
    MenuScreen& screen = Make::Screen(canvas, "Home");
    // The planets and the rocket go on moving behind this menu, so it mustn't pause them while it
    // is open.
    screen.pauseWhileOpen = false;
    home.mainScreen = screen;
    Shelf& shelf = Shelf::New(TitleFrame::AddTo(screen));
    UIButton& play = shelf.Add("play", Loc::Play, Make::Main);
    play.onClick.Add(&home, &HomeScreen::PlayButtonPressed);
    screen.SelectButton(play.object());
    shelf.Add("settings", Loc::Settings).onClick.Add([] { SettingsMenu::main->Open(); });
    shelf.Add("exit", Loc::Close_Game).onClick.Add(&home, &HomeScreen::QuitGame);
}

// Puts the scene together and hands HomeScreen the things it works with. HomeScreen::OnStart
// relies on all of them and on ScreenManager, which is added near the end, so it has to run after
// this function is through.
void BuildHome(Scene& scene) {
    scene.Add("View").Add<WorldView>();
    HomeScreen& home = scene.Add("Home").Add<HomeScreen>();
    home.cameras = WorldCameras::AddTo(scene);
    home.worldEnvironment = scene.Add("Environment").Add<WorldEnvironment>();
    home.rocket = ShowcaseRocket::AddTo(scene);
    RectTransform& canvas = Canvas::New(scene).rect();
    AddMenu(canvas, home);
    WorldsMenu::AddTo(canvas);
    CreateWorldMenu::AddTo(canvas);
    home.screenInputs = scene.Add("Inputs").Add<ScreenInputs>();
    // AddMenu sets mainScreen, so this has to come after it; earlier the inputs would get an empty
    // reference as their owner.
    home.screenInputs->owner = home.mainScreen;
    scene.Add("Screens").Add<ScreenManager>();
    NewsNotifications::AddTo(scene);
}

// Registers the builder before any scene is asked for; the scene itself is made when SceneLoader
// calls for SceneType::Home.
AT_START { SceneLoader::Register(SceneType::Home, BuildHome); };
}
