// What scripts can ask about a rocket's crew and gear.
#include <algorithm>

#include <nlohmann/json.hpp>

#include "engine/scene/AtStart.h"
#include "game/ships/parts/crew/CrewModule.h"
#include "game/ships/parts/gear/LandingLegModule.h"
#include "game/ships/parts/gear/ParachuteModule.h"
#include "game/ships/rockets/FlightState.h"
#include "game/ships/rockets/Rocket.h"

namespace {
const char* NameOf(DeploymentState state) {
    // Picked by the enum's value, so the words must stay in the order of DeploymentState, and a
    // new state needs its word here.
    constexpr const char* names[] = {"packed", "drogue", "half", "full", "cut", "gone"};
    return names[int(state)];
}

// One word while all do the same
template <class T, class F> Json StatesOf(const Rocket& rocket, F name) {
    // Legs that are "out", "out", "out" give the single word "out"; "out", "moving", "out" give a
    // list of three, in the order of GetModules.
    std::vector<std::string> states;
    for (const T* one : rocket.GetModules<T>()) states.emplace_back(name(*one));
    // A rocket without such parts gives null, not an empty list. The check also keeps front()
    // below from reading an empty vector.
    if (states.empty()) return {};
    if (std::ranges::all_of(states, [&](const std::string& state) { return state == states.front(); }))
        return states.front();
    return states;
}

// Each function reads the rocket it is handed when it is called, so no state is kept between two
// questions.
AT_START {
    FlightState::AddOfRocket("crew", [](Rocket& rocket) { return Json(CrewModule::NamesAboard(rocket)); });
    FlightState::AddOfRocket("parachute", [](Rocket& rocket) {
        return StatesOf<ParachuteModule>(rocket, [](const auto& one) { return NameOf(one.deploymentState); });
    });
    FlightState::AddOfRocket("legs", [](Rocket& rocket) {
        return StatesOf<LandingLegModule>(rocket, [](const auto& one) { return one.StateName(); });
    });
};
}
