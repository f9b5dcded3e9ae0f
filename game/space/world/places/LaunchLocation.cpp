#include "game/space/world/places/LaunchLocation.h"

#include "game/tools/localisation/Loc.h"

std::string LaunchLocation::GetDisplayName(LaunchLocationId id) {
    switch (id) {
        case LaunchLocationId::LaunchPad_1: return Loc::LaunchPad().ToString() + " A";
        case LaunchLocationId::LaunchPad_2: return Loc::LaunchPad().ToString() + " B";
        case LaunchLocationId::Runway_1: return Loc::Runway().ToString() + " 1";
        case LaunchLocationId::Runway_2: return Loc::Runway().ToString() + " 2";
        case LaunchLocationId::LandingZone_1: return Loc::LandingZone().ToString() + " 1";
        case LaunchLocationId::LandingZone_2: return Loc::LandingZone().ToString() + " 2";
    }
    return std::to_string(int(id));
}
