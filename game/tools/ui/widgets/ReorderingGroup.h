// A list whose entries the player can put in another order: a long click lifts one out, it follows the pointer,
// the others make room, and it falls into place when it is let go.
#pragma once

#include <functional>
#include <vector>

#include "engine/math/Double3.h"
#include "engine/scene/Component.h"

class RectTransform;
class ReorderElement;
class ScrollElement;

enum class ReorderLayoutMode { Free, Horizontal, Vertical };

// On the row, column or grid that holds the entries
class ReorderingGroup : public Component {
public:
    static const FieldList& Fields();
    Ref<RectTransform> heldHolder;                           // where the lifted entry hangs meanwhile
    Ref<RectTransform> positionIndicator;                    // keeps the place where it will land
    ReorderLayoutMode layoutMode = ReorderLayoutMode::Free;  // how it can move
    Vector2 holdOffset{0};                                   // from the pointer, pixels
    bool elementsDifferInSize = false;
    int extraElements = 0;  // children before the entries, such as a header

    // Near the edge of the visible part the list scrolls.
    Ref<ScrollElement> scrollElement;
    bool scrollHorizontal = false, scrollVertical = false;
    float scrollSpeed = 200, scrollAreaMargin = 0;  // units a second; units

    void Add(ReorderElement& element);
    void Remove(ReorderElement& element);
    std::function<void(ReorderElement&)> onReorder;  // after each drop

    void OnDisabled() override;

private:
    friend class ReorderElement;
    void ActivatePositionIndicator(const RectTransform& place);
    void DeactivatePositionIndicator();
    int GetIndicatorSiblingIndex(const ReorderElement& held) const;
    int NearestSlot(Vector2 place) const;  // lays the list out for each
    void ScrollTowards(Vector2 place);

    Ref<ReorderElement> holding;
    std::vector<Ref<ReorderElement>> elements;
    Vector2 scrollDirection{0};
    float scrollShare = 0;  // of the full speed
};

// On each entry, beside its button
class ReorderElement : public Component {
public:
    RectTransform& rect() const;
    bool IsHeld() const { return owner && owner->holding == this; }
    void OnStart() override;
    void OnDestroyed() override;

private:
    friend class ReorderingGroup;
    void Lift();
    void Follow(Vector2 pointer);
    void Drop();
    Ref<ReorderingGroup> owner;
    Vector2 liftedFrom{0};  // pixels
};
