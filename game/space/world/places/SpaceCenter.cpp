#include "game/space/world/places/SpaceCenter.h"

COMPONENT(SpaceCenter)

namespace {
using enum LaunchLocationId;
const struct {
    LaunchLocationId id;
    const char* name;
} places[] = {{LaunchPad_1, "LaunchPad_1"}, {LaunchPad_2, "LaunchPad_2"},     {Runway_1, "Runway_1"},
              {Runway_2, "Runway_2"},       {LandingZone_1, "LandingZone_1"}, {LandingZone_2, "LandingZone_2"}};
}

std::vector<LaunchLocation> SpaceCenter::launchLocationsNew() const {
    std::vector<LaunchLocation> locations;
    for (const auto& [id, name] : places) {
        const Transform& place = site->FindChild(name)->transform;
        locations.push_back({id, place.position(), place.rotation(), id == Runway_1 || id == Runway_2});
    }
    return locations;
}

LaunchLocation SpaceCenter::GetLaunchLocation(LaunchLocationId id) const {
    const auto locations = launchLocationsNew();
    for (const LaunchLocation& location : locations)
        if (location.id == id) return location;
    return locations.front();
}
