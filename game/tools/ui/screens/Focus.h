// The element that keyboard and gamepad work on. Arrows, D-pad and left stick move the choice to the nearest one
// in that direction; Return or the lower gamepad button presses it. Pointers choose nothing.
// Where the game runs on behind the screen, stick, arrows and Return steer: D-pad and lower button alone choose.
#pragma once

#include "engine/math/Double3.h"
#include "engine/scene/Ref.h"

// For components that can be chosen
class Selectable {
public:
    virtual ~Selectable() = default;
    virtual bool IsSelectable() const { return true; }
    virtual void OnSelect() {}
    virtual void OnDeselect() {}
    virtual bool OnMove(Vector2) { return false; }  // true: it used the step itself, as sliders do
    virtual void OnSubmit() {}
};

class Focus {
public:
    static void Select(Selectable* element);  // none: nothing is chosen
    static Selectable* Selected();
    static void Move(Vector2 direction);  // {1, 0} is to the right
    static void ReadInput();              // once a frame, by the screen manager
};
