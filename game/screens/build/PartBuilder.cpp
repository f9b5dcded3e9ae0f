/*
 * Finds a part's node in the active grid first, then in the inactive one, where one lookup answers
 * with its root; null if in neither.
 */
#include "game/screens/build/PartBuilder.h"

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
