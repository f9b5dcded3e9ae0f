// How the air of a planet colours its sky, its limb and the light that comes through.
#pragma once

#include "engine/math/Double3.h"

class Planet;
class PropertyBlock;

struct AirLook {
    double scaleHeight = 1;       // metres in which it thins to a third; no air: colours of zero
    Vector3 above{0}, around{0};  // light of the sunlit sky, overhead and at the horizon

    static AirLook Of(const Planet& planet);
    double top() const { return hasAir() ? 9 * scaleHeight : 0; }  // nothing is seen of it above
    bool hasAir() const { return above != Vector3(0); }

    double DensityAt(double height) const;             // 1 at sea level
    double Column(double height, double climb) const;  // airs on a way that climbs with this sine
    Vector3 Sunlight(double column) const;             // what is left of white light
    void SetIn(PropertyBlock& look) const;
};
