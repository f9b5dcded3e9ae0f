/*
 * Runs a liquid-fuel engine from switch to force. A physics step takes the throttle, checks the
 * fuel that the flow model has brought, decides whether the engine burns and pushes the rocket.
 * Running dry and changes of sound are only flagged there, and the next frame answers them. The
 * fuel flow has to run first, since both the check and the force read its result from the
 * consumer.
 */
#include "game/ships/parts/engines/EngineModule.h"

#include "engine/log/Log.h"
#include "game/ships/parts/SavedValues.h"
#include "game/ships/parts/engines/Thrust.h"
#include "game/ships/rockets/Rocket.h"
#include "game/space/time/WorldClock.h"
#include "game/space/world/SafeForce.h"
#include "game/tools/audio/SoundPlayer.h"
#include "game/tools/localisation/Loc.h"
#include "game/tools/ui/MsgDrawer.h"

COMPONENT(EngineModule)

void EngineModule::Initialize() {
    if (consumer) consumer->maxConsumptionRate = thrust / efficiency_Isp;
    if (!gimbal) {
        gimbal = object();
        Log::Warning("EngineModule " + object().name + " has no gimbal set, using transform instead");
    }
    effects.Initialize();
}

void EngineModule::SetEngineOn(bool on) {
    if (on && !HasFuel()) return MsgDrawer::ShowMsg(Loc::Out_Of_Liquid_Fuel().ToString() + "!");
    engineOn = on;
    UpdateAudio();
    if (on && rocket && rocket->IsPlayer() && !rocket->throttle.throttleOn) rocket->throttle.TellIgnition();
}

void EngineModule::RunFixedUpdate(float throttle, float expansion) {
    // Kept even while the engine is off: the fuel demand of the next step is worked out from this
    // value, through CurrentThrottle, before this method runs again.
    const float throttleBefore = std::exchange(rocketThrottle, std::min(throttle, throttleLimit));
    const bool wasOn = isOn;
    vacuumExpansion = expansion;
    // No consumer counts as no fuel, so engineOn is cleared and Push can rely on consumer being
    // set.
    if (!HasFuel()) {
        outOfFuelMsgPending |= wasOn && rocket->IsPlayer();
        engineOn = false;
    }
    isOn = engineOn && rocketThrottle > 0;
    audioDirty |= isOn != wasOn || rocketThrottle != throttleBefore;
    if (isOn) Push();
}

void EngineModule::Push() {
    // A thrust of 100 at half throttle with full flow gives 100 * 9.8 * 0.5 = 490 kilonewtons.
    const double force = thrust * kilonewtonsPerTonneForce * rocketThrottle * consumer->flowPercentage;
    SafeForce::AddForceAtPosition(*rocket->rb, gimbal->transform.up() * force, gimbal->transform.position());
}

void EngineModule::RunUpdate() {
    effects.UpdateEffects(rocket->location.get(), CurrentThrottle(), vacuumExpansion, Clock::frameStep);
    if (std::exchange(outOfFuelMsgPending, false)) {
        MsgDrawer::ShowMsg(Loc::Out_Of_Liquid_Fuel());
        SoundPlayer::PlaySFXClip(outOfFuelAudio, transform());
    }
    if (std::exchange(audioDirty, false)) UpdateAudio();
}

void EngineModule::RunTimewarpUpdate() {
    // engineOn stays as it was, so the engine can burn again once normal physics steps resume.
    if (std::exchange(isOn, false)) UpdateAudio();
    effects.UpdateEffects(rocket->location.get(), 0, 0, WorldClock::FrameLength());
}

void EngineModule::UpdateAudio() {
    if (audioModule) audioModule->SetPlaying(isOn && rocketThrottle > 0, CurrentThrottle());
}

void EngineModule::Load(bool loaded) {
    if (loaded) return UpdateAudio();
    if (audioModule) audioModule->Stop();
    effects.ResetEffects();
}

SavedValues EngineModule::Saved() {
    return {SavedFlag("engine_on", engineOn), SavedShare("throttle_limit", throttleLimit),
            SavedShare("glow", effects.heatGlow)};
}
