// The clock of one flight, its warp to a chosen moment, and its navigation target.
#pragma once

#include "engine/scene/ComponentType.h"
#include "game/space/planning/Navigation.h"
#include "game/space/time/TimewarpManager.h"
#include "game/space/time/TimewarpTo.h"

class FlightInstruments : public Component {
public:
    TimewarpManager timewarp;
    TimewarpTo timewarpTo;
    Navigation navigation;
};
