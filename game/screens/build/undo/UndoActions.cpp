/*
 * Replays each recorded action forwards or backwards on the live bay. Places are found through
 * paths, whose result is used without a check, so actions have to be replayed in strict order,
 * with the trees as they were at that step. Moves and turns run silently, or replaying them would
 * record new steps.
 */
#include "game/screens/build/undo/UndoActions.h"

#include "game/screens/build/BuildManager.h"
#include "game/screens/build/PartBuilder.h"
#include "game/screens/build/tools/Covers.h"
#include "game/ships/cameras/InteriorView.h"
#include "game/ships/parts/Part.h"
#include "game/ships/parts/crew/CrewModule.h"
#include "game/tools/paint/ColorPalettes.h"

namespace {
PartBuilder& Builder() { return *BuildManager::main->builder; }

void BringBack(const AddBranch& action) {
    std::unique_ptr<BuildNode> branch = action.savedNode.Restore();
    const PartPath& path = action.path;
    BuildHolder& grid = path.Grid();
    PartBuilder::SetBranchParent(*branch, *grid.holder, true);
    for (Part* part : branch->GetAllParts())
        PartBuilder::SetPartTransparentRender(*part, path.grid == GridType::ActiveGrid);
    if (path.childIndices.empty()) {
        grid.AddRootNode(std::move(branch), path.rootIndex);
        return;
    }
    // The last index is the place among the siblings, the rest leads to the parent: {0, 2} means
    // child 2 of the node at {0}.
    PartPath above = path;
    above.childIndices.pop_back();
    BuildNode& parent = *above.Resolve();
    // Read before the call, because the branch is moved away among its arguments.
    Magnet* own = branch->part->GetMagnetByRef(action.savedNode.myMagnet);
    PartBuilder::OnAttach(grid.AttachNode(parent, std::move(branch),
                                          parent.part->GetMagnetByRef(action.savedNode.parentMagnet), own,
                                          path.childIndices.back()));
}
}

void AddBranch::Apply(bool undo) const {
    // Redoing an addition and undoing a removal both bring the branch back; the other two cases
    // destroy it.
    if (undo != add) BringBack(*this);
    else Builder().DestroyBranch(Builder().TakeOut(*path.Resolve()));
}

void ChangePart::Apply(bool undo) const {
    // Without a new state, the old one is built again in both directions.
    const PartSave& state = undo || !newState ? oldState : *newState;
    BuildNode& node = *path.Resolve();
    for (CrewModule* crew : node.part->GetModules<CrewModule>()) crew->PartDestroyed();  // they change over
    Builder().ReplacePart(node, state.CreatePart());
}

void MoveBranch::Apply(bool undo) const { path.Resolve()->MoveBy(undo ? -totalOffset : totalOffset, true); }

void RotateBranch::Apply(bool undo) const { path.Resolve()->RotateBy(pivot, axis, undo ? -rotation : rotation, true); }

void CoverToggle::Apply(bool undo) const { Covers::Show(*path.Resolve(), undo ? modeIndex_Old : modeIndex_New); }

void EditColor::Apply(bool undo) const {
    // Undo swaps the two colours.
    ColorPalettes::main->customColors_Parts.Replace(undo ? newColor : oldColor, undo ? oldColor : newColor);
}

// Each pair mirrors the other: undoing CloseStaging does the same as redoing OpenStaging.
void OtherAction::Apply(bool undo) const {
    switch (type) {
        case OtherActionType::OpenStaging: return BuildManager::main->SetStagingMode(!undo);
        case OtherActionType::CloseStaging: return BuildManager::main->SetStagingMode(undo);
        case OtherActionType::EnableInteriorView: InteriorView::interiorView = !undo; return;
        case OtherActionType::DisableInteriorView: InteriorView::interiorView = undo; return;
    }
}
