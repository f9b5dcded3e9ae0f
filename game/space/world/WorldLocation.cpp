#include "game/space/world/WorldLocation.h"

#include "engine/frame/Clock.h"
#include "game/space/planets/Planet.h"
#include "game/space/time/TimewarpManager.h"

COMPONENT(WorldLocation)

Location WorldLocation::Value() const { return {TimewarpManager::WorldTime(), planet, surfaceRelative, pos, vel}; }

void WorldLocation::SetValue(const Location& location) {
    if (!location.planet) throw std::invalid_argument("a place in the world needs a planet");
    planet = location.planet;
    surfaceRelative = location.surfaceRelative;
    pos = location.pos;
    vel = location.vel;
}

double WorldLocation::Height() const { return pos.magnitude() - planet->radius; }

bool WorldLocation::IsAboveSea() const {
    if (aboveSeaCacheFrame != Clock::frame) {
        aboveSeaCache = planet->hasOceans && GetTerrainHeight() < 0;
        aboveSeaCacheFrame = Clock::frame;
    }
    return aboveSeaCache;
}

Double3 WorldLocation::ToTargetRelative_Pos(bool toSurfaceRelative) const {
    return planet->ToTargetRelative_Pos(surfaceRelative, toSurfaceRelative, pos, TimewarpManager::WorldTime());
}
Double3 WorldLocation::ToTargetRelative_Vel(bool toSurfaceRelative) const {
    return planet->ToTargetRelative_Vel(surfaceRelative, toSurfaceRelative, vel, pos, TimewarpManager::WorldTime());
}
Double3 WorldLocation::ToTargetRelative_Rotation(bool toSurfaceRelative, const Double3& eulerDegrees) const {
    return planet->ToTargetRelative_Rotation(surfaceRelative, toSurfaceRelative, eulerDegrees,
                                             TimewarpManager::WorldTime());
}
