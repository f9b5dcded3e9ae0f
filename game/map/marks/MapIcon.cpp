/*
 * Gives a player its map mark, added to the player's object on first request, and works out where
 * that mark stands.
 */
#include "game/map/marks/MapIcon.h"

#include "engine/scene/SceneObject.h"
#include "game/map/MapSpace.h"
#include "game/world/ObjectPhysics.h"
#include "game/world/Player.h"

COMPONENT(MapIcon)

MapIcon& MapIcon::Of(Player& player) {
    MapIcon* icon = player.object().Get<MapIcon>();
    return icon ? *icon : player.object().Add<MapIcon>();
}

Double3 MapIcon::position() const {
    const Player& player = *object().Get<Player>();
    // With physics, the location is asked for as it is now; without, as for flags, the stored one
    // serves.
    return MapSpace::ToMapPosition(player.physics ? player.physics->GetLocationNow() : player.location->Value());
}
