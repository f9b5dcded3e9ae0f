// What scripts can ask of a ship in air and water.
#include <nlohmann/json.hpp>

#include "engine/scene/AtStart.h"
#include "game/ships/aero/reentry/ReentryManager.h"
#include "game/ships/rockets/FlightState.h"
#include "game/ships/rockets/Rocket.h"

namespace {
// Starts from 0, so a rocket without parts gives 0, and so does one whose parts are all below
// that.
float Hottest(const Rocket& rocket) {
    float degrees = 0;
    for (const Part* part : rocket.jointGroup.parts) degrees = std::max(degrees, part->temperature);
    return degrees;
}

// Hands over functions, not values: nothing is worked out here.
AT_START {
    FlightState::AddOfRocket("hottest", Hottest);
    FlightState::AddOfRocket("exposed", ReentryManager::CountExposedParts);
    FlightState::AddOfRocket("inWater", [](const Rocket& rocket) { return rocket.hasSplashedIntoWater; });
};
}
