// A named place of a planet, a little above its ground: the map shows it, and players choose it.
#pragma once

#include <string>

#include "game/space/orbits/Location.h"
#include "game/space/planets/MapObjects.h"

class Landmark final : public Object, public ISelectable {
public:
    Landmark(std::string codeName, double latitude, double longitude)
        : codeName(std::move(codeName)), latitude(latitude), longitude(longitude) {}

    const std::string codeName;
    const double latitude, longitude;  // degrees
    double extraHeight = 0;            // metres

    Location loc;  // turning with the ground; its time says nothing
    std::string DisplayName() const override { return codeName; }
    Location GetLocation() const override;
    void Initialize(Planet& planet);
    void PositionOnSurface();  // once the heights are there
};
