/*
 * Joins the planned burns to the rest of the map. RunUpdate tidies the editor,
 * RunUpdateMap_PreInput offers it the input, and RunUpdateMap_PostInput places its handles and
 * draws nodes, dashed ways and the closest approach. GetWayAhead strings together the pieces the
 * player is to fly, and GetLastWay picks from them the one to compare with the target; scripts
 * read the same two. The editor is reached through ManeuverEditor::main, which is tested before
 * each use since there may be none.
 */
#include "game/screens/map/burns/MapManeuvers.h"

#include "game/screens/map/MapModeSwitcher.h"
#include "game/screens/map/MapSpace.h"
#include "game/screens/map/burns/ClosestApproachDrawer.h"
#include "game/screens/map/burns/ManeuverEditor.h"
#include "game/screens/map/lines/OrbitDrawer.h"
#include "game/screens/map/marks/MapPlaces.h"
#include "game/screens/map/marks/MapTextDrawer.h"
#include "game/ships/players/Player.h"
#include "game/ships/players/PlayerController.h"
#include "game/space/orbits/Impact.h"
#include "game/space/planets/Planet.h"
#include "game/space/planning/Maneuvers.h"
#include "game/space/time/TimewarpManager.h"

namespace {
constexpr double beforeBurn = 1;  // seconds: the way ahead begins there

void DrawNodes(const Maneuvers& plan) {
    int number = 0;
    for (const auto& node : plan.maneuvers) {
        const Double3 place = MapSpace::ToMapPosition(node->cachedLocation);
        MapTextDrawer::DrawPoint(MapTextDrawer::smallPoint, Look::ink, place, {5, false});  // within its ring
        // Numbered from 1 by place in the plan, so the names move up when an earlier node is
        // removed.
        MapPlaces::Mark("Node " + std::to_string(++number), place);
    }
}

void DrawBurnOutputTrajectories(const Maneuvers& plan) {
    for (const auto& node : plan.maneuvers)
        OrbitDrawer::main->DrawDashed_ForManeuver(node->cachedBurn.drawnTrajectory, Look::White(1), 1.5,
                                                  node->cachedBurn.locationBefore.time - beforeBurn);
}
}

// Without a HUD there is no editor, and plans are only drawn.

void MapManeuvers::RunUpdate() {
    ManeuverEditor* editor = ManeuverEditor::main.get();
    if (!editor) return;
    if (!MapModeSwitcher::Mode()) editor->HideAll();
    // Map or not, since a burn can end while the map is closed.
    editor->TryRemoveFinishedBurn();
}

bool MapManeuvers::RunUpdateMap_PreInput(Camera&, ScreenInputs& inputs) {
    return ManeuverEditor::main && ManeuverEditor::main->RunUpdate_And_ProcessInputs(inputs);
}

void MapManeuvers::RunUpdateMap_PostInput(Camera& camera, ISelectable* target) {
    Player* player = PlayerController::ActivePlayer();
    const Maneuvers* plan = player ? player->GetManeuvers() : nullptr;
    if (ManeuverEditor* editor = ManeuverEditor::main.get()) {
        editor->UpdateGizmoPosAndScale(camera);
        editor->DrawManeuverNodeIcons(plan);
    }
    // Only now, so that the icons of a plan that is gone were hidden above.
    if (!plan) return;
    DrawNodes(*plan);
    DrawBurnOutputTrajectories(*plan);
    if (const auto& [way, goal, start] = GetLastWay(*player, target); way)
        ClosestApproachDrawer::DrawClosestApproach(*way, *goal, start);
}

std::vector<Orbit> MapManeuvers::GetWayAhead(Player& player) {
    std::vector<Orbit> ahead;
    const auto follow = [&](const Trajectory& way, double until) {
        // Pieces are taken whole or not at all: with the first burn at 500, those that start at 0
        // and 400 go in, the second uncut even if it ends at 900, and one from 600 stays out.
        for (const Orbit& orbit : OrbitsToGround(way, TimewarpManager::WorldTime()))
            if (orbit.orbitStartTime < until) ahead.push_back(orbit);
    };
    constexpr double always = std::numeric_limits<double>::infinity();
    std::vector<const ManeuverNode*> plan;
    if (const Maneuvers* all = player.GetManeuvers())
        for (const auto& node : all->maneuvers) {
            const Burn& burn = node->cachedBurn;
            if (burn.IsOver() && !burn.IsMissed()) continue;  // flown
            // Nodes after one that is missed or off the way build on it, so they are left out too.
            if (burn.IsMissed() || !node->IsOnWay()) break;
            plan.push_back(node.get());
        }
    follow(player.GetTrajectory(), plan.empty() ? always : plan.front()->Time());
    for (const ManeuverNode* node : plan) follow(node->cachedBurn.drawnTrajectory, always);
    return ahead;
}

MapManeuvers::LastWay MapManeuvers::GetLastWay(Player& player, ISelectable* target) {
    const Orbit* goal = ClosestApproachDrawer::TryGetOrbit(target);
    if (!goal) return {};
    LastWay last{{}, goal};
    for (const Orbit& orbit : GetWayAhead(player)) {
        // The way leads into the target's own care, so there is no approach to measure.
        if (orbit.planet == target) return {};
        if (orbit.planet != goal->planet) continue;
        // No break: a later match replaces this one. A copy is kept, as the list is gone after the
        // loop.
        last.way = orbit;
        // At time 100, a piece begun at 40 counts from 100, and one that begins at 300 from 300.
        last.start = std::max(TimewarpManager::WorldTime(), orbit.orbitStartTime);
    }
    return last;
}

MapFocusManager::Focus MapManeuvers::GetMapFocusPosition(const ManeuverNode& node) {
    if (ManeuverEditor::main) return ManeuverEditor::main->GetMapFocusPosition(node);
    return {node.cachedLocation.planet, node.cachedLocation.pos};
}

void MapManeuvers::KeepPlacesClear() {
    constexpr float ring = 30, handles = 240;
    Player* player = PlayerController::ActivePlayer();
    const Maneuvers* plan = player ? player->GetManeuvers() : nullptr;
    if (!plan || !ManeuverEditor::main) return;
    for (const auto& node : plan->maneuvers) {
        const bool isEdited = ManeuverEditor::main->target() == node.get();
        MapTextDrawer::KeepClear(MapSpace::ToMapPosition(node->cachedLocation), isEdited ? handles : ring, isEdited);
    }
}

void MapManeuvers::Edit(ManeuverNode& node) {
    if (ManeuverEditor::main) ManeuverEditor::main->SetTarget(&node);
}

void MapManeuvers::StopEditing() {
    if (ManeuverEditor::main) ManeuverEditor::main->SetTarget(nullptr);
}
