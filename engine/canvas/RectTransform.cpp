/*
 * Derives an element's size and position from its parent's size, the anchors, the pivot and an
 * added size. The setters store a value and call Place, which caches the size, moves the transform
 * and passes a new size on to the children. The position itself lives in the transform; origin
 * remembers where the anchors last put its zero point, so anchoredPosition is the difference
 * between the two.
 */
#include "engine/canvas/RectTransform.h"

#include "engine/fields/TextForms.h"

DEFINE_FIELDS_UNSAVED(RectTransform, (lowerAnchor, upperAnchor, ownPivot, addedSize), (placed, placedSize, origin))
COMPONENT(RectTransform)

RectTransform* RectTransform::parent() const {
    const SceneObject* above = object().parent();
    return above ? above->Get<RectTransform>() : nullptr;
}

Vector2 RectTransform::ParentSize() const {
    const RectTransform* above = parent();
    return above ? above->size() : Vector2(0);
}

// Measured from the parent's pivot. In a parent 200 wide with its pivot at 0.5, an element with
// anchors and pivot at 1 has its origin at 200 * (1 - 0.5) = 100, the right edge.
Vector2 RectTransform::OriginInParent() const {
    const RectTransform* above = parent();
    if (!above) return Vector2(0);
    return above->size() * (lowerAnchor + (upperAnchor - lowerAnchor) * ownPivot - above->ownPivot);
}

void RectTransform::Place() {
    const Vector2 start = OriginInParent();
    // Moving by the origin's shift keeps the anchored position as it was.
    const Vector2 shift = start - origin;
    origin = start;
    if (shift != Vector2(0)) transform().SetLocalPosition(transform().localPosition() + Double3(shift.x, shift.y, 0));
    const Vector2 newSize = ParentSize() * (upperAnchor - lowerAnchor) + addedSize;
    if (placed && newSize == placedSize) return;
    // Both must be set before the children are placed: they ask for this size, and size() would
    // call Place again without end.
    placed = true;
    placedSize = newSize;
    PlaceChildren();
}

void RectTransform::PlaceChildren() {
    for (int i = 0; i < object().childCount(); ++i)
        if (RectTransform* child = object().child(i).Get<RectTransform>()) child->Place();
}

void RectTransform::OnParentChanged(Keep keep) {
    // With the origin renewed beforehand, Place finds no shift and leaves the position alone.
    if (keep == Keep::WorldPose) origin = OriginInParent();  // it stays where it is seen
    Place();
}

void RectTransform::SetAnchors(Vector2 min, Vector2 max) {
    if (lowerAnchor == min && upperAnchor == max) return;
    lowerAnchor = min;
    upperAnchor = max;
    Place();
}

void RectTransform::SetSizeDelta(Vector2 delta) {
    if (addedSize == delta) return;
    addedSize = delta;
    Place();
}

void RectTransform::SetPivot(Vector2 pivot) {
    if (ownPivot == pivot) return;
    ownPivot = pivot;
    Place();
    // The children's origins depend on this pivot, but Place stops early when the size is
    // unchanged, so they are placed here.
    PlaceChildren();
}

Vector2 RectTransform::anchoredPosition() const { return localPosition() - origin; }
void RectTransform::SetAnchoredPosition(Vector2 position) { SetLocalPosition(position + origin); }

Vector2 RectTransform::localPosition() const {
    const Double3& place = transform().localPosition();
    return {float(place.x), float(place.y)};
}
void RectTransform::SetLocalPosition(Vector2 position) {
    if (localPosition() != position)
        transform().SetLocalPosition({position.x, position.y, transform().localPosition().z});
}

Vector2 RectTransform::size() const {
    if (!placed) const_cast<RectTransform*>(this)->Place();
    return placedSize;
}
// With anchors at 0 and 1 in a parent 300 wide, a wanted width of 100 is stored as -200.
void RectTransform::SetSize(Vector2 wanted) { SetSizeDelta(wanted - ParentSize() * (upperAnchor - lowerAnchor)); }

void RectTransform::Pin(Vector2 corner, Vector2 distance, Vector2 wanted) {
    SetAnchors(corner, corner);
    SetPivot(corner);
    SetSizeDelta(wanted);
    // Distances point inwards: for the corner {1, 1}, a distance of {20, 10} becomes {-20, -10}.
    SetAnchoredPosition({corner.x > 0.5f ? -distance.x : distance.x, corner.y > 0.5f ? -distance.y : distance.y});
}

void RectTransform::Fill(float left, float bottom, float right, float top) {
    SetAnchors({0, 0}, {1, 1});
    SetSizeDelta({-left - right, -bottom - top});
    // With 10 left, 30 right and the pivot at 0.5, x is 10 - 40 * 0.5 = -10: the middle moves
    // towards the smaller margin.
    SetAnchoredPosition(Vector2(left, bottom) + (Vector2(-left - right, -bottom - top)) * ownPivot);
}

Rect RectTransform::rect() const {
    const Vector2 extent = size(), corner = -ownPivot * extent;
    return {corner.x, corner.y, extent.x, extent.y};
}

std::array<Double3, 4> RectTransform::WorldCorners() const {
    const Rect r = rect();
    return {transform().PointToWorld({r.x, r.y, 0}), transform().PointToWorld({r.x, r.top(), 0}),
            transform().PointToWorld({r.right(), r.top(), 0}), transform().PointToWorld({r.right(), r.y, 0})};
}

// Taken from the lower left and upper right corners alone, so it describes an element that is not
// rotated.
Rect RectTransform::WorldRect() const {
    const auto corners = WorldCorners();
    return {float(corners[0].x), float(corners[0].y), float(corners[2].x - corners[0].x),
            float(corners[2].y - corners[0].y)};
}

Vector2 RectTransform::ToLocal(Vector2 screenPoint) const {
    const Double3 local = transform().PointToLocal({screenPoint.x, screenPoint.y, 0});
    return {float(local.x), float(local.y)};
}
// The point is brought into local space, so scale and rotation are accounted for.
bool RectTransform::Contains(Vector2 screenPoint) const { return rect().Contains(ToLocal(screenPoint)); }
