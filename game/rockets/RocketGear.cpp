// A rocket's legs, wheels, parachutes and docking ports. First form: their modules are still to come.
#include "game/rockets/Rocket.h"

bool Rocket::Update_TryDock() { return false; }  // ports, one after the other

void Rocket::RunGear(const AirflowData&, const Double3&) {}  // suspensions, wheels, legs, in this order
void Rocket::OpenParachutes(const AirflowData&, const Double3&) {}

void Rocket::OnEnterPhysics() {}                  // open parachutes take their places here
void Rocket::OnPositionOffset(const Double3&) {}  // and follow here
void Rocket::OnVelocityOffset(const Double3&) {}
