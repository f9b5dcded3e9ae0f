// How the air of a planet colours its sky, its limb and the light that comes through.
#pragma once

#include "engine/math/Double3.h"

class Planet;
class PropertyBlock;

struct AirLook {
    double scaleHeight = 1;  // metres in which it thins to a third; no air: colours of zero
    Vector3 light{0};        // of a sunlit sky too thick to see through
    Vector3 depth{0};        // how fast it gets there: by one whole air, seen straight up

    static AirLook Of(const Planet& planet);
    double top() const { return hasAir() ? 9 * scaleHeight : 0; }  // nothing is seen of it above
    bool hasAir() const { return light != Vector3(0); }

    double DensityAt(double height) const;               // 1 at sea level
    double Column(double height, double climb) const;    // airs on a way that climbs with this sine
    Vector3 Sunlight(double column) const;               // what is left of white light
    void SetIn(PropertyBlock& look) const;
};
