/*
 * Turns players, planets and landmarks into short texts of a kind and a value, and finds them
 * again. Split takes the text apart, and the other methods choose by its kind. For players the
 * value is a position in a list, so it holds as long as the list keeps its order; planets and
 * landmarks go by name. The same player address can be looked up in the running world with
 * ParsePlayer or in a save's own lists with GetPlayerLocation.
 */
#include "game/ships/saves/PlayerAddress.h"

#include <charconv>

#include "engine/log/Log.h"
#include "game/ships/astronauts/Astronaut_EVA.h"
#include "game/ships/players/Flag.h"
#include "game/ships/players/WorldSimulation.h"
#include "game/ships/rockets/Rocket.h"
#include "game/ships/saves/GameSave.h"
#include "game/space/planets/Planetarium.h"
#include "game/space/terrain/heights/Landmark.h"
#include "game/space/terrain/heights/TerrainGlobalData.h"

namespace {
const char* const playerKinds[] = {"rocket", "astronaut", "flag"};
constexpr double viewHeight = 20;  // metres above the space centre

struct Parts {
    std::string kind, value;
};
// "planet:Moon" gives "planet" and "Moon". The value ends at a second colon, so "rocket:3:x" gives
// "3"; without one the length becomes huge and substr stops at the end of the text. No address or
// no colon gives two empty strings, which match no kind.
Parts Split(const PlayerAddress::Address& address) {
    if (!address) return {};
    const auto colon = address->find(':');
    if (colon == std::string::npos) return {};
    return {address->substr(0, colon), address->substr(colon + 1, address->find(':', colon + 1) - colon - 1)};
}

// None when the address names no player. What should name one and doesn't is reported.
std::optional<int> PlayerIndex(const PlayerAddress::Address& address) {
    // The address must hold a text, since the reports below read it. Callers check that first.
    const std::string value = Split(address).value;
    int index = 0;
    const auto [end, error] = std::from_chars(value.data(), value.data() + value.size(), index);
    // The whole value has to be a number: "rocket:" and "rocket:3x" are refused here. "rocket:-1"
    // passes as a number and is refused below by its sign.
    if (!PlayerAddress::IsPlayerAddress(address) || error != std::errc() || end != value.data() + value.size()) {
        Log::Error("Invalid player address: " + *address);
        return {};
    }
    if (index >= 0) return index;
    Log::Error("Invalid index:" + value + " for player address: " + *address);
    return {};
}

// None for one that is on its way out.
template <class T>
PlayerAddress::Address AddressIn(const std::vector<T*>& list, const char* kind, const Player* player) {
    const auto found = std::find(list.begin(), list.end(), player);
    if (found == list.end()) return {};
    return kind + std::to_string(found - list.begin());
}

// The pointer leads into the save's own list, so it is good while the save lives and that list
// isn't changed. An index past the end gives null without a report.
template <class T> const LocationSave* PlaceOf(const std::vector<T>& saves, int index) {
    return index < int(saves.size()) ? &saves[index].location : nullptr;
}

const LocationSave* PlaceOfPlayer(const GameSave& save) {
    if (!PlayerAddress::IsPlayerAddress(save.playerAddress)) return nullptr;
    const auto index = PlayerIndex(save.playerAddress);
    if (!index) return nullptr;
    const std::string kind = Split(save.playerAddress).kind;
    if (kind == "rocket") return PlaceOf(save.rocketSaves, *index);
    if (kind == "astronaut") return PlaceOf(save.astronauts_EVA, *index);
    // Flags are what remains: PlaceOfPlayer has already refused kinds that aren't in playerKinds.
    return PlaceOf(save.flags, *index);
}
}

PlayerAddress::Address PlayerAddress::FromPlayer(const Player* player) {
    if (!player) return {};
    const WorldSimulation& world = *WorldSimulation::main;
    switch (player->Kind()) {
        // Numbers count among living astronauts here and in ParsePlayer. Both must use the same
        // list, or an address would lead to somebody else.
        case PlayerType::Astronaut: return AddressIn(world.LivingAstronauts(), "astronaut:", player);
        case PlayerType::Flag: return AddressIn(world.flags(), "flag:", player);
        default: return AddressIn(world.rockets(), "rocket:", player);
    }
}

PlayerAddress::Address PlayerAddress::FromSelectable(const ISelectable* selected) {
    if (const auto* player = dynamic_cast<const Player*>(selected)) return FromPlayer(player);
    if (const auto* planet = dynamic_cast<const Planet*>(selected)) return "planet:" + planet->name;
    if (const auto* landmark = dynamic_cast<const Landmark*>(selected)) return "landmark:" + landmark->codeName;
    return {};
}

bool PlayerAddress::IsPlayerAddress(const Address& address) {
    const std::string kind = Split(address).kind;
    return std::find(std::begin(playerKinds), std::end(playerKinds), kind) != std::end(playerKinds);
}

// Looks at the kind alone. "rocket:abc" and a planet that doesn't exist pass, and fail later when
// they are looked up.
bool PlayerAddress::IsValidAddress(const Address& address) {
    const std::string kind = Split(address).kind;
    return IsPlayerAddress(address) || kind == "planet" || kind == "landmark";
}

Player* PlayerAddress::ParsePlayer(const Address& address) {
    // No address is an ordinary case and stays silent; PlayerIndex would report it, and couldn't
    // even read it.
    if (!address || address->empty()) return nullptr;
    const auto index = PlayerIndex(address);
    if (!index) return nullptr;
    // A number past the end is no error: it gives null, for instance when the list has become
    // shorter since the address was made.
    const auto at = [&](const auto& list) -> Player* { return *index < int(list.size()) ? list[*index] : nullptr; };
    const std::string kind = Split(address).kind;
    if (kind == "rocket") return at(WorldSimulation::main->rockets());
    return kind == "flag" ? at(WorldSimulation::main->flags()) : at(WorldSimulation::main->LivingAstronauts());
}

ISelectable* PlayerAddress::ToSelectable(const Address& address, ISelectable* otherwise) {
    // A player address is settled here, found or not, and never goes on to the planets.
    if (IsPlayerAddress(address)) {
        Player* player = ParsePlayer(address);
        return player ? player : otherwise;
    }
    const auto [kind, value] = Split(address);
    for (Planet* planet : Planetarium::main->planets) {
        if (kind == "planet" && planet->name == value) return planet;
        // Landmarks are searched just for their own kind, and on planets that have terrain. The
        // first one with the code name wins, in the order of the planets.
        if (kind != "landmark" || !planet->terrainData) continue;
        for (const auto& landmark : planet->terrainData->landmarksOnMap)
            if (landmark->codeName == value) return landmark.get();
    }
    return otherwise;
}

// The save's worldTime is used to place the player, not the time of the running world. A broken or
// outdated address falls through to the fallback.
Location PlayerAddress::GetPlayerLocation(const GameSave& save, const std::optional<Location>& fallback) {
    if (const LocationSave* place = PlaceOfPlayer(save)) return place->ToLocation(save.worldTime);
    if (fallback) return *fallback;
    Planet& home = *Planetarium::main->originPlanet;
    // The height is added to the radius along negative z: with a radius of 300000 m the place is
    // at z = -300020.
    return {save.worldTime, &home, true, {0, 0, -(home.radius + viewHeight)}, {}};
}
