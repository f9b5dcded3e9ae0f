// How a rocket's engines and thrusters are switched.
#pragma once

#include "engine/fields/Fields.h"

struct Throttle {
    bool throttleOn = true;        // engines ignited
    float throttlePercent = 0.7f;  // 0 to 1, whatever its name says
    bool RCSOn() const { return rcsOn; }
    void SetRCSOn(bool on);  // with a click to hear
    void ToggleRCS();        // and tells the player

    void TellIgnition() const;

    float Effective() const { return throttleOn ? throttlePercent : 0; }
    FIELDS(Throttle, throttleOn, throttlePercent, rcsOn)

private:
    bool rcsOn = false;
};
