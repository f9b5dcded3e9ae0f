// How fingers and mouse change a burn.
#include "game/screens/map/burns/ManeuverEditor.h"

#include <algorithm>
#include <cmath>

#include "engine/canvas/RectTransform.h"
#include "game/screens/map/burns/AxisGizmo.h"
#include "game/ships/players/Player.h"
#include "game/ships/players/PlayerController.h"
#include "game/space/planning/ManeuverNode.h"
#include "game/space/time/TimewarpManager.h"
#include "game/tools/ui/screens/ScreenInputs.h"

namespace {
constexpr float grabDistance = 45;  // canvas units around the middle
// Caps the exponent in PullRate, so that pulling further than 84 units is no faster.
constexpr float longestPull = 7;    // steps of 12 units

// Whoever pulls a burn along its orbit finds it at the next passage there, after as many whole turns as before: never
// in the past, nor before the burn that leads to the orbit.
double FindPassage(const ManeuverNode& node, double time) {
    const Orbit& orbit = node.parentOrbit;
    const double now = TimewarpManager::WorldTime(), earliest = node.parent ? std::max(now, node.parent->Time()) : now;
    if (orbit.period && !std::isfinite(orbit.orbitEndTime)) {
        // Whole turns from the earliest allowed time; the floor makes them negative before it.
        // With a period of 100, earliest 1000 and the burn at 1250, a hit at 1030 becomes 1230,
        // and one at 990 is turn -1, gains three periods and becomes 1290.
        const auto turnsUntil = [&](double when) { return std::floor((when - earliest) / orbit.period); };
        time += (std::max(turnsUntil(node.Time()), 0.0) - turnsUntil(time)) * orbit.period;
    }
    // The earliest time is applied last, so it wins where the orbit ends before it.
    return std::max(std::min(time, orbit.orbitEndTime), earliest);
}
}

bool ManeuverEditor::RunUpdate_And_ProcessInputs(const ScreenInputs& inputs) {
    if (selectedNode && &selectedNode->owner != PlayerController::ActivePlayer()) SetTarget(nullptr);
    if (!selectedNode) return false;
    GlideFocus();
    if (inputs.inputStay.size() > 1) {  // two fingers move the map
        GiveBack(*selectedNode);
        return false;
    }
    // The drag goes first, and while it lasts the handles get no input.
    return ProcessNodeDrag(*selectedNode, inputs) || ProcessHandles(*selectedNode, inputs);
}

void ManeuverEditor::GiveBack(ManeuverNode& node) {
    // With nothing held there is nothing to undo, and two fingers leave the editor as it is.
    if (!oldPosition && !deltaVGizmo->holdingGizmo) return;
    if (oldPosition) node.SetTime(oldTime);
    else node.SetLocalDeltaV(oldDeltaV);
    SetTarget(&node);
}

void ManeuverEditor::TryGrab(const ManeuverNode& node, const ScreenInputs& inputs) {
    for (const DownData& touch : inputs.inputStart) {
        if (glm::length(gizmoHolder->ToLocal(touch.position)) > grabDistance) continue;
        const auto hit = MapFocusManager::RaycastOrbit(node.parentOrbit, touch.position);
        if (!hit) continue;
        // A further touch during a drag must not overwrite the place and time that GiveBack
        // returns to.
        if (!oldPosition) {
            oldPosition = {node.cachedLocation.planet, node.cachedLocation.pos};
            oldTime = node.Time();
        }
        lastDragScreenPos = touch.position;
        // Keeps the burn from jumping to the finger: with the burn at 1000 and a hit at 1020, a
        // later hit at 1120 moves it to 1100.
        dragTimeOffset = hit->location.time - node.cachedLocation.time;
        return;
    }
}

bool ManeuverEditor::ProcessNodeDrag(ManeuverNode& node, const ScreenInputs& inputs) {
    TryGrab(node, inputs);
    // A touch that has only just begun also counts as holding, or a drag taken by TryGrab above
    // could end at once.
    if (oldPosition && inputs.inputStay.empty() && inputs.inputStart.empty()) {
        switchOffset = oldPosition->position - node.cachedLocation.pos;
        oldPosition.reset();
    }
    const bool isDragging = bool(oldPosition);
    deltaVGizmo->object().SetActive(!isDragging);
    editorHolder->object().SetActive(!isDragging);
    moveGizmo->object().SetActive(isDragging);
    if (!isDragging) return false;
    // A resting finger leaves the time alone. The last position changes only with a move of a
    // pixel or more, so slow movement adds up until it counts.
    const auto moved = std::ranges::find_if(
        inputs.inputStay, [&](const HoldData& touch) { return glm::distance(touch.position, lastDragScreenPos) >= 1; });
    if (moved == inputs.inputStay.end()) return true;
    lastDragScreenPos = moved->position;
    if (const auto hit = MapFocusManager::RaycastOrbit(node.parentOrbit, moved->position))
        node.SetTime(FindPassage(node, hit->location.time - dragTimeOffset));
    return true;
}

bool ManeuverEditor::ProcessHandles(ManeuverNode& node, const ScreenInputs& inputs) {
    AxisGizmo& gizmo = *deltaVGizmo;
    for (const DownData& touch : inputs.inputStart)
        if (gizmo.TrySelectAxis(gizmoHolder->ToLocal(touch.position))) oldDeltaV = node.GetLocalDeltaV();
    if (!gizmo.holdingGizmo) return false;
    if (inputs.inputStay.empty() && inputs.inputStart.empty()) {
        gizmo.ReleaseAxis();
        return true;
    }
    for (const HoldData& touch : inputs.inputStay) gizmo.Move(gizmoHolder->ToLocal(touch.position));
    // Runs each frame while a handle is held, so a finger that keeps still goes on changing the
    // burn.
    ApplyAxisDrag(node);
    return true;
}

double ManeuverEditor::PullRate(double distance) {
    constexpr double step = 12, growth = 2.9, slowest = 0.75 / growth;
    // Every 12 units multiply the rate by 2.9: about 0.26 at 0, 0.75 at 12, 2.2 at 24, and at most
    // about 446 from 84 on.
    return slowest * std::pow(growth, std::min<double>(distance / step, longestPull));
}

// Outwards makes the burn stronger that way, back towards the middle weaker.
void ManeuverEditor::ApplyAxisDrag(ManeuverNode& node) const {
    const AxisGizmo& gizmo = *deltaVGizmo;
    int direction = gizmo.GetDragDirection();
    if (gizmo.currentT < 0) direction = -direction;
    // Odd handles point against their axis, so pulling the retrograde one outwards lowers
    // prograde. At 24 units and a frame of 0.02 seconds that is about -0.04 m/s.
    if (gizmo.heldAxis % 2) direction = -direction;
    const double change =
        direction * PullRate(gizmo.CalculateDragDistance()) * TimewarpManager::UnscaledGameDeltaTime();
    LocalDeltaV deltaV = node.GetLocalDeltaV();
    float& part = gizmo.heldAxis < 2 ? deltaV.prograde : gizmo.heldAxis < 4 ? deltaV.normal : deltaV.radial;
    part += float(change);
    node.SetLocalDeltaV(deltaV);
}
