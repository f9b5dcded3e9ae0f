// A hard knock leaves an astronaut limp. He gets up from the ground once he lies still, or after a while in mid-air.
#include "engine/frame/Clock.h"
#include "engine/physics/Collider.h"
#include "engine/physics/Physics.h"
#include "engine/physics/Ragdoll.h"
#include "game/ships/astronauts/Astronaut_EVA.h"
#include "game/ships/astronauts/JetpackThrusters.h"
#include "game/ships/astronauts/animation/AstronautAnimator.h"
#include "game/ships/players/PlayerController.h"
#include "game/space/world/WorldView.h"
#include "game/tools/audio/ContinuousAudio.h"

namespace {
// In RunRagdoll anything below shortestRest leaves him limp, between the two he needs stillness
// and ground within sight, and past longestFall he gets up in any case.
constexpr double longestFall = 4, shortestRest = 1;          // seconds
constexpr double slowSpin = 10 * degrees, slowSpeed = 0.5;   // a second
constexpr double sight = 5;                                  // metres down from the hips
constexpr double lyingHeight = 0.45, standingHeight = 0.88;  // of the hips
constexpr double aboveGround = 0.1;                          // where he puts his feet
constexpr double toFirstPose = 0.5, toOldPose = 1;           // seconds
constexpr float cameraGlide = 0.4f;                          // seconds
}

// Falling

void Astronaut_EVA::EnterRagdoll() {
    // A getting-up still under way would go on posing the bones against the ragdoll, and
    // UpdateControl below asks whether he is planting.
    StopDeeds();
    // Both are read while the standing body still carries him; UpdateBodies then makes it
    // kinematic.
    const Double3 middle = rb->centreOfMass(), velocity = rb->velocity();
    // Position adds this to the first limb's place while he is limp, so his position does not jump
    // when the bodies change over.
    ragdollCenterOffset = middle - hips().transform.position();
    preRagdollPose = BoneData::Capture(*skeleton);
    // Comes before UpdateControl and UpdateBodies, which both go by it.
    state.ragdollState = RagdollState::Ragdoll;
    state.ragdollTime = 0;
    animator->ToggleAnimator(false);
    UpdateControl();
    UpdateBodies();
    // Every limb starts with the speed he had as a whole, so the fall goes on where the standing
    // body left off.
    for (const Ref<RigidBody>& body : ragdoll->bodies) body->SetVelocity(velocity);
    // RunRagdoll uses this without asking whether it is there, so whoever is limp must have it.
    state.ragdollData = RagdollData::Create(*ragdoll, *skeleton, ragdollCenterOffset);
    jetpack->ClearThrusters();
    audioModule->Stop();
}

// EnterRagdoll switches the bodies first and takes a pose and offset of its own, which the saved
// ones then replace. The time limp starts again at zero.
void Astronaut_EVA::RestoreRagdoll(const RagdollData& saved) {
    EnterRagdoll();
    saved.Apply(*ragdoll, *skeleton);
    ragdollCenterOffset = Double3(saved.offset);
    state.ragdollData = saved;
}

// Limbs swing freely in flight; on the ground the suit holds them.
void Astronaut_EVA::SettleRagdoll() {
    const auto below = GetGravityFactor() > 0 ? BelowHips() : std::nullopt;
    if (!below || below->distance >= lyingHeight) return ragdoll->Damp(ragdoll->MiddleVelocity(), 0.02, 0.3);
    // Lying on a ship he is held to the speed of the very point below him, its spin included; on
    // bare ground, to the planet at rest.
    const RigidBody* carrier = below->collider->body();
    ragdoll->Damp(carrier ? carrier->VelocityAt(below->point) : WorldView::FromPlanet_Vel({}), 0.7, 0.6);
}

void Astronaut_EVA::RunRagdoll() {
    state.ragdollTime += float(Clock::stepLength);
    // Done before any return below, so the data stays current also for someone who may not get up.
    state.ragdollData->Update(*ragdoll, *skeleton);
    if (disablePickup) return;
    if (state.ragdollTime > longestFall) return StartPickupFlying();
    const bool isStill = AngularVelocity().IsShorterThan(slowSpin) && Velocity().IsShorterThan(slowSpeed);
    if (state.ragdollTime > shortestRest && isStill && HeightOfHips()) StartPickupGround();
}

std::optional<RayHit> Astronaut_EVA::BelowHips() const {
    // His own limbs lie under his hips too. Without skipping astronauts the ray would end on them
    // and he would seem to lie on the ground anywhere.
    for (const RayHit& hit : Physics::RayHits(ActiveBody().transform().position(), -Up(), sight))
        if (!hit.collider->object().GetAbove<Astronaut_EVA>(true)) return hit;
    return {};
}

std::optional<double> Astronaut_EVA::HeightOfHips() const {
    const auto below = BelowHips();
    return below ? std::optional(below->distance) : std::nullopt;
}

// Getting up

void Astronaut_EVA::StartPickupGround() {
    const Transform& middle = ActiveBody().transform();
    const Double3 up = Up();
    const bool faceUp = Double3::Dot(middle.forward(), up) > 0;
    // On his back he will face where his feet point, on his face where his head points.
    const Double3 ahead = Double3::ProjectOnPlane(faceUp ? -middle.up() : middle.up(), up);
    // With the hips 0.3 above the ground this goes 0.2 down, which leaves the feet 0.1 above it.
    const Double3 feet = middle.position() + up * (aboveGround - HeightOfHips().value_or(aboveGround));
    // With the hips upright almost nothing is left of the flattened direction, so the old heading
    // serves.
    StandAt(feet, LookRotation(ahead.IsLongerThan(1e-3) ? ahead : rb->transform().forward(), up), {});
    pickUpRoutine = Start(GetUpFromGround(BoneData::Capture(*skeleton), faceUp));
}

void Astronaut_EVA::StartPickupFlying() {
    const Double3 up = Up();
    // Nothing in sight gives 5 - 0.1, cut to 0.88, a full leg length. Hips 0.4 above the ground
    // give 0.3, so his feet do not end up inside it.
    const double below = std::clamp(HeightOfHips().value_or(sight) - aboveGround, 0.0, standingHeight);
    StandAt(ActiveBody().transform().position() - up * below, rb->transform().rotation(), Velocity());
    pickUpRoutine = Start(GetUpInFlight(BoneData::Capture(*skeleton)));
}

// His limbs stay where they are; only what carries them changes. The view glides after it.
void Astronaut_EVA::StandAt(const Double3& place, const ::Rotation& turn, const Double3& velocity) {
    // Read while he is still limp: after the change of state below, Position and ActiveBody answer
    // for the standing body.
    const Double3 before = Position(), hipsPlace = ActiveBody().transform().position();
    const ::Rotation hipsTurn = ActiveBody().transform().rotation();
    ragdoll->MoveBonesToBodies();
    state.ragdollState = RagdollState::Pickup;
    state.ragdollData.reset();
    rb->transform().SetPose(place, turn);
    UpdateBodies();
    // Waits for UpdateBodies, which lets the body move freely again if physics runs.
    rb->SetVelocity(velocity);
    // The hips hang below the body that was just moved and went along with it; this puts them back
    // where they lay.
    hips().transform.SetPose(hipsPlace, hipsTurn);
    if (IsPlayer()) PlayerController::SetOffset(before - Position(), cameraGlide);
    // RunFixedUpdate breaks off a getting-up that lasts too long, counted from here.
    pickUpStartTime = Clock::time;
}

// The starting pose is taken by value because the routine outlives the call that starts it. It
// blends to the pose the clip was sampled for, so the animator can take over without a jerk.
Task<> Astronaut_EVA::GetUpFromGround(BoneData from, bool faceUp) {
    const BoneData& first = faceUp ? getUpBackPose : getUpFrontPose;
    for (double time = 0; time < toFirstPose;) {
        time += Clock::frameStep;
        BoneData::Blend(from, first, time / toFirstPose).Apply(*skeleton);
        co_await NextFrame();
    }
    animator->ToggleAnimator(true);
    co_await animator->PlayGetUpIE(!faceUp);  // on his face, that is
    ResetToIdle();
}

Task<> Astronaut_EVA::GetUpInFlight(BoneData from) {
    for (double time = 0; time < toOldPose;) {
        time += Clock::frameStep;
        BoneData::Blend(from, preRagdollPose, time / toOldPose).Apply(*skeleton);
        co_await NextFrame();
    }
    ResetToIdle();
}

// Also called when a getting-up was cut short, so it switches the animator on itself. Control
// returns only because the state is cleared before UpdateControl.
void Astronaut_EVA::ResetToIdle() {
    animator->ToggleAnimator(true);
    animator->PlayIdleWalk(0.2f);
    state.ragdollState = RagdollState::None;
    UpdateControl();
}

// What he was doing when something else happened to him
void Astronaut_EVA::StopDeeds() {
    pickUpRoutine.Stop();
    plantRoutine.Stop();
}
