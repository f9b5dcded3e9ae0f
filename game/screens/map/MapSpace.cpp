/*
 * Turns places in the solar system into map units, and map units into pixels. A location is first
 * resolved to its solar system position, then FromSolarSystem takes off the focus and scales the
 * rest, and ToScreen projects the result through the map camera. Since the focus is set anew in
 * each frame, a map position holds for the frame in which it was worked out.
 */
#include "game/screens/map/MapSpace.h"

#include "engine/graphics/Camera.h"
#include "engine/scene/SceneObject.h"
#include "game/screens/map/MapFocusManager.h"
#include "game/ships/players/Player.h"
#include "game/space/planets/Planet.h"
#include "game/space/world/ObjectPhysics.h"

Double3 MapSpace::ToMapPosition(const Location& location) { return FromSolarSystem(location.GetSolarSystemPosition()); }

Double3 MapSpace::ToMapPosition_Pos(const Planet& planet, const Double3& position) {
    return FromSolarSystem(planet.solarSystemPosition + position);
}

Location MapSpace::PlaceOf(const ISelectable& one) {
    const auto* player = dynamic_cast<const Player*>(&one);
    return player && player->physics ? player->physics->GetLocationNow() : one.GetLocation();
}

std::optional<Vector2> MapSpace::ToScreen(const Double3& mapPosition) {
    const Camera& camera = MapFocusManager::GetMapCamera();
    const Transform& eye = camera.transform();
    // The product is the depth along the line of sight. Zero or less means beside or behind the
    // eye, where a projection gives no usable pixel.
    if (Double3::Dot(mapPosition - eye.position(), eye.forward()) <= 0) return {};
    const Double3 pixel = camera.WorldToScreen(mapPosition);
    return Vector2(float(pixel.x), float(pixel.y));
}
