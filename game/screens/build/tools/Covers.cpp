/*
 * Switches the cover of a part and shifts what is joined to it. Toggle picks the next mode,
 * records it for the part and its symmetric copies as one undo step, and calls Show for each. Show
 * changes the module and lets MoveAttached compare the old mode with the new one.
 */
#include "game/screens/build/tools/Covers.h"

#include "game/screens/build/BuildManager.h"
#include "game/screens/build/PartBuilder.h"
#include "game/screens/build/symmetry/BuildSymmetry.h"
#include "game/screens/build/undo/UndoManager.h"
#include "game/ships/parts/Part.h"
#include "game/ships/parts/shapes/CoverModule.h"

namespace {
// Whatever hangs at a point goes with it. At the point by which the part itself hangs on its parent, the part yields.
void MoveAttached(BuildNode& node, const CoverModule::Mode& from, const CoverModule::Mode& to) {
    // Entry i of both modes must describe the same point, as its way is the difference between the
    // two.
    for (std::size_t i = 0; i < std::min(from.magnetMoves.size(), to.magnetMoves.size()); ++i) {
        const Magnet& magnet = node.part->magnetData[std::size_t(to.magnetMoves[i].magnetIndex)];
        const Double3 way = node.part->transform().VectorToWorld(Double3(to.magnetMoves[i].newPosition) -
                                                                 Double3(from.magnetMoves[i].newPosition));
        if (way.sqrMagnitude() == 0) continue;
        // If the joint to the parent goes up by 0.5, the part goes down by 0.5, so the joint stays
        // where it was.
        if (&magnet == node.myMagnet) node.MoveBy(-way, true);
        else if (BuildNode* child = node.TryGetChildOnMagnet(magnet)) child->MoveBy(way, true);
    }
    node.AdaptInterstages();
}
}

void Covers::Toggle(BuildNode& node) {
    const CoverModule* cover = node.part->GetModule<CoverModule>();
    if (!cover || cover->modes.empty()) return;
    // Wraps round: with 3 modes, index 2 leads to 0. Copies get this same index, even if they
    // showed another one.
    const int next = (cover->modeIndex + 1) % int(cover->modes.size());
    const PartBuilder& builder = *BuildManager::main->builder;
    std::vector<Part*> copies = builder.symmetry->GetSymmetricalParts(*node.part);
    copies.insert(copies.begin(), node.part);
    UndoManager::CreateNewStep("Cover toggle");
    for (const Part* part : copies) {
        BuildNode& copy = *builder.TryGetBranch(*part);
        // Must come before Show, which overwrites the old index that undo needs.
        UndoManager::RecordAction(CoverToggle{PartPath::Of(copy), part->GetModule<CoverModule>()->modeIndex, next});
        Show(copy, next);
    }
}

void Covers::Show(BuildNode& node, int mode) {
    CoverModule* cover = node.part->GetModule<CoverModule>();
    if (!cover || mode < 0 || mode >= int(cover->modes.size())) return;
    // Has to be fetched before the change, because Shown follows the current mode.
    const CoverModule::Mode& before = cover->Shown();
    cover->Show(mode);
    MoveAttached(node, before, cover->Shown());
}
