// One exhaust: it leaves along the object's down axis. First form: it knows how it burns, nothing is drawn.
#pragma once

#include "engine/scene/ComponentType.h"

class WorldLocation;

class FlameModule : public Component {
public:
    // Throttle and vacuum from 0 to 1: how hard it burns, how far thin air lets it widen.
    // Without a location it leaves no trace on ground or sea.
    void RunUpdate(const WorldLocation* location, float throttle, float vacuum);
    void Clear() { RunUpdate(nullptr, 0, 0); }

    float throttle() const { return lastThrottle; }
    float vacuum() const { return lastVacuum; }

private:
    float lastThrottle = 0, lastVacuum = 0;
};
