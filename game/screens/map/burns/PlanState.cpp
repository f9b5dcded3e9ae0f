// What scripts can ask of the way ahead: target, plan, and where it leads. And how they change a burn:
//
//   pull "Pull Prograde" 60   # finger 1 holds the handle 60 canvas units from where it rests, until `touch 1 up`
#include <utility>

#include <nlohmann/json.hpp>

#include "engine/canvas/Canvas.h"
#include "engine/input/ScriptedInput.h"
#include "engine/scene/AtStart.h"
#include "game/screens/map/burns/AxisGizmo.h"
#include "game/screens/map/burns/MapManeuvers.h"
#include "game/ships/players/Player.h"
#include "game/ships/rockets/FlightState.h"
#include "game/space/planets/Planet.h"
#include "game/space/planning/ClosestApproach.h"
#include "game/space/planning/Maneuvers.h"
#include "game/space/planning/Navigation.h"
#include "game/tools/driving/DrivingScript.h"

namespace {
// Indexed by the number of Navigation's state, so the order must match its values; a new state
// needs a name here too.
const char* const windows[] = {"NoTransfer",
                               "InsideTransferWindow",
                               "UpcomingTransferWindow",
                               "InsideEjectionWindow",
                               "UpcomingEjectionWindow",
                               "InsidePlanetaryTransferWindow_InsideEjectionWindow",
                               "InsidePlanetaryTransferWindow_UpcomingEjectionAngle",
                               "UpcomingPlanetaryTransferWindow"};

Json TargetName() {
    const ISelectable* target = Navigation::main->target.Value().get();
    // The cast of a null target gives null, so having no target falls through to a null Json.
    if (const auto* planet = dynamic_cast<const Planet*>(target)) return planet->name;
    return target ? Json(target->GetCustomOrDisplayName()) : Json();
}

Json NodesOf(Player& player) {
    const Maneuvers* plan = player.GetManeuvers();
    // No plan gives null, a plan without nodes an empty array.
    if (!plan) return {};
    Json nodes = Json::array();
    for (const auto& node : plan->maneuvers)
        nodes.push_back({{"time", node->Time()},
                         {"planned", node->GetLocalDeltaV().magnitude()},
                         {"remaining", glm::length(node->cachedBurn.remainingDeltaV)}});
    return nodes;
}

// The planets whose care it leads through, in order
Json WayOf(Player& player) {
    Json way = Json::array();
    // Neighbours around the same planet are merged, others aren't: pieces around A, A, B, A give
    // A, B, A.
    for (const Orbit& orbit : MapManeuvers::GetWayAhead(player))
        if (way.empty() || way.back() != orbit.planet->name) way.push_back(orbit.planet->name);
    return way;
}

Json ApproachOf(Player& player) {
    const auto [way, target, start] = MapManeuvers::GetLastWay(player, Navigation::main->target.Value().get());
    const auto found = way ? ClosestApproach::Find(*way, *target, start) : std::nullopt;
    return found ? Json(found->Distance()) : Json();
}

// How low it leads over each of them, and how near to the target if it doesn't lead there; metres. Burns change a
// visit, coming back years later doesn't.
Json LowestOf(Player& player) {
    Json lowest = Json::object();
    const Planet* visited = nullptr;
    for (const Orbit& orbit : MapManeuvers::GetWayAhead(player)) {
        const Planet* planet = orbit.planet;
        // The exchange stands first so that it runs for every piece. A height is written if the
        // piece before was around the same planet or the planet has no entry yet: A 200, A 150, B
        // 50, A 900 gives A 150 and B 50.
        if (std::exchange(visited, planet) == planet || !lowest.contains(planet->name))
            lowest[planet->name] = orbit.periapsis - planet->radius;
    }
    // An approach is found only with a target, so TargetName gives a string here and not null.
    if (const Json approach = ApproachOf(player); !approach.is_null())
        lowest[TargetName().get<std::string>()] = approach;
    return lowest;
}

Task<> Pull(DrivingScript& script, DrivingScript::Command command) {
    const auto middle = Canvas::Find("Burn Middle");
    if (!middle) throw DrivingScript::Wrong(command, "no burn is open on the map");
    const AxisGizmo& handles = *middle->element->GetBelow<AxisGizmo>();
    // A finger that already holds a handle is only moved, so pulls can follow each other.
    // Otherwise a frame must pass after the touch, so that the handle is held before HeldTip is
    // asked.
    if (!handles.holdingGizmo) {
        script.devices().Touch(1, script.Find(command, 1));
        co_await NextFrame();
    }
    const float unit = middle->element->GetAbove<Canvas>(true)->scale();
    // Both are canvas units from the middle: with rest at (0, 100) and 60 to pull, the finger goes
    // to 160 along y, which is 320 pixels at a scale of 2.
    const Vector2 rest = handles.HeldTip(), further = glm::normalize(rest) * float(DrivingScript::Number(command, 2));
    script.devices().Touch(1, middle->centre + (rest + further) * unit);
    co_await NextFrame();
}

// The lambda beside Pull drops the number it reads: it is there only to check the command.
AT_START {
    DrivingScript::AddCommand({"pull", "pull HANDLE UNITS", 2, 2,
                               [](const DrivingScript::Command& command) { DrivingScript::Number(command, 2); }, Pull});
    FlightState::Add("target", TargetName);
    FlightState::Add("window", [] { return windows[int(Navigation::main->state)]; });
    FlightState::AddOfPlayer("nodes", NodesOf);
    FlightState::AddOfPlayer("way", WayOf);
    FlightState::AddOfPlayer("lowest", LowestOf);
    FlightState::AddOfPlayer("closestApproach", ApproachOf);
};
}
