// Steers a rocket. First form: knows where it is flown from.
#pragma once

#include "game/world/PlayerInputs.h"

class Rocket;

class RocketControl : public PlayerInputs {
public:
    Ref<Rocket> rocket;

    SceneObject* ControlFrom();  // the part it is flown from: its y axis points forward
    void RecalculateControlPoint();

    void RunFixedUpdate();                // every physics step, in physics
    void RunRailsUpdate(double seconds);  // every frame, on rails
};
