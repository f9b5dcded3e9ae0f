// The clock of one flight, its warp to a chosen moment, and its navigation target.
#pragma once

#include "engine/scene/ComponentType.h"
#include "game/planning/Navigation.h"
#include "game/time/TimewarpManager.h"
#include "game/time/TimewarpTo.h"

class FlightInstruments : public Component {
public:
    TimewarpManager timewarp;
    TimewarpTo timewarpTo;
    Navigation navigation;
};
