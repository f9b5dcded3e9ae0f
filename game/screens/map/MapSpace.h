// The map is the solar system at 1:10,000, along its axes and around the point that the map looks at.
// A unit is 10 km.
#pragma once

#include <optional>

#include "game/space/orbits/Location.h"

class ISelectable;

class MapSpace {
public:
    static constexpr double scale = 1e-4;  // units a metre
    static inline Double3 focus;           // in the solar system: set by the map in each frame

    static Double3 FromSolarSystem(const Double3& position) { return (position - focus) * scale; }
    static Double3 ToMapPosition(const Location& location);  // also of what stands on the ground
    static Double3 ToMapPosition_Pos(const Planet& planet, const Double3& position);  // in its space frame

    static Location PlaceOf(const ISelectable& one);  // vessels moved on to the world's clock

    // Pixels from the lower left; none for what lies behind the camera
    static std::optional<Vector2> ToScreen(const Double3& mapPosition);
};
