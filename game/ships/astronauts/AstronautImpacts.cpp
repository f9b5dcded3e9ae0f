// What an astronaut touches: ground to stand on, and what hits him. And what his steps sound like.
#include "engine/physics/Collider.h"
#include "engine/scene/Layers.h"
#include "game/ships/astronauts/AstronautSurroundings.h"
#include "game/ships/astronauts/EVASpawner.h"
#include "game/ships/astronauts/animation/AnimationReceiver.h"
#include "game/ships/effects/ParticleEffects.h"
#include "game/tools/audio/SoundPlayer.h"
#include "game/tools/settings/CheatsState.h"

using AnimState = AstronautAnimator::AnimState;

namespace {
// As a cosine this is about 37 degrees: a touch further than that from straight below his middle
// doesn't carry him.
constexpr double below = 0.8;          // of the way from his middle: the rest is beside him
constexpr double lightGravity = 0.85;  // of 9.8 m/s²: there he hops

// Terrain alone counts as ground. A rocket under his feet carries him too, but is not ground in
// this sense.
bool IsGround(const Contact& contact) {
    return contact.other && contact.other->object().layer == Layer::TerrainCollider;
}
}

// Notes in touched what he stands on, from the first contact point that lies low enough. Ground is
// only ever added, so a rocket touched as well doesn't wipe it out. The carrier's velocity is
// taken at the point of contact, which includes its turning; what has no body counts as at rest.
void Astronaut_EVA::UpdateGrounded(const Contact& contact) {
    NoteCarried();
    const Double3 middle = capsuleCollider->transform().position(), up = Up();
    for (const ContactPoint& point : contact.points) {
        if (Double3::Dot((point.position - middle).normalized(), up) >= -below) continue;
        const RigidBody* carrier = contact.other ? contact.other->body() : nullptr;
        touched.below = true;
        touched.ground |= IsGround(contact);
        touched.velocity = carrier ? carrier->VelocityAt(point.position) : Double3::zero;
        return;
    }
}

// From one piece of ground to the next there is no impact, however fast he slides; only what rises before him counts.
double Astronaut_EVA::ImpactSpeed(const Contact& contact) const {
    if (!touchesGround || !IsGround(contact) || contact.points.empty()) return contact.relativeVelocity.magnitude();
    // Sliding at 10 m/s over level ground and meeting it at 1 m/s counts as 1, not as about 10.
    return std::abs(Double3::Dot(contact.relativeVelocity, contact.points.front().normal));
}

void Astronaut_EVA::OnContactStay(const Contact& contact) { UpdateGrounded(contact); }

// Sorts a touch by its speed, hardest first: death, falling limp, a landing, or simply walking on.
// UpdateGrounded runs before that because the landing needs the velocity it notes.
void Astronaut_EVA::OnContactEnter(const Contact& contact) {
    if (!IsAlive() || IsLimp()) return;
    UpdateGrounded(contact);
    const double speed = ImpactSpeed(contact);
    // With collision damage switched off, such a hit goes on to the next test and still knocks him
    // over.
    if (speed >= impactDeath && !CheatsState::current.noCollisionDamage) return StartDeathAnimation();
    const bool isOnPlanet = location->surfaceRelative;
    if (speed > (isOnPlanet ? impactCrash : impactCrashSpace)) {
        EnterRagdoll();
        // The limp body flies on with the velocity remembered from before, not with what the
        // impact has left him.
        SetVelocity(lastVelocity);
        return SoundPlayer::PlaySFXClip({"crash"}, rb->transform());
    }
    // Getting up and planting a flag are not cut short by a landing.
    if (state.ragdollState != RagdollState::None || plantRoutine.IsRunning()) return;
    if (!isOnPlanet) {
        SoundPlayer::PlaySFXClip({"astronautBump"}, rb->transform());
        return animator->PlayIdleWalk(0);
    }
    // While he hops, touching down is part of the gait and must not start a landing.
    if (animator->animationState == AnimState::JumpWalk) return;
    if (speed < landingSpeedThreshold) {
        if (animator->animationState != AnimState::Grounded) animator->PlayIdleWalk(0.25f);
        return;
    }
    animator->PlayLanding();
    // He comes to rest against what he landed on, so on a moving rocket he takes over its speed
    // instead of stopping in the scene.
    rb->SetVelocity(touched.velocity);
    SoundPlayer::PlaySFXClip({"landing"}, rb->transform());
}

// What his clips tell

void Astronaut_EVA::ListenToClips() {
    // The clips set the moment: a jump, a step or the flag takes effect when the animation reaches
    // it, not when the key is pressed.
    AnimationReceiver& clips = *animator->animationReceiver;
    clips.OnReleaseFlag.Add(this, [this] { EVASpawner::SpawnFlagAtAstronaut(*this); });
    // Only a request is noted here, and a clip that plays under stronger gravity takes an earlier
    // one back.
    clips.OnLowGWalkForce.Add(this, [this] { walkJumpRequested = GetGravityFactor() <= lightGravity; });
    clips.OnLowGStep.Add(this, &Astronaut_EVA::OnLowGStep);
    clips.OnGravityStep.Add(this, &Astronaut_EVA::OnGravityStep);
    clips.OnJump.Add(this, &Astronaut_EVA::OnJump);
}

void Astronaut_EVA::OnJump() { SetVelocity(Velocity() + Up() * GetJumpVelocity()); }

void Astronaut_EVA::OnLowGStep(bool right) {
    int layer = 0;
    // Silent when gravity is too strong for hopping, when he hardly moves, or when his feet are
    // off the ground. Sound and dust then need terrain below, so a hull gives neither.
    if (GetGravityFactor() > lightGravity || !rb->velocity().IsLongerThan(1) || !ProbeGround(&layer)) return;
    if (layer != Layer::TerrainCollider) return;
    SoundPlayer::PlaySFXClip({"sandStep"}, rb->transform());
    if (!dust_VFX) return;
    dust_VFX->transform().SetPosition((right ? rightFoot : leftFoot)->transform.position());
    dust_VFX->Play(1);
}

void Astronaut_EVA::OnGravityStep() {
    // The counterpart of OnLowGStep for stronger gravity. It asks for less speed and takes any
    // ground the probe finds, not just terrain.
    if (GetGravityFactor() < lightGravity || !rb->velocity().IsLongerThan(0.5) || !ProbeGround()) return;
    SoundPlayer::PlaySFXClip({"concreteStep"}, rb->transform());
}
