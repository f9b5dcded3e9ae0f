/*
 * Derives the thinning and colours of a planet's air, and from them how much sunlight gets
 * through. Without an atmosphere the default look remains, whose black sky makes hasAir false and
 * the density 0.
 */
#include "game/environment/sky/AirLook.h"

#include "engine/graphics/shaders/PropertyBlock.h"
#include "game/planets/Planet.h"

namespace {
const Vector3 blue(0.07f, 0.24f, 0.66f), pale(0.57f, 0.87f, 1.03f);
const Vector3 sunlightLost(0.005f, 0.117f, 0.3f);
}

AirLook AirLook::Of(const Planet& planet) {
    if (!planet.hasAtmosphere) return {};
    const double scaleHeight = planet.atmosphere.height / planet.atmosphere.densityCurve;
    const glm::vec4 tint = planet.groundLighting.ground_GI.Linear();
    // The home planet's air is blue; other skies have the colour of their own light.
    if (planet.hasOceans) return {scaleHeight, blue, pale};
    return {scaleHeight, Vector3(tint) * 0.5f, Vector3(tint)};
}

double AirLook::DensityAt(double height) const { return hasAir() ? std::exp(-std::max(height, 0.0) / scaleHeight) : 0; }

double AirLook::Column(double height, double climb) const {
    const double level = 14;  // airs on a level way at sea
    // Straight up gives 14 / 14 = 1 air at sea level, a level way 14, and a sine of 0.5 about 1.9.
    // Ways that lead downward count as level.
    return DensityAt(height) * level / ((level - 1) * std::max(climb, 0.0) + 1);
}

// Blue goes first: after 14 airs 0.93 of the red is left, 0.19 of the green and 0.015 of the blue.
Vector3 AirLook::Sunlight(double column) const { return glm::exp(-sunlightLost * float(column)); }

void AirLook::SetIn(PropertyBlock& look) const {
    look.Set("_AirScale", scaleHeight);
    look.Set("_AirAbove", above);
    look.Set("_AirAround", around);
}
