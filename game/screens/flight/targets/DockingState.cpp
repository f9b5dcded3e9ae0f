// What scripts can ask of a ship that docks.
#include <nlohmann/json.hpp>

#include "engine/scene/AtStart.h"
#include "game/screens/flight/targets/DockingInterface.h"
#include "game/ships/parts/gear/DockingPort.h"
#include "game/ships/rockets/FlightState.h"
#include "game/ships/rockets/Rocket.h"
#include "game/ships/rockets/TargetQueries.h"
#include "game/space/planning/Navigation.h"
#include "game/space/world/WorldView.h"

namespace {
// How far the target's port is from the own one: to the right, up and ahead, metres
Json WayToPort(Rocket& rocket) {
    const DockingPort* port = DockingQueries::GetTargetPort();
    if (!port) return {};
    const Transform& there = port->transform();
    const DockingPort* own = DockingQueries::GetFreeDockingPort(rocket, there.position());
    if (!own) return {};
    const Double3 ahead = -there.up(), left = Double3::Cross(ahead, WorldView::main->up).normalized();
    const Double3 way = there.position() - own->transform().position();
    return {{"right", -Double3::Dot(left, way)},
            {"up", Double3::Dot(Double3::Cross(left, ahead), way)},
            {"ahead", Double3::Dot(ahead, way)}};
}

// What the readouts say of the target: how far away, m/s, and how much of that brings it nearer
Json MeetingOf(Player& player) {
    const ISelectable* target = Navigation::main->target.Value().get();
    if (!target || !TargetUtility::IsSamePlanet(player, *target)) return {};
    const Double3 velocity = TargetUtility::GetRelativeVelocity(player.GetLocation(), target->GetLocation());
    const Double3 way =
        TargetPositions::GetTargetPosition(player, *target) - TargetPositions::GetPlayerPosition(player, *target);
    return {{"distance", way.magnitude()},
            {"speed", velocity.magnitude()},
            {"closing", -Double3::Dot(way.normalized(), velocity)}};
}

AT_START {
    FlightState::AddOfRocket("port", WayToPort);
    FlightState::AddOfPlayer("meeting", MeetingOf);
};
}
