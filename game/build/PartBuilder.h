// The player's hands in the building bay: they take parts out of the list, pick up what lies there, show where it
// would hang, and put it down. Whatever they do keeps symmetry, stages, undo, warnings and selection in step.
#pragma once

#include <functional>

#include "engine/scene/ComponentType.h"
#include "game/build/tree/BuildHolder.h"
#include "game/build/tree/MagnetConnection.h"

class BuildStaging;
class BuildSymmetry;

class PartBuilder : public Component {
public:
    // What lies in the bay
    BuildHolder build_Holder, inactive_Holder;
    DragHolder drag_Holder;
    BuildHolder& Grid(GridType grid) { return grid == GridType::ActiveGrid ? build_Holder : inactive_Holder; }
    BuildNode* TryGetBranch(const Part& part) const;                    // in either grid
    BuildNode* TryGetBranchOrInactiveAssembly(const Part& part) const;  // of what waits aside, the root

    Ref<BuildSymmetry> symmetry;
    Ref<BuildStaging> staging;

    // Selection, in the order in which it was made
    const std::vector<Part*>& selectedParts() const { return selection; }
    void SetPartSelected(Part& part);
    void SetPartUnselected(Part& part);
    void SelectAllParts();  // of the active grid
    void ClearSelected();
    void DestroyAllSelected();

private:
    std::vector<Part*> selection;
};
