/*
 * Makes the parts of the touch steering: a see-through stick with four marks, or a panel whose
 * keys are placed by cell. The panel takes the same place as the stick, so a caller can swap one
 * for the other.
 */
#include "game/screens/flight/controls/DirectionPad.h"

#include "game/tools/ui/input/Joystick.h"

namespace {
constexpr float keySize = 93;

void AddMarks(RectTransform& stick) {
    for (const Vector2 side : {Corner::top, Corner::bottom, Corner::left, Corner::right}) {
        RectTransform& mark = Make::Image(stick, Sprite::Disc(), Look::White(0.4f)).rect();
        // Top and bottom lie half way across. Their marks are 4 by 17 and moved by {0, 15}; those
        // at the sides are 17 by 4 and moved by {15, 0}.
        const bool isUpright = side.x == 0.5f;
        mark.Pin(side, Vector2(!isUpright, isUpright) * 15.0f, isUpright ? Vector2(4, 17) : Vector2(17, 4));
        mark.object().SetSiblingIndex(0);  // below the knob
    }
}
}

Joystick& DirectionPad::AddStick(RectTransform& area, const HudPlace& place) {
    Joystick& stick = Make::Stick(area);
    stick.object().Get<ImageElement>()->colour.a = 0.46f;  // the largest of all: the world shows through
    AddMarks(*stick.object().Get<RectTransform>());
    HudPlaces::Put(*stick.object().Get<RectTransform>(), place);
    return stick;
}

RectTransform& DirectionPad::AddTo(RectTransform& area) {
    return Make::Panel(area, HudPlaces::joystick.landscape, HudPlaces::joystick.portrait);
}

UIButton& DirectionPad::AddKey(RectTransform& pad, const char* icon, Vector2 cell) {
    UIButton& key = Make::Key(pad, icon);
    key.object().name = icon;
    // Cell {1, 2} starts at {93.5, 186.5}. Three cells take up 279.
    key.rect().Pin(Corner::topLeft, cell * keySize + Vector2(0.5f), Vector2(keySize));
    return key;
}
