/*
 * Lays out the screen of the building bay and keeps its buttons in step with the bay's state.
 * AddTo creates the panels and hands them to the manager and builder, which call the Show methods
 * when a mode changes. Every frame, undo, redo and launch are enabled or disabled as the build
 * allows, and the frame in which the camera centres the build is fitted to the free room.
 */
#include "game/screens/build/menus/BuildUI.h"

#include <algorithm>

#include "engine/frame/Clock.h"
#include "engine/input/Input.h"
#include "engine/math/Motion.h"
#include "game/screens/build/BuildCamera.h"
#include "game/screens/build/BuildManager.h"
#include "game/screens/build/BuildStaging.h"
#include "game/screens/build/PartBuilder.h"
#include "game/screens/build/menus/BuildHints.h"
#include "game/screens/build/menus/BuildPauseMenu.h"
#include "game/screens/build/menus/BuildStats.h"
#include "game/screens/build/menus/BuildWarnings.h"
#include "game/screens/build/menus/FairingEditMenu.h"
#include "game/screens/build/menus/PartMenuPopup.h"
#include "game/screens/build/menus/PartPickMenu.h"
#include "game/screens/build/menus/PartSideMenu.h"
#include "game/screens/build/menus/SymmetryMenu.h"
#include "game/screens/build/undo/UndoManager.h"
#include "game/screens/flight/controls/KeyGroup.h"
#include "game/ships/staging/StageEditor.h"
#include "game/tools/core/Platform.h"
#include "game/tools/localisation/Loc.h"
#include "game/tools/ui/Make.h"
#include "game/tools/ui/MsgDrawer.h"

COMPONENT(BuildUI)

namespace {
using namespace Corner;
constexpr HudPlace messages{{bottom, {200, 220}, {0, 0}}, {top, {110, 520}, {0, 0}}};  // clear of lists and popups
// Keys are 96 wide with gaps of 12, 20 from the edge. So the undo keys start at 20 + 96 + 12 = 128
// and take 2 * 96 + 12 = 204. Five tools need 5 * 96 + 4 * 12 = 528, and the four of a desktop
// 420. Whoever adds a key must widen its group and move what comes after it.
constexpr HudPlace menu = HudPlaces::Always({topRight, {20, 20}, {96, 96}}),
                   history = HudPlaces::Always({topRight, {128, 20}, {204, 96}}),
                   files = HudPlaces::Always({topRight, {344, 20}, {312, 96}}),
                   tools{{bottomRight, {344, 20}, {528, 96}}, {bottomRight, {20, 128}, {96, 528}}},
                   toolsOfDesktop{{bottomRight, {344, 20}, {420, 96}}, {bottomRight, {20, 128}, {96, 420}}},
                   launch = HudPlaces::Always({bottomRight, {20, 20}, {312, 96}});
}

BuildUI& BuildUI::AddTo(RectTransform& canvas, BuildManager& bay) {
    BuildUI& ui = bay.mainScreen->object().Add<BuildUI>();
    ui.bay = bay;
    bay.ui = ui;
    RectTransform& hud = Make::SafeFrame(Make::Content(*bay.mainScreen));
    ui.framing = Make::Area(hud);
    bay.buildCamera->framingCenter = ui.framing;
    bay.warnings = BuildWarnings::AddTo(hud);
    bay.fairingMenu = FairingEditMenu::AddTo(hud);
    // Has to exist before AddHistory, which ties the pause key to it. In the same way the hints
    // further down need the pick menu and the symmetry button.
    bay.buildPauseMenu = BuildPauseMenu::AddTo(canvas);
    ui.pickMenu = PartPickMenu::AddTo(hud, *bay.builder);
    bay.builder->pickMenu = ui.pickMenu;
    PartSideMenu::AddTo(hud);
    ui.AddHistory(hud);
    ui.stats = BuildStats::AddTo(hud);
    ui.AddStages(hud);
    ui.AddTools(hud);
    ui.AddLaunch(hud);
    BuildHints::AddTo(hud, *ui.pickMenu->window(), ui.symmetryButton->rect());
    PartMenuPopup::AddTo(hud);
    MsgDrawer::AddTo(canvas, messages.landscape, messages.portrait);
    return ui;
}

void BuildUI::AddHistory(RectTransform& hud) {
    KeyGroup& pause = KeyGroup::AddTo(hud, menu);
    menuPanel = *pause.object().Get<RectTransform>();
    pause.Add("pause").onClick.Add(bay->buildPauseMenu.get(), &BuildPauseMenu::Open);
    KeyGroup& steps = KeyGroup::AddTo(hud, history);
    undoButton = steps.Add("undo");
    redoButton = steps.Add("redo");
    undoButton->onClick.Add(this, [] { UndoManager::main->UndoLastStep(); });
    redoButton->onClick.Add(this, [] { UndoManager::main->RedoStep(); });
    // Only a desktop gets keys for the blueprints; elsewhere they are reached through the pause
    // menu.
    if (!Platform::IsPC()) return;
    KeyGroup& blueprints = KeyGroup::AddTo(hud, files);
    blueprints.Add("new-build").onClick.Add(&BuildPauseMenu::OpenClearBuildAreaMenu);
    blueprints.Add("save").onClick.Add(&BuildPauseMenu::SaveBlueprint);
    blueprints.Add("load").onClick.Add(&BuildPauseMenu::LoadBlueprint);
}

// A desktop shows the stages below the statistics, all others in their place.
void BuildUI::AddStages(RectTransform& hud) {
    // The launch button ends at 20 + 96 = 116 and the upright tools at 128 + 528 = 656; a gap of
    // 12 gives 128 and 668. At the top, 288 is the end of the statistics, 128 + 148, and the same
    // gap.
    constexpr float aboveLaunch = 128, aboveTools = 668;
    StageEditor& stages =
        StageEditor::AddTo(hud, {topRight, {20, Platform::IsPC() ? 288.0f : 128.0f}, 312, aboveLaunch, aboveTools});
    bay->builder->staging->editor = stages;
    stages.SetActive(Platform::IsPC());
}

void BuildUI::AddTools(RectTransform& hud) {
    KeyGroup& keys = KeyGroup::AddTo(hud, Platform::IsPC() ? toolsOfDesktop : tools);
    buildModeButton = keys.Add("build-vertical");
    symmetryButton = keys.Add("symmetry-1");
    symmetryButton->object().name = "Symmetry";
    moveButton = keys.AddWithLamp("move");
    rotateButton = keys.AddWithLamp("rotate");
    buildModeButton->onClick.Add(bay.get(), &BuildManager::ToggleBuildMode);
    moveButton->onClick.Add(this, [this] { bay->ToggleTool(ToolMode::Move); });
    rotateButton->onClick.Add(this, [this] { bay->ToggleTool(ToolMode::Rotate); });
    SymmetryMenu::AddTo(hud, *symmetryButton, *bay->builder);
    // A desktop has its stages always in view, so it gets no key for them and `stagingButton`
    // stays empty.
    if (Platform::IsPC()) return;
    stagingButton = keys.AddWithLamp("staging");
    stagingButton->onClick.Add(bay.get(), &BuildManager::ToggleStagingMode);
}

void BuildUI::AddLaunch(RectTransform& hud) {
    launchPanel = Make::Panel(hud, launch.landscape, launch.portrait);
    UIButton& button = Make::Button(*launchPanel, "", Make::Burns);
    launchButton = button;
    button.object().name = "Launch Button";
    button.rect().Fill(8);
    RectTransform& label = Make::Area(button.rect());
    label.object().name = "Button Icon";  // it fades with its button
    label.Pin(centre, {0, 0}, {0, 0});
    label.object().Add<FitToContent>();
    Make::InRow(label, 20);
    Make::Icon(label, "launch").colour = Look::ink;
    Make::Text(label, Loc::Launch, Look::name, Look::ink).wrap = false;
    button.onClick.Add(bay.get(), &BuildManager::OnLaunchButton);
    bay->mainScreen->SelectButton(button.object());
}

// Modes

void BuildUI::ShowBuildMode(bool vertical) {
    buildModeButton->object().FindChild("Icon")->Get<ImageElement>()->sprite =
        Sprite::Icon(vertical ? "build-vertical" : "build-horizontal");
}

void BuildUI::ShowTool(ToolMode mode) {
    moveButton->SetOutline(mode == ToolMode::Move);
    rotateButton->SetOutline(mode == ToolMode::Rotate);
}

// Needs the staging key, which AddTools makes only off the desktop. The statistics go because the
// stages take up the same corner there.
void BuildUI::ShowStaging(bool on) {
    stagingButton->SetOutline(on);
    stats->object().SetActive(!on);
}

// While parts are held, the areas that destroy them appear, and the launch and pause buttons are
// out of the way of a drop.
void BuildUI::ShowHolding(bool on) {
    pickMenu->ShowDestroyAreas(on);
    launchPanel->object().SetActive(!on);
    menuPanel->object().SetActive(!on);
}

void BuildUI::OnFrame() {
    const UndoManager& steps = *UndoManager::main;
    // Set only on a change, so the buttons aren't touched anew every frame.
    if (undoButton->ButtonEnabled() != steps.CanUndo()) undoButton->SetEnabled(steps.CanUndo());
    if (redoButton->ButtonEnabled() != steps.CanRedo()) redoButton->SetEnabled(steps.CanRedo());
    const bool canLaunch = bay->builder->build_Holder.HasNodes();
    if (launchButton->ButtonEnabled() != canLaunch) launchButton->SetEnabled(canLaunch);
    FrameBuild();
}

// In the middle of what the panels leave free. While it is painted, it steps aside from the colours.
void BuildUI::FrameBuild() {
    constexpr float halfABuild = 110, stepTime = 0.1f;
    // On the right, 332 is the launch panel with its margin, 20 + 312, and 116 the upright column
    // of tools, 20 + 96.
    const float left = PartPickMenu::Width() + Look::margin, right = Screen::IsPortrait() ? 116 : 332;
    const float middle = (left + framing->parent()->width() - right) / 2;
    // How far the middle must move right for half a build to clear the colours. With a middle of
    // 994 and a reach of 950 it is 950 + 110 - 994 = 66; with a short reach the difference is
    // negative and becomes 0.
    const float missing = std::max(PartSideMenu::main->PaintingReach() + halfABuild - middle, 0.0f);
    // `asideSpeed` carries the motion over from frame to frame. Unscaled time keeps it independent
    // of the game's time scale.
    aside = SmoothDamp(aside, missing, asideSpeed, stepTime, float(Clock::unscaledFrameStep));
    // Twice `aside`, because pushing in only the left edge moves the centre by half as much.
    framing->Fill(left + 2 * aside, 128, right, 128);
}
