// The six handles around a planned burn on the map: each pulls its change of speed one way. They lie around their
// middle as the camera sees their axes, and as far out where one points at the viewer.
// Places are canvas units from the middle.
#pragma once

#include <array>

#include "engine/math/Double3.h"
#include "engine/scene/ComponentType.h"

class Camera;
class RectTransform;
struct OrbitalFrame;

class AxisGizmo : public Component {
public:
    static AxisGizmo& AddTo(RectTransform& middle);

    // Pairs along the flight, across the orbit's plane and towards the planet. The odd ones lead backwards.
    static constexpr int axisCount = 6;
    static constexpr float length = 106;  // to each of them, or more

    // Every frame: how the axes of a burn at that place of the map are seen
    void UpdateVisibility(const Camera& camera, const Double3& place, const OrbitalFrame& frame);
    float GetReach(Vector2 side) const;  // how far its handles stand out to that side at rest, canvas units

    // Holding one. A touch moves it in whole steps.
    bool TrySelectAxis(Vector2 touch);
    void Move(Vector2 touch);
    void ReleaseAxis();
    bool holdingGizmo = false;
    int heldAxis = 0;
    float currentT = 0;                   // where the touch is on the held axis: 0 in the middle, 1 at the handle
    int GetDragDirection() const;         // 1 outwards, -1 back towards the middle, from where it was taken
    float CalculateDragDistance() const;  // canvas units
    Vector2 HeldTip() const { return heldTip; }  // where its handle was taken

private:
    struct Axis {
        Ref<RectTransform> line, handle;
        Vector2 tip{0};
        float moved = 0;  // by the touch, in lengths
    };
    void AddAxis(RectTransform& middle, int number);
    float GetLength(int number) const;
    void Place(const Axis& axis) const;

    std::array<Axis, axisCount> axes;
    Vector2 heldTip{0};
    float initialT = 0;
};
