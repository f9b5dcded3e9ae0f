/*
 * Turns the choices for a teleport into a position and a velocity about the chosen planet.
 * SetDefaultOrbit and KeepInRange work on the plain numbers and cope without a planet; GetLocation
 * needs one.
 */
#include "game/space/planning/TeleportTarget.h"

#include <algorithm>
#include <cmath>

#include "engine/math/Rotation.h"
#include "game/space/planets/Planet.h"

void TeleportTarget::SetDefaultOrbit() {
    inclination = ascendingNode = 0;
    if (!planet) return;
    const double height = (planet->hasAtmosphere ? planet->atmosphere.height : planet->timewarpHeight_Descend) / 1000;
    // Air up to 35 km gives 35 + ceil(3.5) = 39 km. The cast to float drops a tiny excess in the
    // product, which ceil would make a whole kilometre.
    orbitHeight = planet->isSun ? 1500000 : height + std::ceil(float(height * 0.1));
}

void TeleportTarget::KeepInRange(double margin) {
    latitude = std::clamp(latitude, -90.0, 90.0);
    longitude = std::clamp(longitude, -180.0, 360.0);
    surfaceHeight = std::clamp(surfaceHeight, 0.0, 10000.0);
    inclination = std::clamp(inclination, -180.0, 180.0);
    ascendingNode = std::clamp(ascendingNode, -360.0, 360.0);
    const double least = planet ? planet->timewarpHeight_Descend / 1000 + margin : 0;
    const double most = planet ? (planet->SOI - planet->radius) / 1000 - 1 : std::numeric_limits<float>::max();
    // The lower bound is applied last, so it wins where the two cross; std::clamp would be
    // undefined there.
    orbitHeight = std::max(std::min(orbitHeight, most), least);
}

Double3 TeleportTarget::SurfaceDirection() const {
    // Longitude 0 points along -z and 90 along +x; the result has length 1.
    const double across = std::cos(latitude * degrees), angle = (longitude - 90) * degrees;
    return {across * std::cos(angle), std::sin(latitude * degrees), across * std::sin(angle)};
}

Location TeleportTarget::GetLocation(double time, double lowest) const {
    if (!isOrbit) {
        const Double3 up = SurfaceDirection();
        const double ground = planet->heightGenerator ? planet->heightGenerator->GetTerrainHeight(up) : 0;
        // With oceans, a sea bed at -200 m counts as 0, so the vessel is put above the water.
        const double floor = planet->hasOceans ? std::max(ground, 0.0) : ground;
        constexpr double clearance = 0.1;
        return {time, planet, true, up * (planet->radius + floor + surfaceHeight + lowest + clearance), {}};
    }
    const double radius = planet->radius + orbitHeight * 1000, node = ascendingNode * degrees,
                 tilt = inclination * degrees;
    // The start lies on the node, in the plane y = 0, and a positive tilt leads upwards from it.
    const double speed = 1.0001 * std::sqrt(planet->mass / radius);  // never lower than asked for
    return {time, planet, false, Double3(-std::cos(node), 0, -std::sin(node)) * radius,
            Double3(std::cos(tilt) * std::sin(node), std::sin(tilt), -std::cos(tilt) * std::cos(node)) * speed};
}
