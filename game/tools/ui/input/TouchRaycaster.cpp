/*
 * Keeps the list of enabled screen elements and finds the one that a point hits. Elements enter
 * and leave through OnEnabled and OnDisabled, and Elements sorts the list when something was
 * registered or the canvas tree has changed. The searches walk it from the front, so the first
 * match is the topmost.
 */
#include "game/tools/ui/input/TouchRaycaster.h"

#include <algorithm>

#include "engine/canvas/CanvasTree.h"
#include "engine/canvas/Mask.h"
#include "game/tools/ui/widgets/UIButton.h"

namespace {
std::vector<IScreenInputElement*> elements;
bool inOrder = true;
unsigned orderedTree = 0;

void PutInOrder() {
    struct Place {
        int priority, order;
        IScreenInputElement* element;
    };
    static std::vector<Place> places;
    places.clear();
    // Priority and draw order are read once per element here, not at each comparison. Higher
    // priority goes first, then the later drawn.
    for (IScreenInputElement* element : elements)
        places.push_back({element->Priority(), element->DrawOrder(), element});
    std::stable_sort(places.begin(), places.end(), [](const Place& a, const Place& b) {
        return a.priority != b.priority ? a.priority > b.priority : a.order > b.order;
    });
    std::transform(places.begin(), places.end(), elements.begin(), [](const Place& place) { return place.element; });
}
}

const std::vector<IScreenInputElement*>& TouchRaycaster::Elements() {
    // Called for its effect, before the version is compared; the result isn't needed.
    CanvasTree::All();
    if (!inOrder || orderedTree != CanvasTree::version()) PutInOrder();
    inOrder = true;
    orderedTree = CanvasTree::version();
    return elements;
}

IScreenInputElement* TouchRaycaster::GetElementAt(Vector2 position) {
    for (IScreenInputElement* element : Elements())
        if (element->IsInside(position) && !Mask::Hides(element->object(), position)) return element;
    return nullptr;
}

UIButton* TouchRaycaster::GetScrollButtonAt(Vector2 position) {
    for (IScreenInputElement* element : Elements())
        if (auto* button = dynamic_cast<UIButton*>(element))
            if (button->onScroll.ListenerCount() > 0 && button->IsInside(position)) return button;
    return nullptr;
}

// Elements has to run first: it sorts the very list whose end is read here.
IScreenInputElement* TouchRaycaster::Lowest() { return Elements().empty() ? nullptr : elements.back(); }

void TouchRaycaster::Register(IScreenInputElement& element) {
    elements.push_back(&element);
    inOrder = false;
}

// Removing one leaves the others in order, so no new sort is asked for.
void TouchRaycaster::Unregister(IScreenInputElement& element) { std::erase(elements, &element); }

void IScreenInputElement::OnEnabled() { TouchRaycaster::Register(*this); }
void IScreenInputElement::OnDisabled() { TouchRaycaster::Unregister(*this); }
int IScreenInputElement::DrawOrder() const { return CanvasTree::NumberOf(object()); }
