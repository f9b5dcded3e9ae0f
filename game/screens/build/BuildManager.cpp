/*
 * Runs the building bay from the loading of the kept build to the way out. Each frame it hands the
 * input first to the tool handles, then to the builder, then to taps and the camera, and saves the
 * build every few seconds. It keeps the build, tool and staging modes, and moves the chosen part
 * between the builder's selection and the move and rotate tools when the mode changes. Saving is
 * held back until loading has finished, so a bay that failed to open can't replace the kept build.
 */
#include "game/screens/build/BuildManager.h"

#include <algorithm>

#include "engine/frame/Clock.h"
#include "engine/frame/Frame.h"
#include "engine/input/Input.h"
#include "engine/log/Log.h"
#include "engine/scene/Scene.h"
#include "game/screens/build/BayFloor.h"
#include "game/screens/build/BuildCamera.h"
#include "game/screens/build/BuildInBay.h"
#include "game/screens/build/BuildStaging.h"
#include "game/screens/build/PartBuilder.h"
#include "game/screens/build/menus/BlueprintList.h"
#include "game/screens/build/menus/BuildPauseMenu.h"
#include "game/screens/build/menus/BuildUI.h"
#include "game/screens/build/menus/BuildWarnings.h"
#include "game/screens/build/menus/FairingEditMenu.h"
#include "game/screens/build/symmetry/BuildSymmetry.h"
#include "game/screens/build/tools/MoveArrows.h"
#include "game/screens/build/tools/MoveRotateGizmo.h"
#include "game/screens/build/tree/TreeQueries.h"
#include "game/screens/build/undo/UndoManager.h"
#include "game/ships/astronauts/AstronautManager.h"
#include "game/ships/parts/Part.h"
#include "game/ships/parts/StandingBox.h"
#include "game/ships/saves/OpeningSaves.h"
#include "game/ships/saves/PersistentSaves.h"
#include "game/ships/saves/WorldSession.h"
#include "game/ships/staging/StageEditor.h"
#include "game/tools/audio/MusicPlayer.h"
#include "game/tools/core/Platform.h"
#include "game/tools/core/scene/SceneState.h"
#include "game/tools/localisation/Loc.h"
#include "game/tools/scenes/SceneLoader.h"
#include "game/tools/settings/GeneralSettings.h"
#include "game/tools/settings/menu/SettingsMenu.h"
#include "game/tools/ui/MsgDrawer.h"
#include "game/tools/ui/dialogs/MenuGenerator.h"
#include "game/tools/ui/dialogs/TextPopupMenu.h"
#include "game/tools/ui/screens/PopupManager.h"
#include "game/tools/ui/screens/ScreenInputs.h"
#include "game/tools/ui/screens/ScreenManager.h"

COMPONENT(BuildManager)

namespace {
// Counted in unscaled time, so a changed speed of the game doesn't alter it.
constexpr double autosaveTime = 5;  // seconds

// The log gets the bare file name, the player the place where the file can be found.
void TellOfBrokenBuild(const std::string& reason, const std::string& file) {
    Log::Error("The broken build was kept as " + file);
    const std::string place = WorldSession::main->reference->PlaceOf(file);
    TextPopupMenu::ShowText(Loc::Build_Not_Loaded().Inject(reason, "reason").Inject(place, "file").ToString());
}
}

// Both listeners are registered under this object. The first needs no capture, as SavePersistent
// is static and finds the bay through main.
BuildManager::BuildManager() {
    main = this;
    SceneState::buildManager = this;
    PartConnections::buildTree = &TreeOfBay();
    SettingsMenu::beforeSceneReopens.Add(this, [] { SavePersistent(); });
    GeneralSettings::onPutIntoEffect.Add(this, [this](const GeneralSettings& general) {
        builder->UpdateAllowMultipleAssemblies(general.allowMultipleAssemblies);
    });
}
// Takes the tree back, so that part connections don't ask a bay that is gone.
BuildManager::~BuildManager() { PartConnections::buildTree = nullptr; }

GameCamera& BuildManager::camera() const { return *buildCamera->cam; }

// The start

void BuildManager::OnStart() {
    ScreenManager::main->Initialize(*mainScreen);
    buildCamera->Initialize(*screenInputs);
    // Problems with the build itself are mostly caught in LoadBuild; what arrives here stops the
    // bay from opening. isLoaded is then still false, so SavePersistent does nothing on the way
    // home.
    try {
        LoadPersistent();
    } catch (const std::exception& refusal) {
        Log::Error(std::string("build: ") + refusal.what());
        return SceneLoader::main->LoadHomeScene(refusal.what());
    }
    MusicPlayer::PlayMusicPlaylist("building");
    // The notice can outlast this bay in Frame's list, so it holds a Ref and tests it before
    // saving.
    Frame::quitNotices.push_back([bay = Ref(this)] {
        if (bay) SavePersistent();
    });
}

void BuildManager::LoadPersistent() {
    ClearBuildArea();
    SetBuildMode(BuildOrientation::Vertical, false);
    if (AstronautManager::main) AstronautManager::main->LoadPersistentState_ForBuild();
    LoadBuild();
    // Set last, because SavePersistent returns until then: a save half way through would put an
    // empty bay in place of the kept build. A broken build caught in LoadBuild still gets here,
    // and the bay opens.
    isLoaded = true;
}

// A build can fail in two places: while it is read, which leaves a name for TakeNameOfBrokenBuild,
// or when BuildInBay refuses it, which is handled in the catch. The name is therefore asked for
// after the attempt to read.
void BuildManager::LoadBuild() {
    const auto build = PersistentSaves::main->TryLoadBuildPersistent();
    const std::string broken = PersistentSaves::main->TakeNameOfBrokenBuild();
    if (!broken.empty()) TellOfBrokenBuild(Loc::Build_Is_Damaged(), broken);
    if (!build) return;
    try {
        BuildInBay::Load(*build);
        const Journey& journey = SceneLoader::CurrentJourney();
        // No question about a new build right after the message that one was broken.
        if (journey.askBuildNew && broken.empty()) AskForNewBuild();
        if (!journey.keptBuild.empty())
            TextPopupMenu::ShowText(Loc::Build_Kept_As_Blueprint().Inject(journey.keptBuild, "name").ToString());
    } catch (const std::exception& problem) {
        Log::Error(std::string("build: ") + problem.what());
        // The refused file is set aside at once, because the autosave soon writes the present bay
        // as the kept build.
        TellOfBrokenBuild(BuildInBay::ReasonFor(problem), PersistentSaves::main->SetAsideBuildPersistent());
    }
}

void BuildManager::AskForNewBuild() {
    // Waiting parts alone don't raise the question; something has to stand in the build grid.
    if (!builder->build_Holder.HasNodes()) return;
    MenuGenerator::Open(Loc::Build_New_Rocket_Q,
                        {{{.text = Loc::Continue_Build, .icon = "build-bay", .purpose = Make::Main}},
                         {{.text = Loc::Start_New_Build,
                           .action =
                               [this] {
                                   // The bay is cleared only if KeepBuild reports success;
                                   // otherwise the build stays where it is.
                                   if (BlueprintList::KeepBuild()) ClearBuildArea();
                               },
                           .icon = "new-build"}}});
}

// The frame

void BuildManager::OnFrame() {
    // Read before the inputs are applied, since those can change it. A part let go in this frame
    // still counts as held, so the camera doesn't take up the end of that drag. The tool is kept
    // for the same reason: a tap belongs to the mode in which it was made.
    const bool wasHolding = builder->IsHoldingPart(false), isOnTop = ScreenManager::main->currentScreen == mainScreen;
    const ToolMode tool = toolMode;
    // The handles come before the builder, which has to know whether the finger already holds one
    // of them.
    moveDrawer->ApplyInputs();
    rotateDrawer->ApplyInputs();
    arrowsDrawer->ApplyInputs();
    builder->ApplyInputs(IsHoldingHandle());
    const bool hitPart = HandleTaps(tool);
    floor->Follow(*builder, buildCamera->WantedHeight());
    buildCamera->ApplyInputsAndPositionCamera(buildMode == BuildOrientation::Vertical,
                                              !IsHoldingHandle() && !wasHolding && !builder->IsHoldingPart(true));
    moveDrawer->UpdateScale();
    rotateDrawer->UpdateScale();
    arrowsDrawer->UpdateScale();
    fairingMenu->UpdateUI();
    ui->ShowHolding(builder->IsHoldingPart(false));
    warnings->UpdateUI();
    if (!hitPart && std::ranges::any_of(screenInputs->inputEnd, &ClickData::isClick)) OnEmptyTap();
    RunAutosave();
    // The order of the conditions matters: CloseOpenPopups acts as soon as it is called, so it
    // comes after the test for the button. A first press closes open popups, and the pause menu
    // opens when there were none.
    if (isOnTop && MenuScreen::IsBackButtonPressed() && !PopupManager::CloseOpenPopups()) buildPauseMenu->Open();
}

// Stops at the first tap of the frame that hits a part. Without a tool the part itself is tapped;
// with one, the tool takes the branch or waiting assembly that the part belongs to.
bool BuildManager::HandleTaps(ToolMode tool) {
    for (const ClickData& end : screenInputs->inputEnd) {
        const auto hit = end.isClick ? builder->TryRaycastPart(end.position) : std::nullopt;
        if (!hit) continue;
        BuildNode& node = *builder->TryGetBranchOrInactiveAssembly(*hit->part);
        if (tool == ToolMode::None) builder->PartTappedOn(*hit->part);
        else (tool == ToolMode::Move ? moveDrawer : rotateDrawer)->SetTarget(node);
        return true;
    }
    return false;
}

bool BuildManager::IsHoldingHandle() const {
    return moveDrawer->holdingGizmo || rotateDrawer->holdingGizmo || arrowsDrawer->holdingGizmo;
}

void BuildManager::OnEmptyTap() {
    DeselectMoveRotate();
    builder->OnEmptyClick();
    builder->staging->editor->ClearSelection();
}

// What is held lies in neither grid: it waits until that is put down.
void BuildManager::RunAutosave() {
    // The time isn't moved on while a part is held, so an overdue save follows as soon as it is
    // put down. Saving earlier would take the part from the finger, because SavePersistent calls
    // PutDown. After a save at 8, nothing happens at 13, and the next frame later than that saves.
    if (Clock::unscaledTime <= lastPersistentSaveTime + autosaveTime || builder->IsHoldingPart(false)) return;
    lastPersistentSaveTime = Clock::unscaledTime;
    SavePersistent();
}

// Modes

void BuildManager::SetBuildMode(BuildOrientation orientation, bool showMessage) {
    buildMode = orientation;
    const bool stands = orientation == BuildOrientation::Vertical;
    // The camera is given the box of the build grid; waiting parts don't count for the view.
    buildCamera->OnBuildModeChange(stands, StandingBox(builder->build_Holder.parts()));
    Screen::Request(stands ? Screen::Orientation::Portrait : Screen::Orientation::LandscapeLeft);
    ui->ShowBuildMode(stands);
    if (!showMessage) return;
    const std::string name = stands ? Loc::Vertical() : Loc::Horizontal();
    MsgDrawer::ShowMsg(Loc::Build_Mode().ToString() + ": " + name);
}

void BuildManager::ToggleBuildMode() {
    SetBuildMode(buildMode == BuildOrientation::Vertical ? BuildOrientation::Horizontal : BuildOrientation::Vertical,
                 true);
}

// What was selected or held by one tool goes over to the next.
void BuildManager::SetToolMode(ToolMode mode) {
    toolMode = mode;
    ui->ShowTool(mode);
    // The part is looked up before anything is cleared: first in the builder's selection, then in
    // the move tool, then in the rotate tool. With several parts selected, the first one goes
    // over. A fin held by the move tool thus passes to the rotate tool, or becomes the builder's
    // selection when the mode is None.
    const auto& selected = builder->selectedParts();
    Part* part = selected.empty() ? moveDrawer->SelectedPart() : selected.front();
    if (!part) part = rotateDrawer->SelectedPart();
    if (!selected.empty() && mode != ToolMode::None) builder->ClearSelected();
    moveDrawer->ClearTarget();
    rotateDrawer->ClearTarget();
    if (part && mode != ToolMode::None)
        (mode == ToolMode::Move ? moveDrawer : rotateDrawer)
            ->SetTarget(*builder->TryGetBranchOrInactiveAssembly(*part));
    if (part && mode == ToolMode::None) builder->SetPartSelected(*part);
    PopupManager::CloseAllPopups();
}

// Works in two steps: a first empty tap lets go of the tool's target, the next one puts the tool
// away.
void BuildManager::DeselectMoveRotate() {
    if (toolMode == ToolMode::None) return;
    MoveRotateGizmo& tool = toolMode == ToolMode::Move ? *moveDrawer : *rotateDrawer;
    if (tool.SelectedPart()) tool.ClearTarget();
    else SetToolMode(ToolMode::None);
}

// On a PC this returns before anything changes, stagingMode included. Elsewhere, switching it on
// takes the targets from both tools but leaves the tool mode as it is.
void BuildManager::SetStagingMode(bool on) {
    if (Platform::IsPC()) return;
    stagingMode = on;
    ui->ShowStaging(on);
    builder->staging->SetShown(on);
    if (!on) return;
    moveDrawer->ClearTarget();
    rotateDrawer->ClearTarget();
}

void BuildManager::ToggleStagingMode() {
    PopupManager::CloseAllPopups();
    // The step is opened before the change, and the action recorded after it, so stagingMode
    // already tells which way it went.
    UndoManager::CreateNewStep("Toggle staging");
    SetStagingMode(!stagingMode);
    UndoManager::RecordAction(OtherAction{stagingMode ? OtherActionType::OpenStaging : OtherActionType::CloseStaging});
}

void BuildManager::ClearBuildArea() {
    builder->symmetry->Clear();
    builder->staging->Clear();
    // Has to come before builder->Clear: it may pass a tool's target back to the builder's
    // selection, and for that the part must still exist.
    SetToolMode(ToolMode::None);
    builder->Clear();
    if (AstronautManager::main) AstronautManager::main->crew_Build().clear();
    SetStagingMode(false);
    warnings->Clear();
    PopupManager::CloseAllPopups();
    saveName.reset();
    // Comes after the parts are gone, so that no undo step leads back into the old build.
    UndoManager::Clear();
    floor->MoveAtOnce(0);
    buildCamera->Reset(buildMode == BuildOrientation::Vertical);
}

// Ways out

void BuildManager::SavePersistent() {
    // Static, so it can be called when no bay is open; then, or before loading has finished, or
    // outside a world, it does nothing.
    if (!main || !main->isLoaded || !WorldSession::main->IsInsideWorld()) return;
    // Create reads the two grids, so a part still in the hand would be missing from the record.
    main->builder->PutDown();
    PersistentSaves::main->SaveBuildPersistent(BuildInBay::Create(main->saveName), true);
}

bool BuildManager::CanExitToSpaceCenter() { return Scenes::IsKnown(SceneLoader::GetSceneName(SceneType::Hub)); }

void BuildManager::ExitToSpaceCenter() {
    // Saved before the scene changes, while the parts are still there to be read.
    SavePersistent();
    SceneLoader::main->LoadHubScene();
}

void BuildManager::ExitToFlight() {
    SavePersistent();
    OpeningSaves::GoToFlight();
}
