// First form: it shows nothing.
#include "game/map/MapEnvironment.h"

COMPONENT(MapEnvironment)

void MapEnvironment::CreateEnvironment(Camera&) {}
void MapEnvironment::RunUpdate(const Double3&) {}
// A factor of 1 leaves the sizes of texts and marks as they are.
double MapEnvironment::InterfaceScale() { return 1; }
double MapEnvironment::GetOrbitAlpha_Focus(const Orbit&) const { return 1; }
// Every place counts as visible, whichever planet is excepted.
bool MapEnvironment::CheckNotBlockedByPlanet(const Double3&, const Planet*) { return true; }
