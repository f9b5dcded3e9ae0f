/*
 * Runs the terrain demonstration: a free camera on the Moon or above the Earth, with a menu to
 * change between them. OnStart fixes the time, places the view, creates the environment and loads
 * the terrain. OnFrame then advances the clock and the planets, lets the camera take the player's
 * input, and updates the environment from where the camera has ended up. The menu's entries call
 * back into the same view methods that OnStart uses, so they need the cameras and planets to be
 * ready.
 */
#include "game/screens/home/TerrainDemoScene.h"

#include "engine/canvas/Canvas.h"
#include "engine/frame/Clock.h"
#include "engine/input/Input.h"
#include "engine/scene/AtStart.h"
#include "engine/scene/Scene.h"
#include "game/screens/flight/controls/KeyGroup.h"
#include "game/screens/home/DemoView.h"
#include "game/screens/home/StorePage.h"
#include "game/ships/cameras/WorldCameras.h"
#include "game/space/environment/WorldEnvironment.h"
#include "game/space/planets/Planetarium.h"
#include "game/space/terrain/heights/TerrainGlobalData.h"
#include "game/space/terrain/quads/TerrainRenderer.h"
#include "game/space/world/WorldView.h"
#include "game/tools/audio/MusicPlayer.h"
#include "game/tools/core/scene/SceneState.h"
#include "game/tools/scenes/SceneLoader.h"
#include "game/tools/settings/menu/SettingsMenu.h"
#include "game/tools/ui/Make.h"
#include "game/tools/ui/dialogs/MenuGenerator.h"
#include "game/tools/ui/screens/ScreenInputs.h"
#include "game/tools/ui/screens/ScreenManager.h"

COMPONENT(TerrainDemoScene)

namespace {
constexpr double firstDistance = 50, nearestCamera = 3, farthestCamera = 60000;

// The menu lists the modes in this order, under these names.
const std::pair<ViewMode, const char*> renderModes[] = {
    {ViewMode::Final, "Final"},
    {ViewMode::Mesh_Normals, "Mesh_Normals"},
    {ViewMode::Terrain_Tex_Normals, "Terrain_Tex_Normals"},
    {ViewMode::Terrain_Tex_Normals_Compare, "Terrain_Tex_Normals_Compare"},
    {ViewMode::Terrain_Tex_Diffuse, "Terrain_Tex_Diffuse"},
    {ViewMode::Terrain_Tex_AO, "Terrain_Tex_AO"},
    {ViewMode::Terrain_Tex_Lit, "Terrain_Tex_Lit"},
    {ViewMode::Ground_Neutralized, "Ground_Neutralized"},
    {ViewMode::Ground_Normal, "Ground_Normal"},
    {ViewMode::Ground_AO, "Ground_AO"},
    {ViewMode::Final_Diffuse, "Final_Diffuse"}};
}

TerrainDemoScene::TerrainDemoScene() {
    main = this;
    SceneState::terrainDemoHome = this;
}

void TerrainDemoScene::OnStart() {
    ScreenManager::main->Initialize(*mainScreen);
    GameCamera& camera = *cameras->worldCamera;
    camera.Initialize(*screenInputs, firstDistance, nearestCamera, farthestCamera, {});
    // The planets are put at this time before the view is placed, because the views are reckoned
    // from where the planets stand.
    clock.worldTime = DemoView::evening;
    Planetarium::main->UpdatePlanetLocations(clock.worldTime);
    // A first view, so that the environment is created and the terrain loaded around the right
    // place. The ground's exact height isn't known yet.
    ViewMoonSurface();
    camera.PositionCamera(false);
    worldEnvironment->CreateEnvironment(*camera.cam, *cameras->scaledWorldCamera);
    // The terrain may be ready after the scene has gone. The Ref tells whether the component still
    // exists, which the bare `this` could not.
    worldEnvironment->InstantLoadTerrain({}, [this, self = Ref(*this)] {
        if (self) ViewMoonSurface();  // now that its height is known
    });
    MusicPlayer::PlayMusicPlaylist("space");
}

void TerrainDemoScene::OnFrame() {
    RunTime();
    GameCamera& camera = *cameras->worldCamera;
    // Set anew each frame from the view's place on the planet, before the camera takes the input,
    // so that the camera goes on circling that place.
    camera.focusPoint = WorldView::FromPlanet_Pos(WorldView::main->viewLocation.pos);
    camera.RunUpdate_AndApplyInputs({.keepAboveGround = true});
    worldEnvironment->UpdateEnvironment(camera.cam->transform());
}

void TerrainDemoScene::RunTime() {
    if (Input::WentDown(Key::Comma)) clock.DecelerateTime();
    if (Input::WentDown(Key::Period)) clock.AccelerateTime();
    clock.worldTime += clock.timewarpSpeed * Clock::frameStep;
    Planetarium::main->UpdatePlanetLocations(clock.worldTime);
    // Only the time changes: the view keeps its position relative to its planet while the planet
    // moves on.
    WorldView::main->viewLocation.time = clock.worldTime;
}

void TerrainDemoScene::ViewMoonSurface() { DemoView::MoonSurface(*cameras->worldCamera); }
void TerrainDemoScene::ViewEarthOrbit() { DemoView::EarthOrbit(*cameras->worldCamera); }

void TerrainDemoScene::OpenMenu() {
    const auto entry = [](const char* text, std::function<void()> action) {
        return MenuGenerator::Option{.text = text, .action = std::move(action)};
    };
    MenuGenerator::Option wishlist = entry("Wishlist game", StorePage::Open);
    // Without an address the entry stays in the menu but can't be chosen. The address is looked up
    // at each opening of the menu.
    wishlist.enabled = !StorePage::Address().empty();
    MenuGenerator::Open(
        "", {entry("View Moon Surface", [this] { ViewMoonSurface(); }),
             entry("View Earth Orbit", [this] { ViewEarthOrbit(); }),
             {},
             entry("Settings", [] { SettingsMenu::main->Open(); }),
             entry("Debug render modes", [this] { OpenRenderModeMenu(); }),
             {},
             wishlist,
             entry("Exit",
                   [] { SceneLoader::main->LoadScene(SceneType::TerrainDemoHome, {.loadingText = "Loading..."}); })});
}

void TerrainDemoScene::OpenRenderModeMenu() {
    std::vector<std::optional<MenuGenerator::Option>> entries;
    // Each action keeps its own copy of the mode, since it runs long after the loop is over.
    for (const auto& [mode, name] : renderModes)
        entries.push_back(MenuGenerator::Option{.text = name, .action = [mode = mode] {
                                                    // Changes the Moon's picture alone, whichever planet
                                                    // is in view; from above the Earth the choice shows
                                                    // no difference there.
                                                    TerrainRenderer::SetDebugView(Planetarium::main->GetPlanet("Moon"),
                                                                                  mode);
                                                }});
    MenuGenerator::Open("Select render mode", entries);
}

namespace {
// Makes the objects and joins them up for TerrainDemoScene::OnStart, which uses the screen, the
// inputs, the cameras and the environment without checking them.
void BuildTerrainDemo(Scene& scene) {
    scene.Add("View").Add<WorldView>();
    TerrainDemoScene& demo = scene.Add("Demo").Add<TerrainDemoScene>();
    demo.cameras = WorldCameras::AddTo(scene);
    demo.worldEnvironment = scene.Add("Environment").Add<WorldEnvironment>();
    MenuScreen& screen = Make::Screen(Canvas::New(scene).rect(), "Demo");
    screen.pauseWhileOpen = false;
    demo.mainScreen = screen;
    demo.screenInputs = scene.Add("Inputs").Add<ScreenInputs>();
    // The inputs belong to the demonstration's own screen, so mainScreen has to be set before
    // this.
    demo.screenInputs->owner = demo.mainScreen;
    scene.Add("Screens").Add<ScreenManager>();
    // The button that opens the menu lies within the safe frame, clear of a screen's notches and
    // rounded corners.
    UIButton& menu = KeyGroup::AddTo(Make::SafeFrame(Make::Content(screen)), HudPlaces::pause).Add("options");
    menu.onClick.Add(&demo, &TerrainDemoScene::OpenMenu);
}

// Ties the builder to its scene type, so that SceneLoader can make the demonstration by that type
// alone.
AT_START { SceneLoader::Register(SceneType::TerrainDemo, BuildTerrainDemo); };
}
