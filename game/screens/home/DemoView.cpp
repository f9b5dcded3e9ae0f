/*
 * Stands the camera at chosen spots on or above a planet. MoonSurface, EarthOrbit and From each
 * work out a place and a direction, and LookFrom turns these into the world's view location and
 * the camera's rotations. TimeOfHour searches for the moment at which HourAt gives the wanted
 * hour. The y axis is taken as the planet's axis throughout.
 */
#include "game/screens/home/DemoView.h"

#include "engine/math/Rotation.h"
#include "game/ships/cameras/GameCamera.h"
#include "game/space/planets/Planetarium.h"
#include "game/space/time/TimewarpManager.h"
#include "game/space/world/WorldView.h"

namespace {
constexpr double orbitHeight = 22000, asideOfOrbit = 20000;  // metres
constexpr double eyeHeight = 2, fromNoon = 50;               // metres; degrees: flat light shows no mountains

constexpr double wholeTurn = 2 * pi;

// Hours since midnight where that direction is up
double HourAt(const Planet& planet, const Double3& up, double time) {
    // Flattened onto the equator, the sun's direction marks noon. A quarter turn from it towards
    // noon x y gives atan2 = pi / 2, so 12 + 24 / 4 = 18 hours.
    Double3 noon = planet.SpaceToSurface_Pos(-planet.solarSystemPosition, time);
    noon.y = 0;
    return 12 +
           24 * std::atan2(Double3::Dot(up, Double3::Cross(noon, Double3::up)), Double3::Dot(up, noon)) / wholeTurn;
}

// The camera stands upright there, looking down a little. `ahead` needn't be level.
void LookFrom(GameCamera& camera, const Location& place, const Double3& ahead, double down) {
    WorldView::main->SetViewLocation(place);
    const Double3 up = place.pos.normalized();
    camera.cameraSpace->transform.SetRotation(LookRotation(ahead - up * Double3::Dot(ahead, up), up));
    camera.cameraHolder->transform.SetLocalRotation(FromEuler({down, 0, 0}));
    camera.focusPoint = WorldView::FromPlanet_Pos(place.pos);
}
}

void DemoView::MoonSurface(GameCamera& camera) {
    Planet& moon = Planetarium::main->GetPlanet("Moon");
    const Double3 up{0, 0, -1}, east{1, 0, 0};
    // The terrain height is asked of a Location, so one at the bare radius comes first and is then
    // raised.
    Location place{TimewarpManager::WorldTime(), &moon, true, up * moon.radius, {}};
    place.pos = up * (moon.radius + place.GetTerrainHeight() + eyeHeight);
    LookFrom(camera, place, east, 0);
}

void DemoView::EarthOrbit(GameCamera& camera) {
    Planet& earth = Planetarium::main->GetPlanet("Earth");
    const Double3 sun = -earth.solarSystemPosition.normalized(), north{0, 1, 0};
    const Double3 up = AngleAxis(fromNoon, north) * (sun - north * sun.y).normalized();
    const Double3 ahead = Double3::Cross(north, up);
    const Double3 place = up * (earth.radius + orbitHeight) - ahead * asideOfOrbit;
    LookFrom(camera, {TimewarpManager::WorldTime(), &earth, false, place, {}}, ahead, 22);
}

void DemoView::From(GameCamera& camera, const Location& place, double heading, double down) {
    // Needs a place off the axis: on it this cross product is zero and there is no east.
    const Double3 up = place.pos.normalized(), east = Double3::Cross(up, Double3::up).normalized();
    const Double3 north = Double3::Cross(east, up);
    LookFrom(camera, place, north * std::cos(heading * degrees) + east * std::sin(heading * degrees), down);
}

double DemoView::TimeOfHour(const Planet& planet, const Double3& up, double hour) {
    constexpr int steps = 2000;
    const double turned = planet.GetPlanetRotation(evening + 1) - planet.GetPlanetRotation(evening);
    const double day = 1.2 * wholeTurn / std::abs(turned);  // seen from the sun it is a little longer
    double best = evening, nearest = 24;
    for (int i = 0; i < steps; ++i) {
        const double time = evening + day * i / steps;
        // Moves the planets for each trial and leaves them at the last one, so a caller has to
        // update them again for the time it shows.
        Planetarium::main->UpdatePlanetLocations(time);
        // The remainder wraps the difference into -12 to 12: 23.9 against 0.1 counts as 0.2 hours,
        // not 23.8.
        const double off = std::abs(std::remainder(HourAt(planet, up, time) - hour, 24));
        if (off < nearest) nearest = off, best = time;
    }
    return best;
}
