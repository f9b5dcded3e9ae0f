// What stands in the home scene before it begins.
#include "engine/canvas/Canvas.h"
#include "engine/scene/AtStart.h"
#include "engine/scene/Scene.h"
#include "game/cameras/WorldCameras.h"
#include "game/environment/WorldEnvironment.h"
#include "game/home/CreateWorldMenu.h"
#include "game/home/HomeScreen.h"
#include "game/home/ShowcaseRocket.h"
#include "game/home/TitleFrame.h"
#include "game/home/WorldsMenu.h"
#include "game/localisation/Loc.h"
#include "game/online/NewsNotifications.h"
#include "game/scenes/SceneLoader.h"
#include "game/settings/menu/SettingsMenu.h"
#include "game/ui/Shelf.h"
#include "game/ui/screens/ScreenInputs.h"
#include "game/ui/screens/ScreenManager.h"
#include "game/world/WorldView.h"

namespace {
// Sets home.mainScreen, which BuildHome reads afterwards as the owner of the inputs, so the menu
// has to be built before them.
void AddMenu(RectTransform& canvas, HomeScreen& home) {
    MenuScreen& screen = Make::Screen(canvas, "Home");
    screen.pauseWhileOpen = false;
    home.mainScreen = screen;
    Shelf& shelf = Shelf::New(TitleFrame::AddTo(screen));
    UIButton& play = shelf.Add("play", Loc::Play, Make::Main);
    play.onClick.Add(&home, &HomeScreen::PlayButtonPressed);
    screen.SelectButton(play.object());
    // SettingsMenu::main is looked up when the button is pressed, not while the scene is built, so
    // the settings menu need not exist yet at this point.
    shelf.Add("settings", Loc::Settings).onClick.Add([] { SettingsMenu::main->Open(); });
    shelf.Add("exit", Loc::Close_Game).onClick.Add(&home, &HomeScreen::QuitGame);
}

// The HomeScreen comes early because the steps after it fill in its fields: cameras, environment,
// rocket, main screen and inputs. All three menus hang on the one canvas.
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
    // Needs the main screen that AddMenu has put into home; taken any earlier, the owner would be
    // empty.
    home.screenInputs->owner = home.mainScreen;
    scene.Add("Screens").Add<ScreenManager>();
    NewsNotifications::AddTo(scene);
}

// Hands the builder over at start, so that the loader can find this scene by its type alone.
AT_START { SceneLoader::Register(SceneType::Home, BuildHome); };
}
