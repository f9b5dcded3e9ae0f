/*
 * Lays six handles around a point of the map and turns a touch into a pull along one of them.
 * UpdateVisibility projects the axes each frame and stores their tips, which picking, reach and
 * drawing all use. A pull runs through TrySelectAxis, Move and ReleaseAxis, and its effect on the
 * handle shows at the next UpdateVisibility.
 */
#include "game/screens/map/burns/AxisGizmo.h"

#include <algorithm>
#include <cmath>

#include "engine/graphics/Camera.h"
#include "engine/math/Rotation.h"
#include "game/screens/map/MapSpace.h"
#include "game/space/planning/LocalDeltaV.h"
#include "game/tools/ui/Make.h"

COMPONENT(AxisGizmo)

namespace {
constexpr float handleSize = 56, iconSize = 40, lineStart = 30, lineEnd = 74, lineWidth = 6;
constexpr float pickDistance = 36;   // from the axis to the touch
constexpr float stepSize = 0.01f;    // lengths
constexpr float leastSeen = 0.001f;  // pixels: where less is seen of an axis, its handle stays where it was

struct AxisLook {
    const char *icon, *name;
    Colour colour;
};
// The order matters: UpdateVisibility and the code that applies a pull take the axis from the pair
// a number is in, and odd numbers point backwards.
constexpr AxisLook looks[] = {
    {"prograde", "Pull Prograde", Look::amber},  {"retrograde", "Pull Retrograde", Look::amber},
    {"normal", "Pull Normal", Look::violet},     {"anti-normal", "Pull Anti-Normal", Look::violet},
    {"radial-in", "Pull Radial In", Look::mint}, {"radial-out", "Pull Radial Out", Look::mint}};

// Where a touch is on the way from the middle to the tip
float ShareOf(Vector2 touch, Vector2 tip) { return glm::dot(touch, tip) / glm::dot(tip, tip); }
}

AxisGizmo& AxisGizmo::AddTo(RectTransform& middle) {
    AxisGizmo& made = middle.object().Add<AxisGizmo>();
    for (int i = 0; i < axisCount; ++i) made.AddAxis(middle, i);
    return made;
}

void AxisGizmo::AddAxis(RectTransform& middle, int number) {
    const auto& [icon, name, colour] = looks[number];
    RectTransform& line = Make::Image(middle, Sprite::Disc(), colour).rect();
    line.Pin(Corner::centre, {0, 0}, {lineEnd - lineStart, lineWidth});
    RectTransform& handle = Make::Image(middle, Sprite::Disc(), Look::glass).rect();
    handle.Pin(Corner::centre, {0, 0}, {handleSize, handleSize});
    handle.object().name = name;
    Make::Icon(handle, icon, iconSize).colour = colour;
    // The first tip must not be zero: UpdateVisibility normalizes it while its axis cannot be
    // seen.
    axes[number] = {line, handle, Vector2(number % 2 ? -length : length)};
}

void AxisGizmo::UpdateVisibility(const Camera& camera, const Double3& place, const OrbitalFrame& frame) {
    const double near = Double3::Distance(place, camera.transform().position()) * 0.01;
    const auto middle = MapSpace::ToScreen(place);
    for (int i = 0; i < axisCount; ++i) {
        Axis& axis = axes[i];
        const Vector3& forwards = i < 2 ? frame.prograde : i < 4 ? frame.normal : frame.radial;
        const Double3 direction = Double3(forwards) * (i % 2 ? -1 : 1);
        const auto beside = MapSpace::ToScreen(place + direction * near);
        const Vector2 way = middle && beside ? *beside - *middle : Vector2(0);
        axis.tip = glm::normalize(glm::length(way) > leastSeen ? way : axis.tip) * length;
        // GetLength reads the tips of lower numbers, so those must already be this frame's.
        axis.tip *= GetLength(i) / length;
        Place(axis);
    }
}

// Axes that look alike from here would hide each other: the later one stands further out.
float AxisGizmo::GetLength(int number) const {
    constexpr float apart = handleSize + 6;
    float reach = length;
    const Vector2 direction = glm::normalize(axes[number].tip);
    for (int i = 0; i < number; ++i) {
        if (glm::distance(axes[i].tip, direction * reach) >= apart) continue;
        const float beside = glm::dot(axes[i].tip, direction), aside = glm::length(axes[i].tip - direction * beside);
        // Goes to where the ray leaves a circle of 62 around the earlier handle. With one at 106
        // in the same direction, beside is 106 and aside 0, which gives 168.
        reach = std::max(reach, beside + std::sqrt(std::max(apart * apart - aside * aside, 0.f)));
    }
    return reach;
}

float AxisGizmo::GetReach(Vector2 side) const {
    float reach = length;
    for (const Axis& axis : axes) reach = std::max(reach, glm::dot(axis.tip, side));
    return reach + handleSize / 2;
}

void AxisGizmo::Place(const Axis& axis) const {
    const float rest = glm::length(axis.tip), reach = rest * std::max(1 + axis.moved, 0.f);
    const Vector2 direction = axis.tip / rest;
    // The start moves out twice as fast as the handle. At rest 106 the line runs from 30 to 74; at
    // 168 it starts at 154, past the nearer handle's edge at 134, and has no length until the
    // handle is pulled.
    const float start = lineStart + 2 * (rest - length), end = std::max(reach - length + lineEnd, start);
    axis.handle->SetAnchoredPosition(direction * reach);
    axis.line->SetAnchoredPosition(direction * (start + end) / 2.f);
    axis.line->SetWidth(end - start);
    axis.line->transform().SetLocalRotation(
        AngleAxis(std::atan2(direction.y, direction.x) / degrees, Double3::forward));
}

bool AxisGizmo::TrySelectAxis(Vector2 touch) {
    float best = pickDistance;
    int chosen = -1;
    for (int i = 0; i < axisCount; ++i) {
        const Vector2 tip = axes[i].tip;
        // The clamp measures a touch beyond the handle from the tip, and one behind the middle
        // from the middle.
        const float distance = glm::length(tip * std::clamp(ShareOf(touch, tip), 0.f, 1.f) - touch);
        if (distance < best) best = distance, chosen = i;
    }
    if (chosen < 0) return false;
    heldAxis = chosen;
    holdingGizmo = true;
    // Frozen, because UpdateVisibility may turn the tips during the pull, which would then seem to
    // move the touch.
    heldTip = axes[chosen].tip;
    initialT = currentT = ShareOf(touch, heldTip);
    return true;
}

void AxisGizmo::Move(Vector2 touch) {
    // Rounding against currentT rather than the last touch loses no slow movement: from 0.90, a
    // touch at 1.034 steps by 0.13 and the remaining 0.004 counts next time.
    const float step = stepSize * std::nearbyint((ShareOf(touch, heldTip) - currentT) / stepSize);
    currentT += step;
    axes[heldAxis].moved += step;
}

void AxisGizmo::ReleaseAxis() {
    axes[heldAxis].moved = 0;
    holdingGizmo = false;
}

// Not moved yet counts as outwards.
int AxisGizmo::GetDragDirection() const { return axes[heldAxis].moved >= 0 ? 1 : -1; }
float AxisGizmo::CalculateDragDistance() const { return glm::length(heldTip) * std::abs(currentT - initialT); }
