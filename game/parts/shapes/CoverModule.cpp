/*
 * Changes the cover that a part wears. CycleMode, undo records and saved values meet in ApplyMode,
 * which hides the old mode's objects, lets Show set up the new one's magnets, anchor and
 * transforms, and in the building bay shifts what is attached through MoveAttached.
 */
#include "game/parts/shapes/CoverModule.h"

#include "game/build/BuildManager.h"
#include "game/build/PartBuilder.h"
#include "game/build/undo/UndoManager.h"
#include "game/parts/Part.h"
#include "game/parts/PartsLoader.h"
#include "game/parts/SavedValues.h"
#include "game/parts/shapes/InterstageModule.h"
#include "game/parts/shapes/SegmentAnchor.h"

COMPONENT(CoverModule)

void CoverModule::CycleMode() {
    // After the last mode comes the first: of three modes, 2 leads to 0.
    if (!modes.empty()) ApplyMode((modeIndex + 1) % int(modes.size()), true, true, true);
}

void CoverModule::ApplyMode(int number, bool moveAttached, bool record, bool newStep) {
    // Has to come before the clamp below, which needs at least one mode; with none, every number
    // is turned away here.
    if (number < 0 || number >= int(modes.size())) return;
    const int before = std::clamp(modeIndex, 0, int(modes.size()) - 1);
    if (record) UndoManager::RecordToggleCover(*this, before, number, newStep);
    // Hidden before Show runs, so that an object belonging to both modes ends up visible.
    for (const Ref<SceneObject>& object : modes[std::size_t(before)].transformActivates)
        if (object) object->SetActive(false);
    Show(modes[std::size_t(number)]);
    modeIndex = number;
    if (!moveAttached || !BuildManager::main) return;
    if (BuildNode* node = BuildManager::main->builder->TryGetBranch(*object().GetAbove<Part>(true)))
        MoveAttached(*node, modes[std::size_t(before)], modes[std::size_t(number)]);
}

void CoverModule::Show(const Mode& mode) {
    Part& part = *object().GetAbove<Part>(true);
    for (const MoveMagnet& move : mode.magnetMoves)
        if (move.magnetIndex >= 0 && move.magnetIndex < int(part.magnetData.size())) {
            Magnet& magnet = part.magnetData[std::size_t(move.magnetIndex)];
            magnet.position = move.newPosition;
            magnet.width_Radius = move.newRadius;
        }
    // The anchor has one place and width, so of several moves the last one stands.
    if (SegmentAnchor* anchor = part.GetModule<SegmentAnchor>())
        for (const MoveInterstageTrigger& move : mode.triggerMoves) {
            anchor->position = move.position;
            anchor->width = move.radius;
        }
    for (const MoveTransform& move : mode.transformMoves)
        if (move.transform) move.transform->transform.SetLocalPosition(Double3(move.newPosition));
    for (const Ref<SceneObject>& object : mode.transformActivates)
        if (object) object->SetActive(true);
}

// Whatever hangs at a point goes with it. At the point by which the part itself hangs on its parent, the part yields.
void CoverModule::MoveAttached(BuildNode& node, const Mode& from, const Mode& to) {
    for (std::size_t i = 0; i < std::min(from.magnetMoves.size(), to.magnetMoves.size()); ++i) {
        // Must be a reference into magnetData: below, its address is compared with myMagnet, and a
        // copy would never match.
        const Magnet& magnet = node.part->magnetData[std::size_t(to.magnetMoves[i].magnetIndex)];
        // The two modes' moves are paired by their index. If a point rises from 1 to 1.5 on an
        // unscaled part, its child goes up by 0.5; at the parent's point the part goes down by 0.5
        // instead.
        const Double3 way = node.part->transform().VectorToWorld(Double3(to.magnetMoves[i].newPosition) -
                                                                 Double3(from.magnetMoves[i].newPosition));
        if (way.sqrMagnitude() == 0) continue;
        if (&magnet == node.myMagnet) node.MoveBy(-way, true);
        else if (BuildNode* child = node.TryGetChildOnMagnet(magnet)) child->MoveBy(way, true);
    }
    for (const auto& child : node.children) AdaptInterstageOf(*child);
    if (node.parent) AdaptInterstageOf(*node.parent);
}

void CoverModule::AdaptInterstageOf(BuildNode& node) {
    if (InterstageModule* interstage = node.part->GetModule<InterstageModule>()) interstage->Adapt(node);
}

SavedValues CoverModule::Saved() {
    return {{"cover_mode", [this] { return std::to_string(modeIndex); },
             [this](const std::string& text) {
                 // Loading neither shifts attached parts nor records an undo step; text that isn't
                 // a number leaves the mode as it is.
                 if (int mode; ReadNumberText(text, mode)) ApplyMode(mode, false, false, false);
             }}};
}
