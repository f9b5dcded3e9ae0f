/*
 * Answers how high a state is and translates it between frames and planets. The turning of the
 * frames is left to the planet, which must be set for all of this. SeenFrom goes by way of the
 * body that has no parent, in frames that don't turn.
 */
#include "game/space/orbits/Location.h"

#include "game/space/planets/Planet.h"

double Location::Height() const { return Radius() - planet->radius; }

Double3 Location::GetSolarSystemPosition() const { return planet->solarSystemPosition + GetPos_TargetRelative(false); }

double Location::GetTerrainHeight() const {
    // The ground turns with the planet, so it is asked in the turning frame. Without a generator
    // it lies at sea level.
    return planet->heightGenerator ? planet->heightGenerator->GetTerrainHeight(GetPos_TargetRelative(true)) : 0;
}

double Location::GetHeightAboveTerrain() const {
    return planet->resourceLoadState == LoadingState::Loaded ? HeightAboveGround() : Height();
}

double Location::HeightAboveGround() const {
    if (!planet->hasTerrain) return Height();
    const double ground = GetTerrainHeight();
    // With ground at -200 and a height of 50, the answer is 50 over a sea and 250 over a dry
    // basin.
    return ground < 0 && planet->hasOceans ? Height() : Height() - ground;
}

bool Location::IsUnderWater() const { return planet->hasOceans && Height() < HeightSource::seaLevel; }

Location Location::ToTargetRelative(bool toSurfaceRelative) const {
    return {time, planet, toSurfaceRelative, GetPos_TargetRelative(toSurfaceRelative),
            GetVel_TargetRelative(toSurfaceRelative)};
}

Double3 Location::GetPos_TargetRelative(bool toSurfaceRelative) const {
    return planet->ToTargetRelative_Pos(surfaceRelative, toSurfaceRelative, pos, time);
}

Double3 Location::GetVel_TargetRelative(bool toSurfaceRelative) const {
    return planet->ToTargetRelative_Vel(surfaceRelative, toSurfaceRelative, vel, pos, time);
}

namespace {
// Each sum belongs to the parent's planet, which is what ends the loop. It also takes over the
// time of the planet's own location.
Location FromTheStar(Location location) {
    while (location.planet->parentBody) location = location.planet->location + location;
    return location;
}
}

Location Location::SeenFrom(Planet& other, bool toSurfaceRelative) const {
    if (planet == &other) return ToTargetRelative(toSurfaceRelative);
    // Positions may only be added up in frames that don't turn, so the turning one is left first
    // and entered again last.
    const Location here = FromTheStar(ToTargetRelative(false)), there = FromTheStar({time, &other});
    return Location{time, &other, false, here.pos - there.pos, here.vel - there.vel}.ToTargetRelative(
        toSurfaceRelative);
}

Location operator+(const Location& moon, const Location& aroundMoon) {
    return {moon.time, moon.planet, moon.surfaceRelative, moon.pos + aroundMoon.pos, moon.vel + aroundMoon.vel};
}
