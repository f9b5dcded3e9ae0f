/*
 * Measures flight against air that turns with the planet, and derives drag and exhaust spread from
 * the result.
 */
#include "game/space/planets/AirflowData.h"

#include "game/space/planets/Planet.h"

float AirflowData::GetDragPressure(float speed, float density) { return std::pow(speed, 2.3f) * density; }

Double3 AirflowData::GetAirRelativeVelocity(const Location& location, const Double3& velocity) {
    if (location.surfaceRelative) return velocity;
    const Planet& planet = *location.planet;
    // The air's own motion is that of a point at rest on the turning ground, here brought into the
    // space frame.
    const Double3 onSurface = planet.SpaceToSurface_Pos(location.pos, location.time);
    return velocity - planet.SurfaceToSpace_Vel(Double3::zero, onSurface, location.time);
}

AirflowData AirflowData::At(const Location& location) {
    const Double3 air = GetAirRelativeVelocity(location, location.vel);
    return {location.planet->GetAirDensity(location.pos), float(air.magnitude()), air.normalized()};
}

// A density of 0.0000625 gives 0.0625 to the power 0.25, which is 0.5, so half spread, or 0.4 for
// a vacuum engine.
float GetVacuumExpansion(float density, bool vacuumEngine) {
    return 1 - std::pow(density * 1000, 0.25f) * (vacuumEngine ? 1.2f : 1.0f);
}
