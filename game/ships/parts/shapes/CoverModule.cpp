/*
 * Switches a part between covers by showing other pieces and moving magnets, the segment anchor
 * and child objects to where the chosen cover has them. Show does all of it, for a player's choice
 * as for a saved one.
 */
#include "game/ships/parts/shapes/CoverModule.h"

#include "game/ships/parts/Part.h"
#include "game/ships/parts/SavedValues.h"
#include "game/ships/parts/shapes/SegmentAnchor.h"

COMPONENT(CoverModule)

void CoverModule::Show(int number) {
    if (number < 0 || number >= int(modes.size())) return;
    // Hides the old cover while modeIndex still points to it. The new pieces are shown at the very
    // end, so one that both covers share stays visible.
    for (const Ref<SceneObject>& object : Shown().transformActivates)
        if (object) object->SetActive(false);
    modeIndex = number;
    const Mode& mode = Shown();
    Part& part = *object().GetAbove<Part>(true);
    for (const MoveMagnet& move : mode.magnetMoves)
        if (move.magnetIndex >= 0 && move.magnetIndex < int(part.magnetData.size())) {
            Magnet& magnet = part.magnetData[std::size_t(move.magnetIndex)];
            magnet.position = move.newPosition;
            magnet.width_Radius = move.newRadius;
        }
    // There is one anchor to move, so with several entries the last one counts.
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

SavedValues CoverModule::Saved() {
    return {{"cover_mode", [this] { return std::to_string(modeIndex); },
             [this](const std::string& text) {
                 int mode = modeIndex;
                 ReadNumber(text, mode);
                 // Show ignores a number that fits no mode, so the present cover then stays.
                 Show(mode);
             }}};
}
