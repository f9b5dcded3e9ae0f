/*
 * Takes the rocket's part holder as the object it is flown from, so `rocket` must be set before
 * ControlFrom is called.
 */
#include "game/world/RocketControl.h"

#include "game/world/Rocket.h"

COMPONENT(RocketControl)

SceneObject* RocketControl::ControlFrom() { return rocket->partHolder.get(); }
void RocketControl::RecalculateControlPoint() {}
void RocketControl::RunFixedUpdate() {}
void RocketControl::RunRailsUpdate(double) {}
