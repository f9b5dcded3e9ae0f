/*
 * Keeps track of which burn is being edited, removes burns from their plan, and tells the map
 * where to look meanwhile. SetTarget is the one way to change or close the selection, and it ends
 * whatever drag or pull was going on. During a drag the focus stays at oldPosition; afterwards
 * switchOffset carries it over to the node.
 */
#include "game/screens/map/burns/ManeuverEditor.h"

#include "engine/canvas/RectTransform.h"
#include "engine/math/Motion.h"
#include "game/screens/flight/controls/StabilizationMenu.h"
#include "game/screens/map/burns/AxisGizmo.h"
#include "game/ships/players/Player.h"
#include "game/ships/players/PlayerController.h"
#include "game/space/planning/Maneuvers.h"
#include "game/space/time/TimewarpManager.h"

COMPONENT(ManeuverEditor)

namespace {
constexpr float glideTime = 0.25f;  // seconds
}

// Which burn

void ManeuverEditor::SetTarget(ManeuverNode* node) {
    selectedNode = node;
    ReleaseAll();
    gizmoHolder->object().SetActive(node);
    editorHolder->object().SetActive(node);
}

// Only ends the gesture: values already changed stay. GiveBack therefore restores them before it
// comes here through SetTarget.
void ManeuverEditor::ReleaseAll() {
    if (deltaVGizmo->holdingGizmo) deltaVGizmo->ReleaseAxis();
    oldPosition.reset();
    switchOffset = switchOffsetVelocity = {};
    moveGizmo->object().SetActive(false);
    deltaVGizmo->object().SetActive(true);
}

void ManeuverEditor::ChangeSkips(void (ManeuverNode::*change)(double now)) {
    if (selectedNode) ((*selectedNode).*change)(TimewarpManager::WorldTime());
}

// Whoever held the burn's direction only stays upright from then on, and the map looks at him instead.
void ManeuverEditor::RemoveNode(ManeuverNode& node) {
    // What is needed from the node is read before the removal, since it may not outlive it.
    Craft& owner = node.owner;
    MapFocusManager* map = MapFocusManager::main.get();
    const bool wasFocus = map && map->focusTarget.Value() == &node;
    owner.GetManeuvers()->RemoveNode(node);
    SetTarget(nullptr);
    const auto* player = dynamic_cast<Player*>(&owner);
    const bool holdsIt = player && player->inputs && player->inputs->sas_Mode == StabilizationMode::Maneuver;
    if (holdsIt && player->IsPlayer() && StabilizationMenu::main)
        StabilizationMenu::main->SetSAS_Mode(StabilizationMode::Stabilize, false);
    if (wasFocus) map->SetFocusTarget(&owner, owner.GetLocation().GetSolarSystemPosition());
}

void ManeuverEditor::TryRemoveFinishedBurn() {
    Player* player = PlayerController::ActivePlayer();
    const Maneuvers* plan = player ? player->GetManeuvers() : nullptr;
    if (!plan) return;
    const auto finished =
        std::ranges::find_if(plan->maneuvers, [](const auto& node) { return node->cachedBurn.finished; });
    // One burn a call: the removal changes the list that the iterator points into.
    if (finished != plan->maneuvers.end()) RemoveNode(**finished);
}

// Where the map looks: where the node was while it is dragged, then over to where it is

MapFocusManager::Focus ManeuverEditor::GetMapFocusPosition(const ManeuverNode& node) const {
    if (oldPosition && selectedNode == &node) return *oldPosition;
    // On release the offset is the old place minus the new one. From 1000 to 400 it starts at 600,
    // so the sum still gives 1000 and then runs down to 400.
    return {node.cachedLocation.planet, node.cachedLocation.pos + switchOffset};
}

void ManeuverEditor::GlideFocus() {
    const float seconds = float(TimewarpManager::UnscaledGameDeltaTime());
    switchOffset = SmoothDamp(switchOffset, {}, switchOffsetVelocity, glideTime, seconds);
}
