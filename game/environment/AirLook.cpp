#include "game/environment/AirLook.h"

#include "engine/graphics/PropertyBlock.h"
#include "game/orbits/Planet.h"

namespace {
// Measured on a summer morning at sea: blue above, pale where a glance meets fourteen airs.
const Vector3 paleBlue(0.77f, 0.88f, 1.03f), blueDepth(0.095f, 0.32f, 1.02f);
const Vector3 sunlightLost(0.005f, 0.117f, 0.3f);
}

AirLook AirLook::Of(const Planet& planet) {
    if (!planet.hasAtmosphere) return {};
    const double scaleHeight = planet.atmosphere.height / planet.atmosphere.densityCurve;
    const glm::vec4 tint = planet.groundLighting.ground_GI.Linear();
    // The home planet's air is blue; other skies have the colour of their own light.
    if (planet.hasOceans) return {scaleHeight, paleBlue, blueDepth};
    return {scaleHeight, Vector3(tint) * 1.3f, Vector3(float(0.4 * planet.atmosphere.density))};
}

double AirLook::DensityAt(double height) const { return hasAir() ? std::exp(-std::max(height, 0.0) / scaleHeight) : 0; }

double AirLook::Column(double height, double climb) const {
    const double level = 14;  // airs on a level way at sea
    return DensityAt(height) * level / ((level - 1) * std::max(climb, 0.0) + 1);
}

Vector3 AirLook::Sunlight(double column) const { return glm::exp(-sunlightLost * float(column)); }

void AirLook::SetIn(PropertyBlock& look) const {
    look.Set("_AirScale", scaleHeight);
    look.Set("_AirLight", light);
    look.Set("_AirDepth", depth);
}
