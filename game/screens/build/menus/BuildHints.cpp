/*
 * Shows two hints and retires each once the player has done what it teaches. The one about picking
 * parts is switched on and off every frame with the state of the bay; the one about symmetry waits
 * for a side separator to be placed. The static handlers do nothing while `main` is empty, so they
 * can be called without hints.
 */
#include "game/screens/build/menus/BuildHints.h"

#include "game/screens/build/BuildManager.h"
#include "game/screens/build/PartBuilder.h"
#include "game/screens/build/PartKinds.h"
#include "game/screens/flight/readouts/HintPopup.h"
#include "game/tools/localisation/Loc.h"
#include "game/tools/ui/MakeParts.h"

COMPONENT(BuildHints)

BuildHints& BuildHints::AddTo(RectTransform& bay, RectTransform& partList, RectTransform& symmetryKey) {
    BuildHints& hints = bay.object().Add<BuildHints>();
    main = hints;
    RectTransform& besideRocket = MakeParts::AddFree(partList, "Hint");  // in its middle it would cover that
    // The full width of the list, from 70% to 85% of its height.
    besideRocket.SetAnchors({0, 0.7f}, {1, 0.85f});
    hints.pickPartsHint = HintPopup::AddTo(bay, Loc::Hint_Pick_Parts, besideRocket, ArrowPopup::ArrowDirection::Right);
    hints.pickPartsHint->Initialize("Build_Hint_Pick_Parts");
    hints.symmetryButtonHint = HintPopup::AddTo(bay, Loc::Hint_Symmetry, symmetryKey);
    hints.symmetryButtonHint->Initialize("Build_Hint_Symmetry_Button");
    return hints;
}

// What belongs to a selected part, a tool's handles, and the stages on a narrow screen need the room beside the list.
void BuildHints::OnFrame() {
    if (pickPartsHint->hasBeenShown) return;
    const BuildManager& bay = *BuildManager::main;
    pickPartsHint->Show(!bay.stagingMode && bay.toolMode == ToolMode::None && bay.builder->selectedParts().empty());
}

void BuildHints::OnPartPicked() {
    if (main && !main->pickPartsHint->hasBeenShown) main->pickPartsHint->MarkAsCompleteAndClose();
}

void BuildHints::OnPartPlaced(BuildNode& node) {
    // Only a separator that is attached to something will do: one placed loose has no parent.
    if (!main || main->symmetryButtonHint->hasBeenShown || !node.parent || !PartKinds::IsSideSeparator(*node.part))
        return;
    main->symmetryButtonHint->Show();
    // Cleared first, so that the new separator alone is selected while the hint points at the
    // symmetry button.
    BuildManager::main->builder->ClearSelected();
    BuildManager::main->builder->SetPartSelected(*node.part);
}

void BuildHints::OnSymmetryMenuOpened() {
    if (main && !main->symmetryButtonHint->hasBeenShown) main->symmetryButtonHint->MarkAsCompleteAndClose();
}
