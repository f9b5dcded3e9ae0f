/*
 * Keeps places of the map by name in one table, from which a lookup handed to DrivingScript
 * answers with pixels, or with nothing outside map mode or for an unknown name.
 */
#include "game/screens/map/marks/MapPlaces.h"

#include <map>

#include "engine/scene/AtStart.h"
#include "game/screens/map/MapModeSwitcher.h"
#include "game/screens/map/MapSpace.h"
#include "game/tools/driving/DrivingScript.h"

namespace {
std::map<std::string, Double3>& Marked() {
    static std::map<std::string, Double3> marked;
    return marked;
}

AT_START {
    DrivingScript::AddPlaces([](const std::string& name) -> std::optional<Vector2> {
        const auto found = Marked().find(name);
        if (!MapModeSwitcher::Mode() || found == Marked().end()) return {};
        return MapSpace::ToScreen(found->second);
    });
};
}

// A name marked again moves to the later place.
void MapPlaces::Mark(const std::string& name, const Double3& place) { Marked()[name] = place; }
void MapPlaces::Reset() { Marked().clear(); }
