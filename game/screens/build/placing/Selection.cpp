// What is selected in the building bay, and how it shows: one part with its handles, several with their outlines.
#include <algorithm>
#include <utility>

#include "engine/input/Input.h"
#include "engine/input/Keys.h"
#include "game/screens/build/BuildManager.h"
#include "game/screens/build/BuildStaging.h"
#include "game/screens/build/PartBuilder.h"
#include "game/screens/build/menus/BuildWarnings.h"
#include "game/screens/build/menus/FairingEditMenu.h"
#include "game/screens/build/menus/PartSideMenu.h"
#include "game/screens/build/symmetry/BuildSymmetry.h"
#include "game/screens/build/tools/MoveArrows.h"
#include "game/screens/build/tools/MoveRotateGizmo.h"
#include "game/screens/build/undo/UndoManager.h"
#include "game/ships/parts/Part.h"
#include "game/ships/parts/shapes/ShapeAnchor.h"
#include "game/ships/parts/shapes/fairing/FairingModule.h"
#include "game/ships/staging/StageEditor.h"
#include "game/tools/audio/SoundPlayer.h"
#include "game/tools/ui/screens/PopupManager.h"

bool PartBuilder::IsSelected(const Part& part) const { return std::ranges::find(selection, &part) != selection.end(); }

// One part, and by a second touch none. With Shift or Ctrl held, it comes to the others or leaves them.
void PartBuilder::PartTappedOn(Part& part) {
    PartSideMenu& menu = *PartSideMenu::main;
    // Read before closing, so that the last line can hand the same state back to the menu.
    const SideMenuState open = menu.CurrentState();
    menu.Close();  // a colour that shows stays on those parts that were selected
    PopupManager::CloseAllPopups();
    staging->editor->ClearSelection();
    // A part selected alone skips the clearing, so the toggle below unselects it. With A and B
    // selected, a plain tap on A clears both and then selects A again; with Shift held, only B
    // remains.
    const bool isAlone = selection == std::vector{&part};
    if (!Input::IsHeld(Key::LeftShift) && !Input::IsHeld(Key::LeftControl) && !isAlone) ClearSelected();
    IsSelected(part) ? SetPartUnselected(part) : SetPartSelected(part);
    menu.SetSubMenu(open, -1, false);
}

void PartBuilder::OnEmptyClick() {
    PopupManager::CloseAllPopups();
    if (PartSideMenu::main->OnEmptyClick()) ClearSelected();
}

void PartBuilder::SetPartSelected(Part& part) {
    if (IsSelected(part)) return;
    selection.push_back(&part);
    PartSideMenu::main->UpdateSelectMenu({});
    if (selection.size() == 1) return ShowSingleSelection(part, true);
    part.SetSelection(true);
    // Handles belong to a single part. When a second one arrives, the first trades them for an
    // outline; from the third on there is nothing left to trade.
    if (selection.size() > 2) return;
    ShowSingleSelection(*selection.front(), false);
    selection.front()->SetSelection(true);
}

void PartBuilder::SetPartUnselected(Part& part) {
    if (!std::erase(selection, &part)) return;
    PartSideMenu::main->UpdateSelectMenu({&part});
    if (selection.empty()) return ShowSingleSelection(part, false);
    part.SetSelection(false);
    // The way back: when just one part remains, it trades its outline for handles.
    if (selection.size() > 1) return;
    selection.front()->SetSelection(false);
    ShowSingleSelection(*selection.front(), true);
}

// Parts that can be pulled into shape show their handles, all others their outline.
void PartBuilder::ShowSingleSelection(Part& part, bool on) {
    I_ShapeAnchors* shape = part.GetModule<I_ShapeAnchors>();
    // Parts outside build_Holder get an outline only. Switching off takes the same path as
    // switching on only while the part is still in the build, so it has to be unselected before it
    // is removed.
    BuildNode* node = build_Holder.TryGetNode(part);
    if (!shape || !node) return part.SetSelection(on);
    BuildManager& bay = *BuildManager::main;
    on ? bay.arrowsDrawer->ShowArrows(*node, shape->GetShapeAnchors()) : bay.arrowsDrawer->ClearArrows();
    FairingModule* fairing = part.GetModule<FairingModule>();
    if (!fairing) return;
    if (!on) return bay.fairingMenu->Close();
    // The selected fairing stands first, and its symmetrical twins follow, so that the menu gets
    // them together.
    std::vector<FairingModule*> fairings = {fairing};
    for (const Part* copy : symmetry->GetSymmetricalParts(part))
        if (FairingModule* twin = copy->GetModule<FairingModule>()) fairings.push_back(twin);
    bay.fairingMenu->Show(fairings);
}

void PartBuilder::ShowSelectionAnew() {
    if (selection.size() != 1) return;
    // Off and then on, so that the arrows are built from the anchors as they are now. Several
    // selected parts have only outlines and need none of this.
    for (const bool on : {false, true}) ShowSingleSelection(*selection.front(), on);
}

void PartBuilder::ClearSelected() {
    if (selection.empty()) return;
    // The list is emptied first, so IsSelected already answers false while the displays and the
    // menu are updated.
    const std::vector<Part*> left = std::exchange(selection, {});
    if (left.size() == 1) ShowSingleSelection(*left.front(), false);
    else
        for (Part* part : left) part->SetSelection(false);
    PartSideMenu::main->UpdateSelectMenu(left);
}

void PartBuilder::SelectAllParts() {
    ClearSelected();
    for (Part* part : std::vector(build_Holder.parts())) SetPartSelected(*part);
}

void PartBuilder::DestroyAllSelected() {
    if (selection.empty() || IsHoldingPart(true)) return;
    UndoManager::CreateNewStep("Destroy selected");
    // Goes through a copy, because PickUp takes parts out of the selection by way of TakeOut and
    // LetGoOf. If B hangs on A, destroying A takes B along; B is then only compared as a pointer
    // and skipped.
    for (Part* part : std::vector(selection))
        if (std::ranges::find(selection, part) != selection.end())  // else it went with another one
            DestroyBranch(PickUp(*TryGetBranch(*part)));
    // Each PickUp also cached copies for a branch in hand, but here nothing will be placed.
    symmetry->DestroyDuplicates();
    BuildManager::main->warnings->UpdateWarnings(build_Holder.nodes());
    SoundPlayer::PlayUIClip({"partDestroy"});
}

void PartBuilder::LetGoOf(BuildNode& branch) {
    // Done before the check for an empty selection, since a gizmo keeps a target of its own.
    for (MoveRotateGizmo* gizmo : {BuildManager::main->moveDrawer.get(), BuildManager::main->rotateDrawer.get()})
        if (gizmo->SelectedPart())
            branch.ForEach([&](const BuildNode& node) {
                if (gizmo->SelectedPart() == node.part) gizmo->ClearTarget();
            });
    if (selection.empty()) return;
    // Parts that were not selected make no difference: SetPartUnselected returns when there was
    // nothing to erase.
    branch.ForEach([&](const BuildNode& node) { SetPartUnselected(*node.part); });
}
