/*
 * Keeps a panel and its arrow beside a tracked object, on the side arrowDirection names. Each late
 * frame compares the transforms' versions and the panel's size with those last seen, and places
 * both anew only after a change.
 */
#include "game/tools/ui/dialogs/ArrowPopup.h"

#include "engine/canvas/RectTransform.h"

DEFINE_FIELDS(ArrowPopup, arrowDirection, menuPivotOffset, space, arrow, menu, trackedObject)
COMPONENT(ArrowPopup)

void ArrowPopup::OnLateFrame() {
    const Vector2 size = menu ? menu->size() : Vector2(0);  // longer words make it larger
    if (Moves() != movesSeen || size != sizeSeen) UpdatePosition();
    // Read again after placing, which moves arrow and menu itself; otherwise that would count as a
    // new move in the next frame.
    movesSeen = Moves();
    sizeSeen = size;
}

std::uint32_t ArrowPopup::Moves() const {
    std::uint32_t moves = 0;
    for (const auto& rect : {arrow, menu, trackedObject})
        if (rect) moves += rect->transform().version();
    return moves;
}

void ArrowPopup::UpdatePosition() {
    if (!arrow || !menu || !trackedObject) return;
    const Vector2 sides[] = {{0, 1}, {0, -1}, {-1, 0}, {1, 0}}, away = sides[int(arrowDirection)];
    const Transform& space_ = object().parent()->transform;
    const Double3 tracked = space_.PointToLocal(trackedObject->transform().position());
    const Vector2 edge = Vector2(float(tracked.x), float(tracked.y)) + away * (trackedObject->size() / 2.0f + space);
    // Half the diagonal of a square is about 0.7 of its side: an arrow of 20 reaches 14 from its
    // centre, so its tip touches the edge and the panel begins at its centre.
    const Vector2 arrowSize = arrow->size() * 0.7f;  // it stands on its corner, half in the panel
    const auto put = [&](const RectTransform& rect, Vector2 place) {
        rect.transform().SetLocalPosition({place.x, place.y, 0});
    };
    put(*arrow, edge + away * arrowSize);
    put(*menu, edge + away * (arrowSize + menu->size() / 2.0f) + menuPivotOffset * menu->size());
}
