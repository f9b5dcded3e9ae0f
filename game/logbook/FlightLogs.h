// The log of a rocket's journey. First form: keeps what the file of its world says about it.
#pragma once

#include "engine/fields/KeptJson.h"
#include "engine/scene/ComponentType.h"

class Rocket;

class FlightLogs : public Component {
public:
    int branch = -1;        // of the log, in the branches of the world
    KeptJson trackerState;  // what it last saw

    void Log_Launch() {}
    static void OnSplit(Rocket& /*first*/, Rocket& /*second*/) {}  // the second one came off the first
    static void OnMerge(Rocket& /*first*/, Rocket& /*second*/) {}  // the second one becomes part of the first
};
