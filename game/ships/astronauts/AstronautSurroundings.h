// What an astronaut finds around him in a physics step. For his own .cpp files.
#pragma once

#include "game/ships/astronauts/Astronaut_EVA.h"
#include "game/ships/astronauts/animation/AstronautAnimator.h"

struct Astronaut_EVA::Surroundings {
    Double3 up;     // in the scene
    double height;  // above the ground
    bool swimming, inAir;
    AstronautAnimator::AnimState animation;  // as the step began
};
