// Where an element of the interface lies: a rectangle tied to its parent's rectangle.
// Lengths are canvas units, y up; below a canvas, world coordinates are screen pixels.
#pragma once

#include <array>

#include "engine/canvas/CanvasPart.h"
#include "engine/math/Rect.h"
#include "engine/scene/SceneObject.h"

class RectTransform : public CanvasPart {
public:
    static const FieldList& Fields();

    // Anchors are fractions of the parent. The size is the distance between them plus sizeDelta.
    Vector2 sizeDelta() const { return addedSize; }
    void SetAnchors(Vector2 min, Vector2 max);
    void SetSizeDelta(Vector2 delta);

    // The pivot, a fraction of the own size, is the point that is placed and turned about.
    Vector2 pivot() const { return ownPivot; }
    void SetPivot(Vector2 pivot);
    Vector2 anchoredPosition() const;  // of the pivot, from its place between the anchors
    void SetAnchoredPosition(Vector2 position);
    Vector2 localPosition() const;  // of the pivot, from the parent's pivot
    void SetLocalPosition(Vector2 position);

    Vector2 size() const;
    float width() const { return size().x; }
    float height() const { return size().y; }
    void SetSize(Vector2 size);
    void SetWidth(float width) { SetSize({width, height()}); }
    void SetHeight(float height) { SetSize({width(), height}); }

    // At a corner or edge of the parent, given as a fraction: {0, 1} is the upper left. The distance leads inwards.
    void Pin(Vector2 corner, Vector2 distance, Vector2 size);
    // The whole parent but for these margins
    void Fill(float left, float bottom, float right, float top);
    void Fill(float margin = 0) { Fill(margin, margin, margin, margin); }

    Rect rect() const;                            // in its own space: the lower corner is -pivot * size
    std::array<Double3, 4> WorldCorners() const;  // lower left, upper left, upper right, lower right
    Rect WorldRect() const;                       // from the lower left corner to the upper right one
    Vector2 ToLocal(Vector2 screenPoint) const;
    bool Contains(Vector2 screenPoint) const;
    RectTransform* parent() const;

    void OnCreated() override { Place(); }
    void OnParentChanged(Keep keep) override;

private:
    friend class CanvasTree;
    void Place();
    void PlaceChildren();
    Vector2 ParentSize() const;
    Vector2 OriginInParent() const;

    Vector2 lowerAnchor{0.5f}, upperAnchor{0.5f}, ownPivot{0.5f}, addedSize{100};

    // As last placed in the parent
    bool placed = false;
    Vector2 placedSize{0};
    Vector2 origin{0};  // where the anchored position starts, seen from the parent's pivot
    int number = -1;    // in the CanvasTree
};
