// How a part is shown in its picture: put in order, and seen from the side that tells most about it.
#pragma once

#include "engine/math/Double3.h"

class Part;

struct PartPose {
    Double3 cameraTurn, lightTurn;  // degrees

    // Puts out fires, opens what is folded away.
    static PartPose Take(Part& part, bool showArrows);
};
