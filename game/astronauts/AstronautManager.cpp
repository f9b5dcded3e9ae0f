/*
 * Finds an astronaut by exact name in the roster of the world in flight.
 */
#include "game/astronauts/AstronautManager.h"

#include "game/saves/LoadedWorld.h"

COMPONENT(AstronautManager)

const AstronautRegisterEntry* AstronautManager::GetAstronautByName(const std::string& name) const {
    const LoadedWorld* world = LoadedWorld::OfFlight();
    if (!world) return nullptr;
    const auto& roster = world->rest.astronautRegistry;
    const auto found = std::find_if(roster.begin(), roster.end(),
                                    [&](const AstronautRegisterEntry& entry) { return entry.astronautName == name; });
    // Points into the roster itself, so don't keep it across changes to the roster.
    return found == roster.end() ? nullptr : &*found;
}
