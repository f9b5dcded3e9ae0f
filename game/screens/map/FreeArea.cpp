/*
 * Finds the rectangles of the visible HUD panels and works out from them what part of the screen
 * is free. Panels walks the tree below FlightUI with Collect on every call, so the answers always
 * fit what shows at that moment. The other methods are built on it and count only the panels of
 * the flight, not those of the map.
 */
#include "game/screens/map/FreeArea.h"

#include <algorithm>

#include "engine/canvas/ImageElement.h"
#include "engine/canvas/RectTransform.h"
#include "engine/input/Input.h"
#include "game/screens/flight/FlightUI.h"
#include "game/screens/map/SelectionMenu.h"
#include "game/screens/map/burns/ManeuverEditor.h"
#include "game/tools/ui/FreePlace.h"

namespace {
bool IsAtFoot(const Rect& panel) { return panel.centre().y < float(Screen::height()) / 2; }
// Shared edges count, so an area without width, like the one in Middle, works too.
bool IsAboveOrBelow(const Rect& a, const Rect& b) { return a.x <= b.right() && b.x <= a.right(); }

// Hidden branches are skipped whole. From a selection menu or maneuver editor downwards, only
// images with blur are panels; elsewhere any image that isn't fully transparent is. Below a panel
// the search ends, as its own rectangle stands for its children.
void Collect(const SceneObject& element, std::vector<Rect>& panels, FreeArea::Whose whose, bool isOfMap = false) {
    if (!element.activeSelf()) return;
    if (element.Get<SelectionMenu>() || element.Get<ManeuverEditor>()) {
        if (whose == FreeArea::OfFlight) return;
        isOfMap = true;
    }
    const auto* image = element.Get<ImageElement>();
    const bool isPanel = image && (isOfMap ? image->showsBlur : image->colour.a > 0);  // rings and handles are small
    if (isPanel) return panels.push_back(image->rect().WorldRect());
    for (int i = 0; i < element.childCount(); ++i) Collect(element.child(i), panels, whose, isOfMap);
}
}

std::vector<Rect> FreeArea::Panels(Whose whose) {
    std::vector<Rect> panels;
    if (FlightUI::main) Collect(FlightUI::main->object(), panels, whose);
    return panels;
}

bool FreeArea::IsFree(const Rect& area) { return FreePlace::IsFree(area, Panels(OfFlight)); }

float FreeArea::FootBelow(const Rect& area) {
    float foot = 0;
    for (const Rect& panel : Panels(OfFlight))
        if (IsAtFoot(panel) && IsAboveOrBelow(panel, area)) foot = std::max(foot, panel.top());
    return foot;
}

Vector2 FreeArea::Middle() {
    const float width = float(Screen::width()), height = float(Screen::height());
    const Rect middle{width / 2, 0, 0, height};
    float foot = 0, head = height;
    for (const Rect& panel : Panels(OfFlight)) {
        if (!IsAboveOrBelow(panel, middle)) continue;
        if (IsAtFoot(panel)) foot = std::max(foot, panel.top());
        else head = std::min(head, panel.y);
    }
    // On a screen 1080 high, with a panel up to 200 at the foot and one from 900 at the head, this
    // is 550 / 1080, about 0.51. Without panels it is 0.5.
    return {0.5f, (foot + head) / 2 / height};
}
