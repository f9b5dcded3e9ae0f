// A physics step of an astronaut: on his feet, in the water, and upright wherever he is.
#include <algorithm>

#include "engine/frame/Clock.h"
#include "engine/log/Log.h"
#include "engine/physics/Collider.h"
#include "engine/physics/Physics.h"
#include "game/ships/astronauts/AstronautSurroundings.h"
#include "game/ships/astronauts/EVASpawner.h"
#include "game/ships/astronauts/figure/AstronautDesign.h"
#include "game/ships/cameras/GameCamera.h"
#include "game/ships/cameras/WorldCameras.h"
#include "game/space/planets/Planet.h"
#include "game/space/time/TimewarpManager.h"
#include "game/space/world/ObjectPhysics.h"
#include "game/space/world/WorldView.h"
#include "game/tools/audio/ContinuousAudio.h"

using AnimState = AstronautAnimator::AnimState;

namespace {
// At a step of 0.02 seconds these allow 12 and 2 degrees.
constexpr double walkingTurn = 600, uprightTurn = 100;  // degrees a second
constexpr double betweenJumps = 1, longestPickup = 5;   // seconds
constexpr double jumpPatience = 0.2;                    // seconds: asked for in the middle of a hop, he jumps after it
constexpr double swimmingHeight = 0.85;                 // of his middle, metres above the radius: the sea lies at 1
constexpr float swimmingStrength = 8;                   // of the designed curve, against the drag of water

// Soles hold who stands. Whoever walks pushes himself: friction would only slow him down.
const SurfaceMaterial holding{0.9, 0.7, FrictionCombine::Average}, gliding{0, 0, FrictionCombine::Average};

// The result is shorter than v, and zero if v points straight along up. Callers that need a
// direction normalise it and check for zero.
Double3 Flat(const Double3& v, const Double3& up) { return Double3::ProjectOnPlane(v, up); }
}

// The step

void Astronaut_EVA::RunFixedUpdate(float vacuum) {
    // Comes first, since walking, friction and airtime all go by what it finds.
    StandOnWhatCarries();
    // Done before asking whether he lives, so the limbs of the dead come to rest as well. The dead
    // go no further than the next line and never get up.
    if (IsLimp()) SettleRagdoll();
    if (!IsAlive()) return;
    if (pickUpRoutine.IsRunning() && Clock::time > pickUpStartTime + longestPickup) {
        Log::Warning("Preventing Mechanic Triggered. Pick up is running too long. Resetting to idle");
        // The routine is stopped before he is reset; it would otherwise go on posing bones that
        // the animator now moves.
        StopDeeds();
        ResetToIdle();
    }
    // Taken before this step changes his speed, and also while he is limp.
    lastVelocity = rb->velocity();
    if (IsLimp()) return RunRagdoll();

    // Remembered as a time, not a flag, so JumpOrHop can still honour it a little later. Holding
    // the key renews it every step.
    if (input.jump) jumpAskedTime = Clock::time;
    const Surroundings now = LookAround();
    const bool isBusy = now.animation == AnimState::Jumping || now.animation == AnimState::PickingUp ||
                        now.animation == AnimState::Landing;
    // In mid-air his feet have nothing to push against, so only standing or swimming lets him
    // walk.
    const bool walks = hasControl && !isBusy && (now.swimming || !now.inAir);
    const bool isAsked = walks && Vector2(input.direction.x, input.direction.z) != Vector2(0);
    // Off the ground he glides too, so that brushing a wall does not hold him up.
    capsuleCollider->surface = isAsked || !grounded ? gliding : holding;
    if (walks) {
        Walk(now);
        JumpOrHop(now);
    }
    // Dropped whether it was used or not. A hop asked for while he was busy must not come late.
    walkJumpRequested = false;
    // His own heading is the goal here, so this takes away any tilt and leaves him facing the same
    // way, whether or not he walked.
    TurnTowards(rb->transform().forward(), now.up, uprightTurn);
    // Fly runs only in jetpack mode with control; its answer decides whether the jetpack is heard.
    const bool isHeard = state.jetpackMode && hasControl && Fly(now, vacuum);
    audioModule->SetPlaying(isHeard, isHeard ? 1 : 0);
    state.airtime = grounded ? 0 : state.airtime + float(Clock::stepLength);
    // The animator is told after walking and flying have run and before it updates, so it shows
    // this step and not the last.
    TellAnimator(now);
    if (now.swimming && state.jetpackMode) SetJetpackMode(false), OnJetpackModeChanged(false);
    animator->RunUpdate();
    // Kept to the end, because nothing here may use him after he is destroyed.
    if (ObjectPhysics::LocationIsTooCloseToSunAndObjectShouldBeDestroyed(*location))
        EVASpawner::DestroyAstronaut(*this, true);
}

// What touched him since the last step
void Astronaut_EVA::StandOnWhatCarries() {
    // Taking the contacts also empties them, so the next ones gather afresh. A step without any
    // leaves him not grounded.
    const auto last = std::exchange(touched, {});
    grounded = last.below;
    touchesGround = last.ground;
    surfaceVelocity = last.velocity;
}

Astronaut_EVA::Surroundings Astronaut_EVA::LookAround() const {
    const bool swimming = IsSwimming();
    const double height = location->GetHeightFromTerrain();
    const bool stands = grounded && height < ObjectPhysics::highestRoof;  // higher up, ships touch him
    // The animation is noted now, before a jump started later in the step can change it.
    return {Up(), height, swimming, !swimming && !stands, animator->animationState};
}

// On a planet his own vertical, in space the one of the view
Double3 Astronaut_EVA::Up() const {
    const Location& view = WorldView::main->viewLocation;
    // Measured from the planet's centre, his own place points straight up.
    if (view.surfaceRelative) return location->ToTargetRelative_Pos(true).normalized();
    return WorldView::main->up;
}

Astronaut_EVA::Heading Astronaut_EVA::View() const {
    const WorldCameras* cameras = WorldCameras::main.get();
    // Without cameras he walks by his own heading.
    const Transform& eye = cameras ? cameras->worldCamera->cameraHolder->transform : rb->transform();
    return {eye.forward(), eye.right()};
}

// On his feet, or swimming

void Astronaut_EVA::Walk(const Surroundings& now) {
    const Vector2 asked = Normalized(Vector2(input.direction.x, input.direction.z));
    const auto [forward, right] = View();
    // The view is flattened and made full length again, so looking steeply down does not slow him.
    const Double3 way = Flat(forward, now.up).normalized() * asked.y + Flat(right, now.up).normalized() * asked.x;
    // Two keys at once give a direction of length one, so walking diagonally is no faster. No keys
    // give zero, and he slows to the speed of what carries him.
    const Double3 wanted = way.normalized() * (grounded ? GetWalkSpeed() : GetSwimmingSpeed());
    // Relative to the surface and without the vertical part: on a moving ship he keeps its speed,
    // and falling is left to physics.
    const Double3 before = Flat(rb->velocity() - surfaceVelocity, now.up);
    // Each step closes a share of the gap. With an acceleration of 10 and a step of 0.02 that is a
    // fifth: from 0 towards 2 he gains 0.4, then 0.32. The limit of 1 keeps him from overshooting.
    const Double3 change = (wanted - before) * std::clamp(acceleration * Clock::stepLength, 0.0, 1.0);
    rb->SetVelocity(rb->velocity() + change);
    const Double3 along = before + change;
    // Below 0.3 the direction of so small a speed means little, and following it would make him
    // twitch.
    TurnTowards(along.IsLongerThan(0.3) ? along : rb->transform().forward(), now.up, walkingTurn);
}

void Astronaut_EVA::JumpOrHop(const Surroundings& now) {
    // A jump asked for at 10.0 in mid-hop still happens if he lands at 10.15, but not at 10.25.
    // Nor does it happen within a second of the last one's start.
    if (grounded && Clock::time <= jumpAskedTime + jumpPatience && Clock::time >= jumpStartTime + betweenJumps) {
        jumpStartTime = Clock::time;
        return animator->PlayJump();  // it tells when his feet push
    }
    if (!walkJumpRequested || !ProbeGround()) return;
    // Slow steps hop lower: at 2.5 over the surface he gets half the designed speed, from 5 on all
    // of it.
    const double pace = std::min((rb->velocity() - surfaceVelocity).magnitude() / 5, 1.0);
    rb->SetVelocity(rb->velocity() + now.up * (AstronautDesign::Get().walkJumpVelocity * pace));
    animator->SetJumpWalk();
}

void Astronaut_EVA::TurnTowards(const Double3& forward, const Double3& up, double degreesPerSecond) {
    const Double3 ahead = Flat(forward, up).normalized();
    // Facing straight up or down leaves no heading to turn to.
    if (ahead == Double3::zero) return;
    Transform& body = rb->transform();
    const ::Rotation wanted = LookRotation(ahead, up);
    // Two opposite quaternions mean the same turn, hence the absolute value. Who already stands
    // right is not written to again.
    if (std::abs(glm::dot(body.rotation(), wanted)) > 1 - 1e-12) return;
    body.SetRotation(RotateTowards(body.rotation(), wanted, degreesPerSecond * Clock::stepLength));
}

// What he knows of the place

bool Astronaut_EVA::IsSwimming() const { return location->planet->hasOceans && location->Height() < swimmingHeight; }

double Astronaut_EVA::GetGravityFactor() const {
    // One means a gravity of 9.8; a planet with 4.9 gives 0.5. It does not fall off with height,
    // and in space it is zero.
    return location->surfaceRelative ? location->planet->gravity / 9.8 : 0;
}
double Astronaut_EVA::GetWalkSpeed() const { return AstronautDesign::Get().walkSpeed.At(float(GetGravityFactor())); }
double Astronaut_EVA::GetSwimmingSpeed() const {
    return AstronautDesign::Get().swimmingSpeed.At(float(GetGravityFactor())) * swimmingStrength;
}
double Astronaut_EVA::GetJumpVelocity() const {
    return AstronautDesign::Get().jumpVelocity.At(float(GetGravityFactor()));
}

bool Astronaut_EVA::ProbeGround(int* layer) const {
    constexpr double distance = 0.25;  // metres
    const Transform& body = ActiveBody().transform();
    // The ray starts 0.05 above the soles, so a floor level with them is still met, and it ends
    // 0.2 below them.
    const auto hit = Physics::FirstRayHit(body.position() + body.up() * 0.05, -body.up(), distance);
    // Without a hit the caller's layer stays as it was.
    if (hit && layer) *layer = hit->collider->object().layer;
    return bool(hit);
}

void Astronaut_EVA::TellAnimator(const Surroundings& now) {
    AstronautAnimator::State& told = animator->state;
    // In space there is no surface to walk on, so walkSpeed and gravity keep their last values and
    // the floating animation plays instead.
    if (location->surfaceRelative) {
        told.walkSpeed = float(Flat(location->vel - surfaceVelocity, now.up).magnitude());
        animator->SetGravity(float(GetGravityFactor()));
    } else animator->PlaySpaceFloating();
    told.verticalVelocity = float(location->VerticalVelocity());
    told.isGrounded = grounded;
    told.isSwimming = now.swimming;
    told.groundHeight = float(now.height);
    told.jetpackMode = state.jetpackMode;
}

// On rails he only keeps upright, in the frame that he follows his orbit in.

void Astronaut_EVA::RunRailsUpdate(double seconds) {
    // Unloaded he has no body in the scene to turn, and limp limbs have no upright.
    if (!HolderObject().IsActive() || IsLimp()) return;
    const Location& view = WorldView::main->viewLocation;
    const Double3 up = Up(), ahead = Flat(rb->transform().forward(), up).normalized();
    if (ahead == Double3::zero) return;
    const ::Rotation turned = RotateTowards(rb->transform().rotation(), LookRotation(ahead, up), uprightTurn * seconds);
    // The turn was worked out in the view's frame, while his orbit may be kept in the other one,
    // turning with the planet or not. World time tells how far the two have turned apart.
    physics->SetRailsRotation(location->planet->ToTargetRelative_Rotation(
        view.surfaceRelative, location->surfaceRelative, ToEuler(turned), TimewarpManager::WorldTime()));
}
