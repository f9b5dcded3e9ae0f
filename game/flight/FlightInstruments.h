// The clock of one flight, its warp to a chosen moment, and its navigation target.
#pragma once

#include "engine/scene/ComponentType.h"
#include "game/orbits/Navigation.h"
#include "game/orbits/TimewarpManager.h"
#include "game/orbits/TimewarpTo.h"

class FlightInstruments : public Component {
public:
    TimewarpManager timewarp;
    TimewarpTo timewarpTo;
    Navigation navigation;
};
