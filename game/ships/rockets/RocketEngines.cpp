// A rocket's engines, boosters and thrusters: run step by step, and what flight plans ask of them.
#include <algorithm>

#include "game/ships/parts/engines/BoosterModule.h"
#include "game/ships/parts/engines/EngineModule.h"
#include "game/ships/parts/engines/JetEngineModule.h"
#include "game/ships/parts/engines/RcsModule.h"
#include "game/ships/parts/engines/Thrust.h"
#include "game/ships/parts/fuel/ResourceManager.h"
#include "game/ships/players/PlayerController.h"
#include "game/ships/rockets/ControlModule.h"
#include "game/ships/rockets/Rocket.h"
#include "game/space/planets/AirflowData.h"

void Rocket::Update_Modules() {
    for (EngineModule* engine : GetModules<EngineModule>()) engine->RunUpdate();
    for (JetEngineModule* engine : GetModules<JetEngineModule>()) engine->RunUpdate();
    for (BoosterModule* booster : GetModules<BoosterModule>()) booster->RunUpdate();
}

void Rocket::RunEngines(const AirflowData& airflow) {
    const auto engines = GetModules<EngineModule>();
    const auto jetEngines = GetModules<JetEngineModule>();
    const auto thrusters = GetModules<RcsModule>();
    resourceManager->RunFlow(engines, jetEngines, thrusters);

    // Can only clear the flag: once the player has flown the rocket, it doesn't idle again until
    // something else sets it.
    idles = idles && !IsPlayer();
    // Switches the throttle itself off, so the engines stay out after this step too. It comes
    // before `power` is read, to count in this step already.
    if (PushesThePlayer()) throttle.throttleOn = false;
    const float power = idles ? 0 : throttle.Effective();
    const float expansion = GetVacuumExpansion(airflow.density, false);
    const float vacuumExpansion = GetVacuumExpansion(airflow.density, true);
    // Without power no engine pushes, so there is nothing to look for.
    const auto resting = power > 0 ? EnginesThatPushBack() : std::vector<const EngineModule*>();
    // A resting engine is still run, with no power, rather than skipped.
    for (EngineModule* engine : engines)
        engine->RunFixedUpdate(std::ranges::count(resting, engine) ? 0 : power,
                               engine->vacuum ? vacuumExpansion : expansion);
    for (JetEngineModule* engine : jetEngines) engine->RunFixedUpdate(power);
    // Boosters are given no power: neither the throttle nor idling holds them back.
    for (BoosterModule* booster : GetModules<BoosterModule>()) booster->RunFixedUpdate(expansion);
    for (RcsModule* thruster : thrusters) thruster->RunFixedUpdate(*rb, expansion);
}

// A stage that was let go burns on, and nobody aboard could stop it. It may help whoever climbs; but who has no engine
// of his own, or wants no thrust, can't get away from it.
bool Rocket::PushesThePlayer() const {
    const Rocket* ship = PlayerController::ActiveRocket();
    // Only a burning rocket that nobody controls can be in the way, and only of a player's ship
    // that is in physics itself.
    if (hasControl || throttle.Effective() == 0 || !ship || ship == this || !ship->PhysicsMode()) return false;
    // A ship with engines and its throttle open is taken to be able to get away.
    if (ship->throttle.Effective() > 0 && !ship->GetModules<EngineModule>().empty()) return false;
    const Double3 way = ship->Position() - Position();
    return std::ranges::any_of(GetModules<EngineModule>(), [&](const EngineModule* engine) {
        // The gimbal's up axis is the way the engine pushes. With the player 20 m straight above
        // and the engine pointing up, the product is 20, so it pushes towards him. One such engine
        // is enough.
        return Double3::Dot(engine->gimbal->transform.up(), way) > 0;
    });
}

// Two ships that are docked nose to nose would push against each other: then only the one that is flown does.
std::vector<const EngineModule*> Rocket::EnginesThatPushBack() const {
    const ControlModule* pilot = ControlModule::Best(GetModules<ControlModule>());
    // Without a pilot there is no ahead or back, and no engine has to rest.
    if (!pilot) return {};
    std::vector<const EngineModule*> ahead, back;
    for (const EngineModule* engine : GetModules<EngineModule>()) {
        const double push = Double3::Dot(engine->gimbal->transform.up(), pilot->transform().up());
        // 0.5 is the cosine of 60 degrees: an engine tilted by 45 (0.71) counts as ahead, one
        // tilted by 80 (0.17) belongs to neither side and never rests.
        if (engine->engineOn && std::abs(push) > 0.5) (push > 0 ? ahead : back).push_back(engine);
    }
    // Engines on one side only don't work against each other, so a ship may also fly on those that
    // point back.
    if (ahead.empty() || back.empty()) return {};
    const auto partOf = [](const Component& module) { return module.object().GetAbove<Part>(true); };
    // Engines of the pilot's own ship come off the list, even if they point back: only those of
    // ships docked to it rest.
    for (const JointGroup& ship : jointGroup.GetDockedShips())
        if (std::ranges::count(ship.parts, partOf(*pilot)))
            std::erase_if(back, [&](const auto* engine) { return std::ranges::count(ship.parts, partOf(*engine)); });
    return back;
}

void Rocket::FixedUpdate_Timewarp() {
    for (EngineModule* engine : GetModules<EngineModule>()) engine->RunTimewarpUpdate();
    for (JetEngineModule* engine : GetModules<JetEngineModule>()) engine->RunTimewarpUpdate();
    for (BoosterModule* booster : GetModules<BoosterModule>()) booster->RunTimewarpUpdate();
    for (RcsModule* thruster : GetModules<RcsModule>()) thruster->RunTimewarpUpdate();
}

// What flight plans ask

bool Rocket::HasBurningEngines() const {
    const auto engines = GetModules<EngineModule>();
    const auto boosters = GetModules<BoosterModule>();
    // OpenParachutes asks this too, to cut fallen canopies, so a change here also changes when
    // they are let go.
    return std::any_of(engines.begin(), engines.end(), [](const auto* engine) { return engine->isOn; }) ||
           std::any_of(boosters.begin(), boosters.end(), [](const auto* booster) { return booster->boosterOn; });
}

bool Rocket::FliesItsPlan() const {
    if (inputs->sas_Mode != StabilizationMode::Maneuver) return false;
    // Thrusters count only while they are on and the player shifts; turning alone doesn't fly a
    // plan.
    return HasBurningEngines() || (throttle.RCSOn() && inputs->IsShifting());
}

std::optional<double> Rocket::GetAcceleration() const {
    double thrust = 0;  // tonnes-force
    // The same engines that RunEngines lets rest are left out here, so that a plan doesn't count
    // on their thrust. Each other one counts up to its limit, whatever the throttle is now.
    const auto resting = EnginesThatPushBack();
    for (const EngineModule* engine : GetModules<EngineModule>())
        if (engine->engineOn && !std::ranges::count(resting, engine)) thrust += engine->thrust * engine->throttleLimit;
    // Boosters are counted only when no engine gives thrust.
    if (thrust <= 0)
        for (const BoosterModule* booster : GetModules<BoosterModule>())
            if (booster->boosterOn) thrust += booster->thrust;
    // Kilonewtons over tonnes give m/s²: 20 tonnes-force on 10 t come to about 19.6. With nothing
    // switched on, the next stage answers, and the result may be empty.
    return thrust > 0 ? thrust * kilonewtonsPerTonneForce / rb->mass() : NextStageAcceleration();
}
