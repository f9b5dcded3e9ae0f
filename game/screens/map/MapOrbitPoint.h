// A point of an orbit that the player picked, at its next passage. It stays as it was picked.
#pragma once

#include "game/space/orbits/Orbit.h"
#include "game/space/planets/MapObjects.h"

class MapOrbitPoint final : public Object, public ISelectable {
public:
    MapOrbitPoint(ITrajectoryProvider& owner, const Orbit& orbit, const Location& location, double trueAnomaly)
        : owner(&owner), orbit(orbit), location(location), trueAnomaly(trueAnomaly) {}

    const Ref<ITrajectoryProvider> owner;  // the player, manoeuvre node or planet whose way it lies on
    const Orbit orbit;
    const Location location;
    const double trueAnomaly;

    std::string DisplayName() const override { return ""; }
    Location GetLocation() const override { return location; }
    Double3 GetMapPosition() const;
};
