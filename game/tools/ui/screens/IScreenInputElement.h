// Whatever fingers and the mouse can touch. Places and movements are pixels, y up.
// A pointer belongs to the element it went down on until it goes up, wherever it wanders.
#pragma once

#include "engine/math/Double3.h"
#include "engine/scene/Component.h"

struct DragData {
    Vector2 delta{0};
};
struct DownData {
    Vector2 position{0};
};
struct HoldData {
    Vector2 position{0};
    DragData drag;
};
struct LongClickData {
    Vector2 position{0};
};
struct ClickData {
    Vector2 position{0};
    bool isClick = false;              // short and in place
    bool isStationaryRelease = false;  // it never moved, but long
    bool isRelease = true;             // false: the button was switched off or destroyed under the pointer
};
struct ZoomData {
    float factor = 1;  // of the viewer's distance: below 1 comes closer
    Vector2 position{0};
};

class IScreenInputElement : public Component {
public:
    // Who is hit: the highest priority, then what is drawn on top
    virtual bool IsInside(Vector2 position) const = 0;
    virtual int Priority() const { return 0; }
    virtual int DrawOrder() const;

    virtual void OnDown(const DownData&) {}
    virtual void OnHold(const HoldData&) {}  // every frame, the first one included
    virtual void OnMoveStart() {}            // once, when it is clear that this is no click
    virtual void OnLongClick(const LongClickData&) {}
    virtual void OnUp(const ClickData&) {}
    virtual void OnDrag(const DragData&) {}  // once a frame: against the mean movement of all pointers on it
    virtual void OnZoom(const ZoomData&) {}
    virtual void OnHoverEnter() {}
    virtual void OnHoverExit() {}

    // Whoever overrides these calls them too.
    void OnEnabled() override;
    void OnDisabled() override;
};
