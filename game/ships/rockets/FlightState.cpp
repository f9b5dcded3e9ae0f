// What scripts can ask of a flight.
#include "game/ships/rockets/FlightState.h"

#include <algorithm>

#include <nlohmann/json.hpp>

#include "engine/frame/Clock.h"
#include "engine/math/Rotation.h"
#include "engine/scene/AtStart.h"
#include "game/ships/logbook/BranchManager.h"
#include "game/ships/logbook/FlightLogs.h"
#include "game/ships/logbook/LogText.h"
#include "game/ships/logbook/MissionSummary.h"
#include "game/ships/parts/engines/BoosterModule.h"
#include "game/ships/parts/engines/EngineModule.h"
#include "game/ships/parts/fuel/ResourceModule.h"
#include "game/ships/players/PlayerController.h"
#include "game/ships/players/WorldSimulation.h"
#include "game/ships/rockets/Rocket.h"
#include "game/ships/rockets/RocketStaging.h"
#include "game/space/planets/Planet.h"
#include "game/space/time/TimewarpManager.h"
#include "game/space/world/ObjectPhysics.h"
#include "game/tools/core/scene/SceneState.h"
#include "game/tools/driving/GameState.h"

// The test sits inside the stored function, so it is made anew at each question and not when the
// name is registered.
void FlightState::Add(const char* name, std::function<Json()> answer) {
    GameState::Add(name, [answer](Json& json) {
        // With no flight running, json stays as GameState handed it over. The "timewarp" answer
        // follows TimewarpManager::main without a test of its own and relies on this one.
        if (SceneState::gameManager && TimewarpManager::main) json = answer();
    });
}

// Goes through Add, so the test for a running flight comes first. The player is looked up at each
// question, since another one may be active by the next.
void FlightState::AddOfPlayer(const char* name, std::function<Json(Player&)> answer) {
    Add(name, [answer]() -> Json {
        Player* player = PlayerController::ActivePlayer();
        // A default Json is null, so a script can tell "no player" from a real zero.
        return player ? answer(*player) : Json();
    });
}

// Narrows AddOfPlayer once more: a player of another kind, such as a flag, fails the cast and the
// answer is null.
void FlightState::AddOfRocket(const char* name, std::function<Json(Rocket&)> answer) {
    AddOfPlayer(name, [answer](Player& player) -> Json {
        auto* rocket = dynamic_cast<Rocket*>(&player);
        return rocket ? answer(*rocket) : Json();
    });
}

// For commands, which can't go on without a rocket: where the answers above give null, this
// throws. The reference is to the rocket that is active now, so fetch it again for each command.
Rocket& FlightState::Flown(const DrivingScript::Command& command) {
    if (Rocket* rocket = PlayerController::ActiveRocket()) return *rocket;
    throw DrivingScript::Wrong(command, "no rocket is flown");
}

namespace {
using FlightState::Add, FlightState::AddOfPlayer, FlightState::AddOfRocket;

// "speed" and "orbitalSpeed" are the same sum and differ only in the flag handed on here.
double SpeedIn(const Player& player, bool surfaceFrame) {
    return player.location->ToTargetRelative_Vel(surfaceFrame).magnitude();
}

// Above the radius; none for what stands still or leaves.
Json HeightOnOrbit(Player& player, double Orbit::*radius) {
    if (!player.physics) return {};  // a flag
    const Trajectory& trajectory = player.physics->GetTrajectory();
    // front() on an empty list is undefined, so this has to come before it.
    if (trajectory.orbits.empty()) return {};
    // Only the first orbit of the trajectory counts. Its radii start at the planet's centre: a
    // periapsis of 345,000 over a planet of radius 315,000 gives 30,000.
    const double height = trajectory.orbits.front().*radius - player.location->planet->radius;
    // JSON can't write infinity or NaN; both become null.
    return std::isfinite(height) ? Json(height) : Json();
}

// Latitude and longitude, in degrees
Json PlaceOf(Player& player) {
    // Scaled to length one, so that y is the sine of the latitude and stays in the range that asin
    // takes.
    const Double3 up = player.location->ToTargetRelative_Pos(true).normalized();
    // The y axis runs through the poles, and longitude counts from -z towards +x: (0, 0, -1) gives
    // 0 and 0, (1, 0, 0) gives 0 and 90. The braces make a JSON array of the two.
    return {std::asin(up.y) / degrees, std::atan2(up.x, -up.z) / degrees};
}

// All it lived through, as texts
Json LogOf(Player& player) {
    const auto* logs = player.object().Get<FlightLogs>();
    // Made an array at once, so that a player without logs answers with an empty list and not with
    // null.
    Json texts = Json::array();
    if (!logs) return texts;
    const auto history = BranchManager::OfFlight().branches.GetLogs(logs->branch);
    // Choose decides which records of the branch are told; the texts keep its order.
    for (const LogRecord& record : MissionSummary::Choose(history)) texts.push_back(LogText::GetText(record));
    return texts;
}

// Weighs each tank by what it can hold instead of averaging the percentages: a full tank for 9 t
// beside an empty one for 1 t gives 0.9, not 0.5. Tanks of every resource type count together.
double FuelOf(const Rocket& rocket) {
    double fuel = 0, room = 0;
    for (const ResourceModule* tank : rocket.GetModules<ResourceModule>()) {
        // What fits in is the full mass without the dry share: 10 t at a dry share of 0.1 leaves
        // room for 9 t.
        const double full = tank->fullWetMass * (1 - tank->dryMassPercent);
        fuel += tank->resourcePercent * full;
        room += full;
    }
    // Without tanks, or with tanks that hold nothing, the answer is 0 instead of a division by
    // zero.
    return room > 0 ? fuel / room : 0;
}

// Engines and boosters
auto CountBurning(const Rocket& rocket) {
    // Adds up two kinds of module, since each keeps its own flag for being lit.
    return std::ranges::count_if(rocket.GetModules<EngineModule>(), &EngineModule::isOn) +
           std::ranges::count_if(rocket.GetModules<BoosterModule>(), &BoosterModule::boosterOn);
}

// Only registers at program start; the functions run later, when a script asks. Choose the Add by
// what the answer touches: whatever needs a player or a rocket gets it as a reference that is
// already checked.
AT_START {
    Add("worldTime", TimewarpManager::WorldTime);
    Add("timewarp", [] { return TimewarpManager::main->timewarpSpeed; });
    Add("rockets", [] { return WorldSimulation::main->rockets().size(); });
    Add("paused", [] { return Clock::timeScale == 0; });
    AddOfPlayer("player", [](Player& player) { return player.GetCustomOrDisplayName(); });
    AddOfPlayer("planet", [](Player& player) { return player.location->planet->name; });
    AddOfPlayer("place", PlaceOf);
    AddOfPlayer("altitude", [](Player& player) { return player.location->GetHeightFromTerrain(); });
    AddOfPlayer("groundHeight", [](Player& player) { return player.location->GetTerrainHeight(); });
    AddOfPlayer("speed", [](Player& player) { return SpeedIn(player, true); });
    AddOfPlayer("verticalSpeed", [](Player& player) { return player.location->VerticalVelocity(); });
    AddOfPlayer("orbitalSpeed", [](Player& player) { return SpeedIn(player, false); });
    AddOfPlayer("periapsis", [](Player& player) { return HeightOnOrbit(player, &Orbit::periapsis); });
    AddOfPlayer("apoapsis", [](Player& player) { return HeightOnOrbit(player, &Orbit::apoapsis); });
    AddOfPlayer("log", LogOf);
    AddOfRocket("throttle", [](Rocket& rocket) { return rocket.throttle.Effective(); });
    AddOfRocket("burning", CountBurning);
    AddOfRocket("stages", [](Rocket& rocket) { return rocket.staging->data.stages.size(); });
    AddOfRocket("parts", [](Rocket& rocket) { return rocket.jointGroup.parts.size(); });
    AddOfRocket("mass", [](Rocket& rocket) { return rocket.rb->mass(); });
    AddOfRocket("fuel", FuelOf);
    AddOfRocket("spin", [](Rocket& rocket) { return rocket.rb->angularVelocity().magnitude(); });  // radians a second
};
}
