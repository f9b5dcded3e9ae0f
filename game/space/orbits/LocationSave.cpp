/*
 * Stores a Location with its planet's name instead of the pointer; ToLocation looks the name up in
 * Planetarium::main, which must exist by then.
 */
#include "game/space/orbits/LocationSave.h"

#include "game/space/planets/Planetarium.h"

LocationSave::LocationSave(const Location& location)
    : planet(location.planet->name),
      position(location.pos),
      velocity(location.vel),
      surfaceRelative(location.surfaceRelative) {}

Location LocationSave::ToLocation(double time) const {
    return {time, &Planetarium::main->GetPlanet(planet), surfaceRelative, position, velocity};
}
