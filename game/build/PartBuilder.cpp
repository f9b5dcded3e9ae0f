/*
 * Looks parts up in the two grids and keeps the list of selected parts. A lookup tries the active
 * grid first and gives null if neither grid holds the part. Selecting a part twice keeps its first
 * place in the list.
 */
#include "game/build/PartBuilder.h"

#include <algorithm>

#include "game/parts/Part.h"

COMPONENT(PartBuilder)

BuildNode* PartBuilder::TryGetBranch(const Part& part) const {
    BuildNode* node = build_Holder.TryGetNode(part);
    return node ? node : inactive_Holder.TryGetNode(part);
}

BuildNode* PartBuilder::TryGetBranchOrInactiveAssembly(const Part& part) const {
    if (BuildNode* node = build_Holder.TryGetNode(part)) return node;
    BuildNode* waiting = inactive_Holder.TryGetNode(part);
    return waiting ? &waiting->GetRoot() : nullptr;
}

void PartBuilder::SetPartSelected(Part& part) {
    if (std::ranges::find(selection, &part) == selection.end()) selection.push_back(&part);
}
void PartBuilder::SetPartUnselected(Part& part) { std::erase(selection, &part); }
// Replaces the earlier selection and its order instead of adding to it.
void PartBuilder::SelectAllParts() { selection = build_Holder.parts(); }
void PartBuilder::ClearSelected() { selection.clear(); }
void PartBuilder::DestroyAllSelected() {}
