/*
 * Runs a solid booster from ignition to burnout. Each physics step pushes the rocket and takes
 * fuel away, and the part's mass follows the fuel; the frame update draws the effects and tells
 * the player when it is empty.
 */
#include "game/ships/parts/engines/BoosterModule.h"

#include <algorithm>

#include "engine/frame/Clock.h"
#include "engine/physics/RigidBody.h"
#include "game/ships/cameras/CameraShake.h"
#include "game/ships/parts/Part.h"
#include "game/ships/parts/SavedValues.h"
#include "game/ships/parts/engines/Thrust.h"
#include "game/ships/rockets/Rocket.h"
#include "game/space/world/SafeForce.h"
#include "game/tools/core/scene/SceneState.h"
#include "game/tools/localisation/Loc.h"
#include "game/tools/settings/CheatsState.h"
#include "game/tools/ui/MsgDrawer.h"

COMPONENT(BoosterModule)

void BoosterModule::Initialize() {
    ApplyMass();
    SetBoosterOn(boosterOn);
    effects.Initialize();
}

void BoosterModule::ApplyMass() {
    // With a wet mass of 10, a dry share of 0.2 and a fuel mass of 8, a half full booster weighs 2
    // + 4 = 6. The clamp matters in the last step, when fuelPercent can fall below 0 before
    // BurnOut sets it to 0.
    part->mass = float(double(fullWetMass) * dryMassPercent + FuelMass() * std::clamp(fuelPercent, 0.0, 1.0));
}

void BoosterModule::SetResourcePercent(double percent) {
    fuelPercent = percent;
    ApplyMass();
}

void BoosterModule::IgniteBooster(PartEventHolder&) {
    if (fuelPercent <= 0) return MsgDrawer::ShowMsg(Loc::Out_Of_Solid_Fuel().ToString() + "!");
    if (boosterOn) return MsgDrawer::ShowMsg(Loc::Solid_Boosters_Cannot_Turn_Off());
    SetBoosterOn(true);
    CameraShake::Add(0.3f, 3, transform().position());
}

void BoosterModule::SetBoosterOn(bool on) {
    // Without a loaded rocket nothing changes, boosterOn included.
    if (!rocket || !rocket->IsLoaded()) return;
    if (audioModule && SceneState::IsWorldScene()) audioModule->SetPlaying(on, 1);
    boosterOn = on;
}

void BoosterModule::RunFixedUpdate(float vacuumExpansion) {
    lastVacuumExpansion = vacuumExpansion;
    if (!boosterOn) return;
    // Brings the sound back after a time warp, which stops it but leaves boosterOn as it was.
    if (audioModule && !audioModule->IsPlaying()) audioModule->SetPlaying(true, 1);
    const Transform& nozzle = part->transform();
    SafeForce::AddForceAtPosition(*rocket->rb, nozzle.up() * (thrust * kilonewtonsPerTonneForce), nozzle.position());
    // A step of 0.02 s at a burn rate of 0.1 takes 0.0002 of a fuel mass of 10.
    if (!CheatsState::current.infiniteFuel)
        SetResourcePercent(fuelPercent - Clock::stepLength * BurnRate() / FuelMass());
    if (fuelPercent <= 0) BurnOut();
}

void BoosterModule::BurnOut() {
    SetResourcePercent(0);
    SetBoosterOn(false);
    // Only noted here; RunUpdate shows it once and clears it.
    outOfFuelMsgPending |= rocket->IsPlayer();
}

void BoosterModule::RunUpdate() {
    effects.UpdateEffects(rocket->location.get(), boosterOn, lastVacuumExpansion, Clock::frameStep);
    if (std::exchange(outOfFuelMsgPending, false)) MsgDrawer::ShowMsg(Loc::Out_Of_Solid_Fuel());
}

void BoosterModule::RunTimewarpUpdate() {
    if (audioModule && audioModule->IsPlaying()) audioModule->Stop();
    effects.UpdateEffects(rocket->location.get(), 0, 0, Clock::frameStep);
}

void BoosterModule::Load(bool loaded) {
    if (audioModule) audioModule->SetPlaying(loaded && boosterOn, 1);
}

SavedValues BoosterModule::Saved() {
    return {SavedFlag("booster_on", boosterOn), SavedShare("fuel_percentage", fuelPercent),
            SavedShare("glow", effects.heatGlow)};
}
