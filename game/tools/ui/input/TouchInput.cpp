/*
 * Reads touches, mouse buttons, wheel, hover and trigger zoom in a fixed order and passes them on
 * as calls to the elements. Press adds an entry to the shared list of pointers, Hold updates it
 * and Release removes it; a pointer belongs to the element it went down on, wherever it moves
 * later. Hold also gathers the movements per element in grips. TellDragsAndPinches turns these
 * into drags and zooms once all pointers are read, so several fingers on one element make one drag
 * a frame.
 */
#include "game/tools/ui/input/TouchInput.h"

#include <algorithm>
#include <vector>

#include "engine/frame/Clock.h"
#include "engine/input/Input.h"
#include "game/tools/core/scene/SceneState.h"
#include "game/tools/settings/Settings.h"
#include "game/tools/ui/input/TouchRaycaster.h"
#include "game/tools/ui/screens/ScreenInputs.h"
#include "game/tools/ui/screens/ScreenManager.h"
#include "game/tools/ui/widgets/UIButton.h"

namespace {
using Element = Ref<IScreenInputElement>;

constexpr double clickTime = 0.2, longClickTime = 0.45;  // seconds

// One finger or mouse button that is down. What it went down on may be gone, or nothing at all.
struct Pointer {
    int id;
    Element element;
    Vector2 start, last, delta{0};
    double startTime = Clock::unscaledTime;
    std::int64_t startFrame = Clock::frame;
    bool hasMoved = false, hadCompany = false;  // the latter: another one on the same element

    double age() const { return Clock::unscaledTime - startTime; }
    bool IsShort() const { return age() < clickTime || Clock::frame <= startFrame + 1; }  // also in a slow frame
    bool IsAwayFromStart(Vector2 position) const {
        // On a screen of 1920 x 1080 the limit is 3000 * 0.005 = 15.
        return glm::distance(position, start) > float(Screen::width() + Screen::height()) * 0.005f;
    }
};
std::vector<Pointer> pointers;
constexpr int leftButton = -1, rightButton = -2;  // fingers count from 0

// The pointers of one element that were held in this frame
struct Grip {
    Element element;
    Vector2 sum{0};
    std::vector<Pointer> held;
};
std::vector<Grip> grips;

Element hovered;

Pointer* Find(int id) {
    const auto found = std::find_if(pointers.begin(), pointers.end(), [&](const auto& one) { return one.id == id; });
    return found == pointers.end() ? nullptr : &*found;
}

// The view that another finger holds, where this one meets a bare panel: two that zoom land anywhere.
Element ViewBehind(const Element& hit) {
    const auto* panel = dynamic_cast<UIButton*>(hit.get());
    if (panel && panel->isBare)
        for (const Pointer& one : pointers)
            if (dynamic_cast<ScreenInputs*>(one.element.get())) return one.element;
    return hit;
}

// Keys, sliders and sticks follow the first that takes hold of them. Only the view behind them knows what two mean.
Element TakeHold(Vector2 position) {
    const Element element =
        ScreenManager::AreKeysCaptured() ? nullptr : ViewBehind(TouchRaycaster::GetElementAt(position));
    // The new pointer isn't in the list yet, so any count above 0 means that another one holds the
    // element.
    const bool isTaken = element && TouchInput::GetTouchesCountOnElement(*element) > 0;
    return isTaken && !dynamic_cast<ScreenInputs*>(element.get()) ? nullptr : element;
}

void Press(int id, Vector2 position) {
    // Each id stands in the list once; Find relies on it.
    std::erase_if(pointers, [&](const Pointer& one) { return one.id == id; });
    const Element element = TakeHold(position);
    // Entered before OnDown, so an element that counts its touches there finds this one included.
    // A pointer that met nothing is entered too, but Hold and Release then tell no one.
    pointers.push_back({id, element, position, position});
    if (!element) return;
    // Marks the earlier pointers as well as the new one: none of them can end as a click, even if
    // the others are let go first.
    if (TouchInput::GetTouchesCountOnElement(*element) > 1)
        for (Pointer& one : pointers) one.hadCompany |= one.element == element;
    element->OnDown({position});
}

void AddToGrip(const Pointer& pointer) {
    auto grip =
        std::find_if(grips.begin(), grips.end(), [&](const Grip& one) { return one.element == pointer.element; });
    if (grip == grips.end()) grip = grips.insert(grip, {pointer.element});
    grip->sum += pointer.delta;
    // A copy, so the grip keeps this frame's places and movements whatever happens to the list of
    // pointers afterwards.
    grip->held.push_back(pointer);
}

void Hold(int id, Vector2 position) {
    Pointer* pointer = Find(id);
    if (!pointer) return;
    pointer->delta = position - pointer->last;
    pointer->last = position;
    // A handler may make the element go away, so the reference is copied here and tested again
    // after OnHold.
    const Element element = pointer->element;
    if (!element) return;

    AddToGrip(*pointer);
    const bool startsToMove = !pointer->hasMoved && pointer->IsAwayFromStart(position);
    if (startsToMove) pointer->hasMoved = true;
    const double age = pointer->age();
    // True in the one frame in which the age passes 0.45 s. With a step of 0.016, an age of 0.46
    // counts, as 0.444 came before; at 0.476 the previous age is 0.46 and it no longer does.
    const bool isLongClick = !pointer->hasMoved && age > longClickTime &&
                             age - Clock::unscaledFrameStep <= longClickTime &&
                             TouchInput::GetTouchesCountOnElement(*element) == 1;
    element->OnHold({position, {pointer->delta}});
    if (startsToMove && element) element->OnMoveStart();
    if (isLongClick && element) element->OnLongClick({position});
}

void Release(int id, Vector2 position, bool cancelled = false) {
    const Pointer* pointer = Find(id);
    if (!pointer) return;
    const Element element = pointer->element;
    const bool inPlace = !cancelled && !pointer->hadCompany && !pointer->IsAwayFromStart(position),
               isShort = pointer->IsShort(), stayed = !pointer->hasMoved;
    // This ends the entry that pointer refers to, hence the copies above. It goes before OnUp, so
    // the element no longer counts this touch there.
    std::erase_if(pointers, [&](const Pointer& one) { return one.id == id; });
    // A tap of 0.1 s that ends in place sets the first flag, even if it strayed in between. A
    // press of 0.3 s over several frames sets the second, but only if it never strayed.
    if (element) element->OnUp({position, inPlace && isShort, inPlace && stayed && !isShort});
}

void ReadTouches() {
    for (const Touch& touch : Input::touches()) {
        if (touch.phase == TouchPhase::Ended || touch.phase == TouchPhase::Cancelled) {
            Release(touch.id, touch.position, touch.phase == TouchPhase::Cancelled);
            continue;
        }
        if (touch.phase == TouchPhase::Began) Press(touch.id, touch.position);
        // A touch that has just begun is held in the same frame too, with a movement of 0, since
        // Press set its last place to this position.
        Hold(touch.id, touch.position);
    }
}

void ReadMouseButton(int key, int id) {
    const Vector2 position = Input::mousePosition();
    // Release goes first, so a button let go and pressed again within one frame ends the old hold
    // before the new one starts.
    if (Input::WentUp(key)) Release(id, position);
    if (Input::WentDown(key)) Press(id, position);
    if (Input::IsHeld(key)) Hold(id, position);
}

// Below 1 when the two fingers move apart. Their next places are guessed from their last movement.
float PinchFactor(const Pointer& a, const Pointer& b) {
    const float now = glm::distance(a.last, b.last), next = glm::distance(a.last + a.delta, b.last + b.delta);
    // Fingers 100 apart that will be 110 apart give (100 / 110 - 1) * 1.5 + 1 = 0.86. Fingers on
    // the same spot give 1, which avoids a division by zero.
    return now > 0 && next > 0 ? std::max((now / next - 1) * 1.5f + 1, 0.1f) : 1;
}

void TellDragsAndPinches() {
    const auto told = std::exchange(grips, {});
    // The mean movement with its sign turned: two fingers that move by 10 and 20 give -15.
    for (const auto& [element, sum, held] : told)
        if (element) element->OnDrag({-sum / float(held.size())});
    for (const auto& [element, sum, held] : told) {
        // Touches are read before the mouse, so a mouse button on the same element stands at the
        // back and rules out a pinch.
        const bool byFingers = held.size() > 1 && held.back().id >= 0;
        if (!element || !byFingers) continue;
        // Of three or more fingers, the last two in the list make the pinch.
        const Pointer &a = held[held.size() - 2], &b = held.back();
        element->OnZoom({PinchFactor(a, b), (a.last + a.delta + b.last + b.delta) / 2.0f});
    }
}

void ReadWheel() {
    const float wheel = Input::wheel();
    if (wheel == 0) return;
    const Vector2 position = Input::mousePosition();
    // A button that listens to the wheel takes it whole, and the background doesn't zoom.
    if (UIButton* button = TouchRaycaster::GetScrollButtonAt(position)) return button->onScroll(-wheel);
    auto* background = dynamic_cast<ScreenInputs*>(TouchRaycaster::Lowest());
    const auto& manager = ScreenManager::main;
    // A wheel step of 1 gives 0.9, one of -1 gives 1.1. The lower limit keeps the factor positive
    // when the wheel spins fast.
    if (background && manager && manager->currentScreen && background->owner == manager->currentScreen)
        background->OnZoom({std::max(1 - 0.1f * wheel, 0.1f), position});
}

void ReadHover() {
    const Element now = TouchRaycaster::GetElementAt(Input::mousePosition());
    if (now == hovered) return;
    if (hovered) hovered->OnHoverExit();
    if (now) now->OnHoverEnter();
    hovered = now;
}

void ReadTriggerZoom() {
    const KeybindingSettings& pad = Settings::controllerBindings();
    // In the build scene the triggers zoom without enableTriggerZoom.
    if (!SceneState::IsBuildScene() && !pad.enableTriggerZoom.IsHeld()) return;
    // With a frame step of 1/60 s, cameraZoom[0] gives 1 + 6 / 60 = 1.1 and cameraZoom[1] gives
    // 0.9. Both held are told one after the other.
    for (const float sense : {1.0f, -1.0f}) {
        if (!pad.cameraZoom[sense > 0 ? 0 : 1].IsHeld()) continue;
        if (IScreenInputElement* background = TouchRaycaster::Lowest())
            background->OnZoom({1 + sense * 6 * float(Clock::frameStep), Input::mousePosition()});
    }
}
}

void TouchInput::GetInputs() {
    grips.clear();
    // Has to come before the reads below, which feed the backgrounds anew.
    for (IScreenInputElement* element : TouchRaycaster::Elements())
        if (auto* background = dynamic_cast<ScreenInputs*>(element)) background->ClearInputs();
    ReadTouches();
    ReadMouseButton(Key::MouseLeft, leftButton);
    ReadMouseButton(Key::MouseRight, rightButton);
    TellDragsAndPinches();
    ReadWheel();
    ReadHover();
    ReadTriggerZoom();
}

int TouchInput::GetTouchesCountOnElement(const IScreenInputElement& element) {
    return int(
        std::count_if(pointers.begin(), pointers.end(), [&](const Pointer& one) { return one.element == &element; }));
}
