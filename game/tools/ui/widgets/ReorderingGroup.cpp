/*
 * Lets an entry leave the list while the position indicator keeps a gap for it. Lift puts the
 * indicator at the entry's index and hangs the entry under heldHolder; Follow moves the entry,
 * shifts the indicator to the nearest slot and scrolls near the edges; Drop puts the entry where
 * the indicator stands. The group's `holding` allows one lifted entry at a time, and Follow and
 * Drop do nothing for any other.
 */
#include "game/tools/ui/widgets/ReorderingGroup.h"

#include <algorithm>

#include "engine/canvas/Canvas.h"
#include "engine/canvas/Layout.h"
#include "engine/frame/Clock.h"
#include "game/tools/ui/widgets/ScrollElement.h"
#include "game/tools/ui/widgets/UIButton.h"

DEFINE_FIELDS(ReorderingGroup, heldHolder, positionIndicator, layoutMode, holdOffset, elementsDifferInSize,
              extraElements, scrollElement, scrollHorizontal, scrollVertical, scrollSpeed, scrollAreaMargin)
COMPONENT(ReorderingGroup)
COMPONENT(ReorderElement)

namespace {
Vector2 PlaceOf(const RectTransform& rect) {
    const Double3 place = rect.transform().position();
    return {float(place.x), float(place.y)};
}
void PutAt(const RectTransform& rect, Vector2 place) { rect.transform().SetPosition({place.x, place.y, 0}); }
}

// The group

void ReorderingGroup::Add(ReorderElement& element) {
    elements.push_back(element);
    element.owner = this;
}

void ReorderingGroup::Remove(ReorderElement& element) {
    // An element that isn't in this group keeps its owner.
    if (std::erase(elements, &element)) element.owner = nullptr;
}

void ReorderingGroup::OnDisabled() {
    // Otherwise the entry would stay behind under heldHolder.
    if (holding) holding->Drop();
}

void ReorderingGroup::ActivatePositionIndicator(const RectTransform& place) {
    SceneObject& indicator = positionIndicator->object();
    indicator.SetActive(true);
    indicator.SetParent(&object());
    indicator.SetSiblingIndex(place.object().siblingIndex());
    positionIndicator->SetSize(place.size());
    // The gap gets the size of the entry in the layout too, so the others don't shift when it is
    // lifted.
    if (auto* item = indicator.Get<LayoutItem>()) item->width = place.width(), item->height = place.height();
    PutAt(*positionIndicator, PlaceOf(place));
}

void ReorderingGroup::DeactivatePositionIndicator() {
    positionIndicator->object().SetParent(object().parent());
    positionIndicator->object().SetActive(false);
}

// -1: the indicator stays where it is.
int ReorderingGroup::GetIndicatorSiblingIndex(const ReorderElement& held) const {
    const Vector2 place = PlaceOf(held.rect());
    if (elementsDifferInSize) return NearestSlot(place);
    // An entry must be nearer than the indicator itself to win: with the indicator 30 pixels away
    // and entries at 40 and 20, the second gives its index.
    float least = glm::distance(place, PlaceOf(*positionIndicator));
    int index = -1;
    for (const auto& element : elements) {
        const float distance = glm::distance(place, PlaceOf(element->rect()));
        if (element == &held || distance >= least) continue;
        least = distance;
        index = element->object().siblingIndex();
    }
    return index;
}

// With different sizes the gap's place depends on what stands before it, so each slot is tried
// out. One extra element and four entries, the held one included, give slots 1 to 4. The indicator
// is left at the last slot tried; the caller must move it to the result.
int ReorderingGroup::NearestSlot(Vector2 place) const {
    SceneObject& indicator = positionIndicator->object();
    int nearest = -1;
    float least = 0;
    for (int slot = extraElements; slot < extraElements + int(elements.size()); ++slot) {
        indicator.SetSiblingIndex(slot);
        Canvas::LayOut();
        const float distance = glm::distance(place, PlaceOf(*positionIndicator));
        if (nearest < 0 || distance < least) least = distance, nearest = slot;
    }
    return nearest;
}

void ReorderingGroup::ScrollTowards(Vector2 place) {
    if (!scrollElement) return;
    const Rect area = scrollElement->object().Get<RectTransform>()->parent()->WorldRect();
    const float margin = scrollAreaMargin * float(transform().scale().x);
    const auto towards = [&](float at, float from, float to) {
        // With an area from 100 to 500 and a margin of 50, 120 gives 1, 470 gives -1 and 300 gives
        // 0.
        return at < from + margin ? 1.0f : at > to - margin ? -1.0f : 0.0f;
    };
    const Vector2 direction(scrollHorizontal ? towards(place.x, area.x, area.right()) : 0,
                            scrollVertical ? towards(place.y, area.y, area.top()) : 0);
    const bool isNear = direction != Vector2(0);
    // The last direction is kept, so that scrolling can run out the same way after the pointer has
    // left the edge.
    if (isNear) scrollDirection = direction;

    constexpr float rampTime = 0.2f;  // seconds to full speed, and back
    const float seconds = float(Clock::unscaledFrameStep);
    // At 0.02 seconds a frame the share changes by 0.1, so full speed takes ten frames.
    scrollShare = std::clamp(scrollShare + (isNear ? 1 : -1) * seconds / rampTime, 0.0f, 1.0f);
    scrollElement->Move(scrollDirection * (scrollSpeed * seconds * scrollShare));
}

// An entry

RectTransform& ReorderElement::rect() const { return *object().Get<RectTransform>(); }

void ReorderElement::OnStart() {
    UIButton& button = *object().Get<UIButton>();
    button.onLongClick.Add(this, &ReorderElement::Lift);
    button.onHold.Add(this, [this](const HoldData& hold) { Follow(hold.position); });
    button.onUp.Add(this, &ReorderElement::Drop);
}

void ReorderElement::OnDestroyed() {
    if (!owner) return;
    // Must come before Remove, which clears the owner that Drop needs.
    Drop();
    owner->Remove(*this);
}

void ReorderElement::Lift() {
    if (!owner || owner->holding) return;
    owner->holding = this;
    owner->scrollDirection = {0, 0};
    owner->scrollShare = 0;
    // Must come before the change of parent, while the entry still has its index and size in the
    // list.
    owner->ActivatePositionIndicator(rect());
    object().SetParent(&owner->heldHolder->object());
    liftedFrom = PlaceOf(rect());
}

void ReorderElement::Follow(Vector2 pointer) {
    if (!IsHeld()) return;
    // In a row only x follows the pointer, in a column only y; the other stays as it was at
    // lifting.
    if (owner->layoutMode == ReorderLayoutMode::Horizontal) pointer.y = liftedFrom.y;
    if (owner->layoutMode == ReorderLayoutMode::Vertical) pointer.x = liftedFrom.x;
    PutAt(rect(), pointer + owner->holdOffset);
    const int slot = owner->GetIndicatorSiblingIndex(*this);
    if (slot >= 0) owner->positionIndicator->object().SetSiblingIndex(slot);
    owner->ScrollTowards(pointer);
}

void ReorderElement::Drop() {
    if (!IsHeld()) return;
    owner->holding = nullptr;
    const int slot = owner->positionIndicator->object().siblingIndex();
    object().SetParent(&owner->object());
    // Pushes the indicator one further, which then leaves the group, so the entry ends up exactly
    // in the gap. The listener is called last and finds the final order.
    object().SetSiblingIndex(slot);
    owner->DeactivatePositionIndicator();
    if (owner->onReorder) owner->onReorder(*this);
}
