// Where the player's target is, how far away and how fast, and which point of it to aim at: a docking port when a
// rocket comes near a rocket, a cabin with a free seat when an astronaut does.
#pragma once

#include <optional>

#include "game/space/orbits/Location.h"

class CrewModule;
class DockingPort;
class ISelectable;
class Planet;
class Player;
class Rocket;

namespace TargetUtility {
const Planet& GetPlanet(const ISelectable& target);  // a planet is its own
bool IsSamePlanet(const Player& player, const ISelectable& target);

double GetDistance(const Location& a, const Location& b);  // across the solar system
// Of the second as the first sees it, in the first one's frame
Double3 GetRelativeVelocity(const Location& a, const Location& b);
}

// Scene coordinates
namespace TargetPositions {
Double3 InScene(const Location& place);  // somewhere around the planet that the view is at
Double3 GetPlayerPosition(const Player& player, const ISelectable& target);
Double3 GetTargetPosition(const Player& player, const ISelectable& target);
double GetTargetDistance(const Player& player, const ISelectable& target);
}

namespace DockingQueries {
// The one that a ship there would reach best: near, and not far off the port's axis
DockingPort* GetBestDockingPort(const Rocket& rocket, const Double3& shipInScene);
// The free one that faces the place best; without a place the first
DockingPort* GetFreeDockingPort(const Rocket& rocket, const std::optional<Double3>& placeInScene);
// Where the player can dock at his target
DockingPort* GetTargetPort();
// What he has to turn there; none: his nose, since a port looks out of it
DockingPort* GetPortBesideNose();
// The nearest; none: every seat is taken
CrewModule* GetNearestFreeCrewModule(const Rocket& rocket, const Double3& placeInScene);
}
