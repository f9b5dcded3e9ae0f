// An exhaust on the sea: spray, rings on the water, and a roar for as long as it reaches down there.
#pragma once

#include "game/ships/effects/flames/FlameGroundEffect.h"

class WorldLocation;

class WaterBlastEffect final : public FlameGroundEffectBase {
public:
    static WaterBlastEffect& MakeFor(const Component& flame);
    void RunUpdate(const WorldLocation& location, float throttle, const Double3& nozzle, const Double3& exhaust);
    void Clear() override;
    bool IsOn() const { return wasActive; }

private:
    void SetOn(bool on);
    bool wasActive = false;
};
