/*
 * Answers where a player and his target are, and picks the docking port or cabin to aim at.
 * GetTargetDistance joins two ends: GetPlayerPosition first asks GetTargetPosition, then picks the
 * player's own free port that faces it best. GetTargetPosition starts from the player's plain
 * location and not from his port, so the two never call each other in a circle. The port and seat
 * searches compare scene positions, so whatever is passed to them must be in scene coordinates as
 * well. Rockets that aren't loaded count as mere locations, and null from a search means that
 * nothing fits.
 */
#include "game/ships/rockets/TargetQueries.h"

#include <algorithm>

#include "game/ships/parts/crew/CrewModule.h"
#include "game/ships/parts/gear/DockingPort.h"
#include "game/ships/players/PlayerController.h"
#include "game/ships/rockets/Rocket.h"
#include "game/space/planets/Planet.h"
#include "game/space/planning/Navigation.h"
#include "game/space/world/WorldView.h"

// Locations

const Planet& TargetUtility::GetPlanet(const ISelectable& target) {
    const auto* planet = dynamic_cast<const Planet*>(&target);
    return planet ? *planet : *target.GetLocation().planet;
}

bool TargetUtility::IsSamePlanet(const Player& player, const ISelectable& target) {
    // Compares addresses, not names: both must point to the very same Planet object.
    return &GetPlanet(player) == &GetPlanet(target);
}

double TargetUtility::GetDistance(const Location& a, const Location& b) {
    return (a.GetSolarSystemPosition() - b.GetSolarSystemPosition()).magnitude();
}

Double3 TargetUtility::GetRelativeVelocity(const Location& a, const Location& b) {
    // The second velocity is first put into the first one's frame, turning with the surface or
    // not, since a difference between two frames would mean nothing.
    return b.GetVel_TargetRelative(a.surfaceRelative) - a.vel;
}

// Places in the scene

Double3 TargetPositions::InScene(const Location& place) {
    // The view decides the frame: the position is converted to the one that viewLocation uses
    // before it becomes a scene position.
    return WorldView::FromPlanet_Pos(place.GetPos_TargetRelative(WorldView::main->viewLocation.surfaceRelative));
}

// A loaded rocket is measured from its free port that points best at the target. An astronaut, an
// unloaded rocket or one without a free port is measured from its location.
Double3 TargetPositions::GetPlayerPosition(const Player& player, const ISelectable& target) {
    const auto* rocket = dynamic_cast<const Rocket*>(&player);
    const DockingPort* port = rocket && rocket->IsLoaded()
                                  ? DockingQueries::GetFreeDockingPort(*rocket, GetTargetPosition(player, target))
                                  : nullptr;
    return port ? port->transform().position() : InScene(player.GetLocation());
}

Double3 TargetPositions::GetTargetPosition(const Player& player, const ISelectable& target) {
    const Location place = target.GetLocation();
    // On another planet the place goes by way of the solar system, and no port or cabin is looked
    // for.
    if (!TargetUtility::IsSamePlanet(player, target)) return WorldView::FromSolar_Pos(place.GetSolarSystemPosition());
    const auto* rocket = dynamic_cast<const Rocket*>(&target);
    if (rocket && rocket->IsLoaded()) {
        const Double3 here = InScene(player.GetLocation());
        // An astronaut aims one unit above a cabin with a free seat, a rocket aims at a port. If
        // the search finds none, control falls through to the target's plain location at the end.
        if (!dynamic_cast<const Rocket*>(&player)) {
            if (const CrewModule* cabin = DockingQueries::GetNearestFreeCrewModule(*rocket, here))
                return cabin->transform().position() + cabin->transform().up();
        } else if (const DockingPort* port = DockingQueries::GetBestDockingPort(*rocket, here)) {
            return port->transform().position();
        }
    }
    return InScene(place);
}

double TargetPositions::GetTargetDistance(const Player& player, const ISelectable& target) {
    // Between planets the distance comes from the solar system positions alone, without a detour
    // through the scene.
    if (!TargetUtility::IsSamePlanet(player, target))
        return TargetUtility::GetDistance(player.GetLocation(), target.GetLocation());
    return (GetPlayerPosition(player, target) - GetTargetPosition(player, target)).magnitude();
}

// Ports

namespace {
const Rocket* NearTarget(const Rocket* own) {
    const auto* target =
        Navigation::main ? dynamic_cast<const Rocket*>(Navigation::main->target.Value().get()) : nullptr;
    // A result also proves that `own` is not null, so the callers test only the target before they
    // use both.
    return own && target && target->IsLoaded() && TargetUtility::IsSamePlanet(*own, *target) ? target : nullptr;
}
}

// The score is the angle off the port's axis divided by the angle allowed at that distance, and
// the lowest wins. Up to 5 m away 120 degrees are allowed, from 30 m on only 30, with a straight
// line between. At 17.5 m `away` is 0.5 and the limit 75 degrees, so a ship 30 degrees off scores
// 0.4.
DockingPort* DockingQueries::GetBestDockingPort(const Rocket& rocket, const Double3& ship) {
    constexpr double reach = 50, near = 5, far = 30;  // metres
    constexpr double widest = 120, narrowest = 30;    // degrees off the axis, when near and when far
    DockingPort* best = nullptr;
    // Starting at 1 refuses a port whose angle reaches its limit, so the result can be null
    // although ports are in reach.
    double bestScore = 1;
    for (DockingPort* port : rocket.GetModules<DockingPort>()) {
        if (!port->canDock()) continue;
        const Double3 way = ship - port->transform().position();
        const double distance = way.magnitude();
        if (distance > reach) continue;
        const double away = std::clamp((distance - near) / (far - near), 0.0, 1.0);
        const double score = AngleBetween(way, port->transform().up()) / (widest + (narrowest - widest) * away);
        if (score < bestScore) best = port, bestScore = score;
    }
    return best;
}

DockingPort* DockingQueries::GetFreeDockingPort(const Rocket& rocket, const std::optional<Double3>& place) {
    DockingPort* best = nullptr;
    // Unlike the search above there is no limit on angle or distance: a free port that faces away
    // is still taken if no other is better.
    double least = std::numeric_limits<double>::max();  // degrees off the port's axis
    for (DockingPort* port : rocket.GetModules<DockingPort>()) {
        if (port->isOccupied()) continue;
        const Double3 up = port->transform().up();
        // Without a place each port gets 0, and since only a smaller value replaces the best, the
        // first free one stays.
        const double off = place ? AngleBetween(*place - port->transform().position(), up) : 0;
        if (off < least) best = port, least = off;
    }
    return best;
}

DockingPort* DockingQueries::GetTargetPort() {
    const Rocket *own = PlayerController::ActiveRocket(), *target = NearTarget(own);
    return target ? GetBestDockingPort(*target, TargetPositions::InScene(own->GetLocation())) : nullptr;
}

DockingPort* DockingQueries::GetPortBesideNose() {
    constexpr double beside = 45;  // degrees
    const Rocket *own = PlayerController::ActiveRocket(), *target = NearTarget(own);
    if (!target) return nullptr;
    const Double3 nose = own->GetControlTransform()->transform.up();
    // One free port within 45 degrees of the control direction is enough to answer null. Null also
    // comes back without a near target or without a free port.
    const bool isAtNose = std::ranges::any_of(own->GetModules<DockingPort>(), [&](const DockingPort* port) {
        return !port->isOccupied() && AngleBetween(port->transform().up(), nose) < beside;
    });
    return isAtNose ? nullptr : GetFreeDockingPort(*own, TargetPositions::GetTargetPosition(*own, *target));
}

// Seats

CrewModule* DockingQueries::GetNearestFreeCrewModule(const Rocket& rocket, const Double3& place) {
    CrewModule* nearest = nullptr;
    double shortest = std::numeric_limits<double>::max();
    for (CrewModule* crew : rocket.GetModules<CrewModule>()) {
        const double distance = Double3::Distance(crew->transform().position(), place);
        if (crew->AnySeatsAvailable() && distance < shortest) nearest = crew, shortest = distance;
    }
    return nearest;
}
