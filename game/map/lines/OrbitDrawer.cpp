// First form: it draws nothing.
#include "game/map/lines/OrbitDrawer.h"

#include "game/orbits/Trajectory.h"

COMPONENT(OrbitDrawer)

void OrbitDrawer::Initialize() {}
// Beginning and completing keep no state, so their order around the drawing calls doesn't matter
// yet.
void OrbitDrawer::BeginDrawing(const Double3&) {}
void OrbitDrawer::CompleteDrawn() {}
// Like the other drawing calls here, it ignores all it is given.
void OrbitDrawer::DrawSolid(const Orbit&, bool, bool, bool, const Colour&, bool) {}
void OrbitDrawer::DrawSolid(const Trajectory&, bool, bool, const Colour&) {}
void OrbitDrawer::DrawDashed_ForManeuver(const Trajectory&, bool, bool, const Colour&, double, std::optional<double>) {}
void OrbitDrawer::DrawOrbit(const Orbit&, const Style&, LineDrawer&, double) {}
void OrbitDrawer::DrawOrbit(const Orbit&, const Look&) {}
void OrbitDrawer::DrawTransferWindow(const Orbit&, double, double, const std::string&) {}
// A default result: neither the orbit nor the range asked for has any influence on it.
OrbitDrawer::Samples OrbitDrawer::GetOrbitPoints(const Orbit&, double, double) { return {}; }
// Always 1, so no orbit is faded.
double OrbitDrawer::GetOrbitAlpha(const Orbit&, double) { return 1; }
// Not a real measurement: the same default point comes back for every orbit and position.
OrbitDrawer::ClosestPoint OrbitDrawer::GetClosestPointOnOrbit(Vector2, const Orbit&) { return {}; }
