// The measures of a wing and the five handles that pull at them. x runs along the chord, towards the leading edge,
// y along the span from the root, z across.
#pragma once

#include <functional>
#include <vector>

#include "engine/math/Double3.h"
#include "game/ships/parts/shapes/ShapeAnchor.h"

class SceneObject;
struct MeshData;
struct SavedValue;

struct WingShape {
    float width = 5;
    float base_Forward = 2, base_Backward = -1, tip_Forward = 0.5f, tip_Backward = -1;
    float maxWidth = 40, maxLengthBase = 16, maxLengthTip = 8;  // as far as the handles go

    float baseSize() const { return base_Forward - base_Backward; }
    float tipSize() const { return tip_Forward - tip_Backward; }

    // In this order. Each changes one measure.
    enum Handle { RootTrailing, RootLeading, TipLeading, TipTrailing, Span };
    static constexpr int handles = 5;
    void Pull(Handle handle, float step);
    Vector3 PlaceOf(Handle handle) const;
    static Vector3 DirectionOf(Handle handle);

    void LaySheets(MeshData& mesh) const;  // the skin of the wing, from root to tip

    bool IsWing() const { return width > 0 && baseSize() > 0 && tipSize() > 0; }
    std::vector<SavedValue> SavedMeasures();  // what every save of a wing begins with
};

// On the object that draws the wing. `pull` finds the same wing on another part.
std::vector<ShapeAnchor> AnchorsOf(const WingShape& wing, const SceneObject& object,
                                   const std::function<void(Part&, WingShape::Handle, float)>& pull);
