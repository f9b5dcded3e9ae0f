/*
 * Keeps places of the map by name and offers them to driving scripts as screen positions.
 */
#include "game/map/marks/MapPlaces.h"

#include <map>

#include "engine/scene/AtStart.h"
#include "game/driving/DrivingScript.h"
#include "game/map/MapModeSwitcher.h"
#include "game/map/MapSpace.h"

namespace {
// Made on first use, so it is ready even if another static initialiser calls in first.
std::map<std::string, Double3>& Marked() {
    static std::map<std::string, Double3> marked;
    return marked;
}

AT_START {
    DrivingScript::AddPlaces([](const std::string& name) -> std::optional<Vector2> {
        const auto found = Marked().find(name);
        // An empty answer means the name is unknown here or the map isn't showing.
        if (!MapModeSwitcher::Mode() || found == Marked().end()) return {};
        return MapSpace::ToScreen(found->second);
    });
};
}

// Marking a name again moves it.
void MapPlaces::Mark(const std::string& name, const Double3& place) { Marked()[name] = place; }
void MapPlaces::Reset() { Marked().clear(); }
