// What the world simulation asks of a rocket in every frame and physics step.
#include "game/aero/AirflowData.h"
#include "game/aero/DragManager.h"
#include "game/parts/engines/BoosterModule.h"
#include "game/parts/engines/EngineModule.h"
#include "game/parts/engines/JetEngineModule.h"
#include "game/parts/engines/RcsModule.h"
#include "game/parts/fuel/ResourceManager.h"
#include "game/planets/Planet.h"
#include "game/rockets/Rocket.h"
#include "game/saves/WorldSession.h"
#include "game/world/SafeForce.h"

namespace {
constexpr double waterColliderHeight = 6000;  // metres: no sea matters further up
constexpr float stillAir = 0.5f;              // m/s: what is slower feels no drag
}

void Rocket::Update_Modules() {
    for (EngineModule* engine : GetModules<EngineModule>()) engine->RunUpdate();
    for (JetEngineModule* engine : GetModules<JetEngineModule>()) engine->RunUpdate();
    for (BoosterModule* booster : GetModules<BoosterModule>()) booster->RunUpdate();
}

bool Rocket::Update_TryDock() { return false; }  // docking ports try here, one after the other

// The module lists are fetched once, so the fuel flow and the thrust passes after it work on the
// same modules.
void Rocket::FixedUpdate_Modules(const AirflowData& airflow, const Double3&) {
    const auto engines = GetModules<EngineModule>();
    const auto jetEngines = GetModules<JetEngineModule>();
    const auto thrusters = GetModules<RcsModule>();
    // The flow runs before any engine does, so that the engines burn by what this step's flow has
    // settled.
    resourceManager->RunFlow(engines, jetEngines, thrusters);

    const float power = throttle.Effective();
    // Both values come from the same air density and are worked out once for all engines; each
    // engine then picks one by its vacuum flag. Boosters and thrusters get the ordinary one, jet
    // engines none.
    const float expansion = GetVacuumExpansion(airflow.density, false);
    const float vacuumExpansion = GetVacuumExpansion(airflow.density, true);
    for (EngineModule* engine : engines) engine->RunFixedUpdate(power, engine->vacuum ? vacuumExpansion : expansion);
    for (JetEngineModule* engine : jetEngines) engine->RunFixedUpdate(power);
    for (BoosterModule* booster : GetModules<BoosterModule>()) booster->RunFixedUpdate(expansion);
    for (RcsModule* thruster : thrusters) thruster->RunFixedUpdate(*rb, expansion);
    // Suspensions, wheels and landing legs stand here, in this order.

    const bool nearWater = location->planet->hasOceans && location->Height() < waterColliderHeight;
    // Every part is told in every step, also when the answer is no, so that leaving the sea or
    // climbing past the limit takes effect.
    for (Part* part : jointGroup.parts) part->LoadWaterColliders(nearWater);
}

void Rocket::FixedUpdate_Drag(const AirflowData& airflow, const Double3&) {
    // Parachutes open and pull here, before the drag.
    if (airflow.density <= 0 || airflow.speed < stillAir || WorldSession::Cheats().noAtmosphericDrag) return;
    // The drag is asked for against the airflow direction, and the force below points that way
    // too: area 2 at pressure 100 gives 200 against it.
    const auto drag = DragManager::GetDrag(*this, -airflow.direction);
    if (drag.area <= 0) return;
    const Double3 force = Double3(airflow.direction) * double(-drag.area * airflow.DragPressure());
    // Applied at the centre of pressure rather than the centre of mass, so the drag can also turn
    // the rocket.
    SafeForce::AddForceAtPosition(*rb, force, drag.centreOfPressure);
}

// Stands in for the fixed step while time is warped: no fuel flow, throttle or air is passed on
// here.
void Rocket::FixedUpdate_Timewarp() {
    for (EngineModule* engine : GetModules<EngineModule>()) engine->RunTimewarpUpdate();
    for (JetEngineModule* engine : GetModules<JetEngineModule>()) engine->RunTimewarpUpdate();
    for (BoosterModule* booster : GetModules<BoosterModule>()) booster->RunTimewarpUpdate();
    for (RcsModule* thruster : GetModules<RcsModule>()) thruster->RunTimewarpUpdate();
}

// What flight plans ask

bool Rocket::HasBurningEngines() const {
    // Only the switches are read, so an engine that is on counts even at zero throttle.
    const auto engines = GetModules<EngineModule>();
    const auto boosters = GetModules<BoosterModule>();
    return std::any_of(engines.begin(), engines.end(), [](const auto* engine) { return engine->isOn; }) ||
           std::any_of(boosters.begin(), boosters.end(), [](const auto* booster) { return booster->boosterOn; });
}

// The acceleration a plan can reckon with, at each engine's throttle limit and not at the present
// throttle. Empty if nothing that is on gives thrust.
std::optional<double> Rocket::GetAcceleration() const {
    double thrust = 0;  // tonnes-force
    for (const EngineModule* engine : GetModules<EngineModule>())
        if (engine->engineOn) thrust += engine->thrust * engine->throttleLimit;
    // Boosters count only when the engines give nothing; the two are never added up.
    if (thrust <= 0)
        for (const BoosterModule* booster : GetModules<BoosterModule>())
            if (booster->boosterOn) thrust += booster->thrust;
    if (thrust <= 0) return {};
    // 9.8 turns tonnes-force into kilonewtons: 40 tonnes of thrust on a mass of 20 give 19.6 m/s².
    return thrust * 9.8 / rb->mass();
}
