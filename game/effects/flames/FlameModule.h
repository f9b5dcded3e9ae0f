// One exhaust: it leaves along the object's down axis, whose scale is the radius of the nozzle.
// A slender bright flame in thick air, a long pale plume in thin air.
#pragma once

#include "engine/scene/SceneObject.h"

class Light;
class Renderer;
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
    void AddFlame();
    void ShowFlame();

    float lastThrottle = 0, lastVacuum = 0;
    Ref<Renderer> flame;
    Ref<Light> glow;  // of engines; thrusters light up nothing
};
