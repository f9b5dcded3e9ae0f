/*
 * Slides a rectangle by writing its local position and reads that back as a part of the free way,
 * so no second scroll value has to be kept in step. Drags, wheel turns and Reveal end in Move,
 * which lets it be pulled a little past an end. While no press holds it, OnLateFrame springs it
 * back and lets it run on. The start placement comes after both and overrules them for three
 * frames.
 */
#include "game/tools/ui/widgets/ScrollElement.h"

#include <algorithm>
#include <cmath>

#include "engine/canvas/RectTransform.h"
#include "engine/frame/Clock.h"
#include "engine/math/Motion.h"
#include "game/tools/ui/widgets/UIButton.h"

DEFINE_FIELDS(ScrollElement, clampType, horizontal, vertical, border, startPivot, backupPivot, momentumDecayTime,
              resetPositionAtStart, resetPositionAtEnable, button, subscribeToAllChildButtons, autoSubscribeMouseScroll,
              bar)
COMPONENT(ScrollElement)

namespace {
constexpr float band = 100;  // units that it can be pulled past an end

// From the parent's lower left corner to the element's, whatever the pivots; SetPosition is the
// inverse.
Vector2 OffsetOf(const RectTransform& rect) {
    const RectTransform& frame = *rect.parent();
    return rect.localPosition() - (rect.pivot() * rect.size() - frame.pivot() * frame.size());
}

// The further it is past an end, the less it follows.
float Stretch(float old, float next, float margin) {
    if (next >= 0 && next <= 1) return next;
    // With a margin of 0.1, a pull from 0 to -0.05 has half the margin left, so half of it counts:
    // -0.025.
    const float free = next < 0 ? (next + margin) / margin : (1 + margin - next) / margin;
    return std::clamp(old + (next - old) * std::clamp(free, 0.0f, 1.0f), -margin, 1 + margin);
}
}

RectTransform& ScrollElement::rect() const { return *object().Get<RectTransform>(); }

void ScrollElement::OnStart() {
    if (button) RegisterScrolling(*button);
    if (subscribeToAllChildButtons) object().ForEachBelow<UIButton>([&](UIButton& child) { RegisterScrolling(child); });
    if (resetPositionAtStart) resetFrames = 3;
}

void ScrollElement::OnEnabled() {
    if (resetPositionAtEnable) resetFrames = 3;
}

void ScrollElement::RegisterScrolling(UIButton& button, std::function<bool()> condition) {
    button.onDown.Add(this, [this] { ++holding; });
    button.onUp.Add(this, [this] { --holding; });
    button.onHold.Add(this, [this, condition = std::move(condition)](const HoldData& hold) {
        if (!condition || condition()) Drag(hold.drag.delta);
    });
    if (autoSubscribeMouseScroll) button.onScroll.Add(this, [this](float turn) { Move({50 * turn, 50 * turn}); });
}

// Place

Vector2 ScrollElement::FreeMoveSpace() const {
    // A list 1000 high behind a frame of 400 with a border of 20 has 580 units to go; a handle of
    // 100 in a track of 400 has 280. Zero or less means no way to go.
    if (clampType == ClampType::None) return {0, 0};
    const Vector2 larger = rect().size() - rect().parent()->size();
    return (clampType == ClampType::Mask ? larger : -larger) - Vector2(float(border));
}

Vector2 ScrollElement::PercentPosition() const {
    const Vector2 space = FreeMoveSpace(), offset = OffsetOf(rect());
    const Vector2 way = (clampType == ClampType::Mask ? -offset : offset) - Vector2(float(border));
    return {space.x != 0 ? way.x / space.x : 0, space.y != 0 ? way.y / space.y : 0};
}

void ScrollElement::SetPercentPosition(Vector2 percent) {
    if (clampType == ClampType::None) return;
    const Vector2 way = percent * FreeMoveSpace() + Vector2(float(border));
    SetPosition(rect(), clampType == ClampType::Mask ? -way : way);
}

void ScrollElement::SetPosition(RectTransform& rect, Vector2 offset) {
    const RectTransform& frame = *rect.parent();
    rect.SetLocalPosition(offset + rect.pivot() * rect.size() - frame.pivot() * frame.size());
}

void ScrollElement::Reset() {
    // With a clamp type, the next three late frames put it at its start pivot; without one
    // ApplyStart changes nothing and the zero position stays.
    resetFrames = 3;
    SetPercentPosition({0, 0});
    rect().SetLocalPosition({0, 0});
}

// Moving

void ScrollElement::Drag(Vector2 screenDelta) {
    const Double3 delta = rect().parent()->transform().VectorToLocal({screenDelta.x, screenDelta.y, 0});
    DragDirect({float(delta.x), float(delta.y)});
}

void ScrollElement::DragDirect(Vector2 delta) {
    // The last step of a drag sets the speed of the run: 12 units in 0.02 seconds give 600 per
    // second.
    if (Clock::unscaledFrameStep > 0) velocity = delta / float(Clock::unscaledFrameStep);
    Move(delta);
}

// Moves without limits first, then measures where that led and writes back the limited place. The
// band becomes a part of the way, 0.2 for a space of 500. Without a clamp type the free move
// stands.
void ScrollElement::Move(Vector2 delta) {
    const Vector2 before = PercentPosition(), space = FreeMoveSpace();
    rect().SetLocalPosition(rect().localPosition() + delta * Vector2(horizontal, vertical));
    const Vector2 after = PercentPosition();
    const auto limit = [&](int axis) {
        return space[axis] > 0 ? Stretch(before[axis], after[axis], band / space[axis]) : backupPivot[axis];
    };
    SetPercentPosition({limit(0), limit(1)});
    if (holding > 0 && onScroll) onScroll();
}

void ScrollElement::Reveal(const RectTransform& element) {
    const Rect frame = rect().parent()->WorldRect(), place = element.WorldRect();
    const auto missing = [](float from, float to, float lower, float upper) {
        return from < lower ? lower - from : to > upper ? upper - to : 0;
    };
    const Vector2 way(missing(place.x, place.right(), frame.x, frame.right()),
                      missing(place.y, place.top(), frame.y, frame.top()));
    const Double3 delta = rect().parent()->transform().VectorToLocal({way.x, way.y, 0});
    velocity = {0, 0};
    if (way != Vector2(0)) Move({float(delta.x), float(delta.y)});
}

// Every frame

void ScrollElement::OnLateFrame() {
    const float seconds = float(Clock::unscaledFrameStep);
    if (holding == 0) SpringBack(seconds), RunOn(seconds);
    if (resetFrames > 0) ApplyStart();
    if (bar) ShowBar();
}

void ScrollElement::SpringBack(float seconds) {
    const Vector2 space = FreeMoveSpace(), before = PercentPosition();
    Vector2 now = before;
    bool fits = false;  // then it lies where it began, also when it has shrunk since
    for (const int axis : {0, 1}) {
        // With a space of exactly 0 PercentPosition gives 0 wherever it lies, so comparing with
        // before is not enough and fits forces the write.
        if ((axis == 0 ? horizontal : vertical) && space[axis] <= 0) now[axis] = backupPivot[axis], fits = true;
        const float goal = std::clamp(now[axis], 0.0f, 1.0f), past = std::abs(now[axis] - goal);
        if (past == 0 || space[axis] <= 0) continue;
        // The time grows with the distance past the end: 100 units give 0.25 seconds, 50 give half
        // of that.
        now[axis] = SmoothDamp(now[axis], goal, springVelocity[axis], past * 0.25f * space[axis] / band, seconds);
    }
    if (fits || now != before) SetPercentPosition(now);
}

// It slows down before it moves, so that it comes to rest at the same place at any frame rate.
void ScrollElement::RunOn(float seconds) {
    if (momentumDecayTime <= 0 || glm::dot(velocity, velocity) <= 1) return;
    // With a decay time of 0.1, a step of 0.02 turns 600 units per second into 500. All steps
    // together approach speed times decay time, here 60 units.
    velocity /= 1 + seconds / momentumDecayTime;
    Move(velocity * seconds);
}

void ScrollElement::ApplyStart() {
    --resetFrames;
    const Vector2 space = FreeMoveSpace();
    SetPercentPosition({space.x > 0 ? startPivot.x : backupPivot.x, space.y > 0 ? startPivot.y : backupPivot.y});
}

void ScrollElement::ShowBar() const {
    // A frame of 400 on a list of 1000 sees 0.4 of it; halfway, the bar reaches from 0.3 to 0.7.
    const float seen = std::min(rect().parent()->height() / std::max(rect().height(), 1.0f), 1.0f);
    const float from = std::clamp(PercentPosition().y, 0.0f, 1.0f) * (1 - seen);
    bar->SetAnchors({1, from}, {1, from + seen});
    bar->object().SetActive(seen < 1);
}
