/*
 * Keeps one chosen element and moves or presses it by keys and gamepad. ReadInput reads the held
 * direction, decides whether a step is due and calls Move, which first offers the step to the
 * element itself and otherwise looks for the nearest other one. The choice, the guided mode and
 * the timing of repeats last from frame to frame. A choice that has stopped running counts as
 * none.
 */
#include "game/tools/ui/screens/Focus.h"

#include <utility>

#include "engine/canvas/Mask.h"
#include "engine/canvas/RectTransform.h"
#include "engine/frame/Clock.h"
#include "engine/input/Input.h"
#include "engine/scene/Scene.h"
#include "game/tools/ui/screens/ScreenManager.h"
#include "game/tools/ui/screens/SteersBehindScreen.h"
#include "game/tools/ui/widgets/ScrollElement.h"

COMPONENT(SteersBehindScreen)

namespace {
Ref<Selectable> selected;
bool isGuided = false;  // by keys: each screen that opens has its first choice ready

const Component& ComponentOf(const Selectable& element) { return dynamic_cast<const Component&>(element); }
Vector2 CentreOf(const Selectable& element) {
    const auto* rect = ComponentOf(element).object().Get<RectTransform>();
    return rect ? rect->WorldRect().centre() : Vector2(0);
}

bool IsSteering() {
    const auto& manager = ScreenManager::main;
    return manager && manager->currentScreen && manager->currentScreen->object().Get<SteersBehindScreen>();
}

Vector2 HeldDirection() {
    const auto towards = [steers = IsSteering()](int key, const char* stick, const char* pad, float sense) {
        const bool isAsked = !steers && (Input::IsHeld(key) || Input::Axis(stick) * sense > 0.5f);
        return isAsked || Input::Axis(pad) * sense > 0.5f ? sense : 0;
    };
    // Opposite keys held together add up to 0.
    const float x = towards(Key::Right, "Horizontal", "Horizontal D-Pad", 1) +
                    towards(Key::Left, "Horizontal", "Horizontal D-Pad", -1);
    const float y =
        towards(Key::Up, "Vertical", "Vertical D-Pad", 1) + towards(Key::Down, "Vertical", "Vertical D-Pad", -1);
    // One axis at a time: in a diagonal push the horizontal part wins.
    return x != 0 ? Vector2(x, 0) : Vector2(0, y);
}

// In a list that scrolls
void Reveal(const Selectable& element) {
    const SceneObject& object = ComponentOf(element).object();
    if (auto* list = object.GetAbove<ScrollElement>()) list->Reveal(*object.Get<RectTransform>());
}

// Only the list that the choice is in scrolls along with it.
bool IsOutOfReach(const Selectable& element, const Selectable& from) {
    const SceneObject& object = ComponentOf(element).object();
    // A masked element can still be chosen if it shares the list of the present choice, since
    // Reveal then scrolls to it.
    return Mask::Hides(object, CentreOf(element)) &&
           object.GetAbove<ScrollElement>() != ComponentOf(from).object().GetAbove<ScrollElement>();
}

// What lies straight ahead goes before what is nearer but off to the side.
Selectable* Nearest(const Selectable& from, Vector2 direction) {
    Selectable* nearest = nullptr;
    float least = 1e30f;
    for (Selectable* element : Scenes::FindAll<Selectable>()) {
        if (element == &from || !element->IsSelectable() || !ComponentOf(*element).IsRunning()) continue;
        const Vector2 way = CentreOf(*element) - CentreOf(from);
        const float ahead = glm::dot(way, direction), aside = glm::length(way - ahead * direction);
        const float last = aside > 4 * ahead ? 10000 : 0;  // it lies beside rather than ahead
        // An element 100 ahead and 20 aside scores 160 and beats one 50 ahead and 60 aside, which
        // scores 230. One 10 ahead and 50 aside exceeds 4 * 10 and gets 10160, so it wins only
        // when nothing lies better.
        const float distance = ahead + 3 * aside + last;
        // What is level with the present choice or behind it is left out, whatever its distance.
        if (ahead > 1 && distance < least && !IsOutOfReach(*element, from)) least = distance, nearest = element;
    }
    return nearest;
}

// Where the screen wants to begin
void SelectFirst() {
    const auto& manager = ScreenManager::main;
    const auto screen = manager ? manager->currentScreen : Ref<MenuScreen>();
    if (screen && screen->buttonToSelect) Focus::Select(screen->buttonToSelect->Get<Selectable>());
}
}

Selectable* Focus::Selected() { return selected && ComponentOf(*selected).IsRunning() ? selected.get() : nullptr; }

void Focus::Select(Selectable* element) {
    // The old choice hears of its end before the new one is told, and only if it still runs.
    if (Selected()) selected->OnDeselect();
    selected = element;
    if (element) element->OnSelect();
}

void Focus::Move(Vector2 direction) {
    Selectable* from = Selected();
    if (!from) SelectFirst();
    else if (!from->OnMove(direction)) {
        if (Selectable* next = Nearest(*from, direction)) Select(next), Reveal(*next);
    }
}

// A direction that stays pressed works again and again after a moment.
void Focus::ReadInput() {
    static Vector2 before{0};
    static double nextMove = 0;
    constexpr double patience = 0.4, pause = 0.1;
    const bool types = Input::IsTextEdited();
    const Vector2 direction = types ? Vector2(0) : HeldDirection();  // the push that ends the typing leads on
    // A held direction moves at once, after 0.4 s and then about every 0.1 s. Letting go is a
    // change as well, so the next push is new and needn't wait.
    const bool isNew = direction != std::exchange(before, direction), isDue = isNew || Clock::unscaledTime >= nextMove;
    if (isDue) nextMove = Clock::unscaledTime + (isNew ? patience : pause);
    // Stands after the timing, so a direction held while keys are captured is already known
    // afterwards and isn't taken for a new push.
    if (types || ScreenManager::AreKeysCaptured()) return;
    const bool moves = isDue && direction != Vector2(0);
    const bool isEntered = Input::WentDown(Key::Return) || Input::WentDown(Key::KeypadEnter);
    const bool isPadded = Input::WentDown(Key::Gamepad0), submits = isPadded || (isEntered && !IsSteering());
    // Read before anything is chosen below: the gamepad press that finds no choice then shows the
    // first one, and a later press submits it.
    const bool needsFirst = !Selected() && !IsSteering();
    if (needsFirst && isGuided) SelectFirst();
    if (moves) Move(direction);
    if (isPadded && needsFirst) SelectFirst();  // seen before it is pressed
    else if (Selectable* element = submits ? Selected() : nullptr) element->OnSubmit();
    // A click or touch ends the guided mode, so screens opened by pointer show no choice until a
    // key step or the gamepad button asks for one.
    if (Input::WentDown(Key::MouseLeft) || !Input::touches().empty()) isGuided = false;
    else if (moves || isPadded) isGuided = true;
}
