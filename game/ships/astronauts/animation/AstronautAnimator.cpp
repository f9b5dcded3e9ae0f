/*
 * Chooses which animation an astronaut plays and feeds the mixer with blend values. RunUpdate
 * reads `state` in every physics step, smooths walk, fall and jetpack weights, and switches
 * between swimming, falling and walking; the Play methods switch at once. Most changes go through
 * Restart, which stops the running routines before starting the new one, so deeds replace one
 * another. Getting up and planting the flag are instead tasks that the caller runs, and RunUpdate
 * stands back while they last.
 */
#include "game/ships/astronauts/animation/AstronautAnimator.h"

#include <random>

#include "engine/animation/Animator.h"
#include "engine/frame/Clock.h"
#include "engine/math/Motion.h"
#include "engine/scene/SceneObject.h"
#include "game/ships/astronauts/animation/AnimationReceiver.h"
#include "game/ships/astronauts/animation/AstronautAnimationMixer.h"
#include "game/tools/ui/screens/PauseManager.h"

DEFINE_FIELDS(AstronautAnimator, animator, animationReceiver, flagAnimationObject, showFlagDelay)
COMPONENT(AstronautAnimator)

namespace {
constexpr float blendTime = 0.2f;  // seconds: of most changes
const AstronautAnimationReferences& Clips() { return AstronautAnimationReferences::Get(); }

int SecondsUntilNextIdle() {
    // One generator serves all astronauts, seeded at the first call. Both bounds are included:
    // whole seconds from 4 to 19.
    static std::minstd_rand random(std::random_device{}());
    return std::uniform_int_distribution(4, 19)(random);
}
}

AstronautAnimator::AstronautAnimator() = default;
AstronautAnimator::~AstronautAnimator() = default;

void AstronautAnimator::OnStart() {
    jetpackWeight = state.jetpackMode ? 1 : 0;
    if (flagAnimationObject) flagAnimationObject->SetActive(false);
    // Added beside the running routines rather than through Restart, which would end the planting
    // and clear isPlantingFlag.
    animationReceiver->OnReleaseFlag.Add(this, [this] { routines.push_back(Start(ShowFlag(0.001f, false))); });
    // A walking hop becomes a fall at half a step if he is more than 2 m up and not yet sinking
    // faster than 0.1 m/s. LookWhetherHeFalls would let such a hop go on up to 2.5 m.
    animationReceiver->OnHalfStep.Add(this, [this] {
        if (!state.isGrounded && animationState == AnimState::JumpWalk && state.verticalVelocity > -0.1f &&
            state.groundHeight > 2)
            StartFalling();
    });
    PauseManager::OnPauseChanged.Add(this, [this](bool paused) { Mixer().SetSpeed(paused ? 0 : 1); });
    Mixer().SetJetpackWeight(jetpackWeight);
}

// Whoever places an astronaut asks him to move before his first frame.
AstronautAnimationMixer& AstronautAnimator::Mixer() {
    // Made at first use, because calls can come before OnStart. The animator reference must be set
    // by then.
    if (!mixer) mixer = std::make_unique<AstronautAnimationMixer>(*animator, Clips());
    return *mixer;
}

// Every physics step

void AstronautAnimator::RunUpdate() {
    if (state.isPlantingFlag || animatorOff || animationState == AnimState::PickingUp) return;
    // The share of the remaining way covered in one step. With a step of 0.02 s it would be 0.1:
    // from 0 towards a walk speed of 1, smoothedWalk goes to 0.1, then 0.19. The cap at 1 keeps a
    // long step from overshooting.
    const float part = std::min(float(Clock::stepLength) / blendTime, 1.0f);
    smoothedWalk += (state.walkSpeed - smoothedWalk) * part;
    Mixer().SetWalkBlend(std::min(smoothedWalk, 1.0f));
    if (state.verticalVelocity < 0 && animationState == AnimState::Falling) {
        constexpr float change = 2;  // a second: it begins as the last fall ended
        // The target grows with the speed of the fall: 5 m/s downwards gives 0.5, and 10 m/s or
        // more gives 1. From 0 to 1 the blend takes at least half a second.
        fallingBlend =
            float(MoveTowards(fallingBlend, std::min(-state.verticalVelocity / 10, 1.0f), change * Clock::stepLength));
        Mixer().SetFallingBlend(fallingBlend);
    }
    // Here `part` is a fixed stride, not a share of the rest, so a full change from 0 to 1 ends
    // after blendTime.
    jetpackWeight = float(MoveTowards(jetpackWeight, state.jetpackMode ? 1 : 0, part));
    Mixer().SetJetpackWeight(jetpackWeight);

    if (animationState == AnimState::Swimming) {
        // Out of the water but not yet on the ground, neither return is taken, and the check below
        // for being airborne turns swimming into falling.
        if (!state.isSwimming && state.isGrounded) return PlayIdleWalk(blendTime);
        if (state.isSwimming) return;
    } else if (state.isSwimming) {
        Restart(Mixer().BlendToSwimming());
        animationState = AnimState::Swimming;
        return;
    }
    if (!state.isGrounded) return LookWhetherHeFalls();
    // A jump can still count as grounded just after it starts, so it is given a second before
    // ground contact ends it. A fall isn't ended here: it lasts until another deed, such as
    // PlayLanding, or water replaces it.
    if (animationState == AnimState::Jumping && Clock::time > jumpStartTime + 1) PlayIdleWalk(blendTime);
}

void AstronautAnimator::LookWhetherHeFalls() {
    const float rise = state.verticalVelocity;
    if (animationState == AnimState::Falling || animationState == AnimState::SpaceFloating) return;
    // Any one of these limits overrules a jump or hop. A jump rising at 3 m/s goes on at 1 m above
    // the ground, but at 2.6 m it becomes a fall.
    const bool isAway = state.groundHeight > 2.5f || state.walkSpeed > 3.5f || rise > 5 || rise < -1;
    const bool stillJumps = animationState == AnimState::Jumping && rise > 0,
               stillHops = animationState == AnimState::JumpWalk && state.walkSpeed > 0.2f && std::abs(rise) < 2.2f;
    if (isAway || !(stillJumps || stillHops)) StartFalling();
}

void AstronautAnimator::StartFalling() {
    animationState = AnimState::Falling;
    Restart(Mixer().BlendToFalling());
}

// Deeds

void AstronautAnimator::StopRoutines() {
    // The member list is emptied before the first stop, so anything a stop sets off finds no
    // routines left to walk through.
    for (Routine& routine : std::exchange(routines, {})) routine.Stop();
    state.isPlantingFlag = false;
    if (flagAnimationObject) flagAnimationObject->SetActive(false);
}

void AstronautAnimator::Restart(Task<> task) {
    StopRoutines();
    routines.push_back(Start(std::move(task)));
}

// VaryIdle must be added after Restart, which would otherwise stop it with the rest.
void AstronautAnimator::PlayIdleWalk(float seconds) {
    Restart(Mixer().BlendToIdleWalk(seconds));
    routines.push_back(Start(VaryIdle()));
    animationState = AnimState::Grounded;
    // A shorter blend leaves less of the old walk to smooth away. With walkSpeed 2, smoothedWalk 0
    // and 0.1 seconds it becomes 2 + 0.5 * (0 - 2) = 1; with 0 seconds it is 2 at once.
    smoothedWalk = state.walkSpeed + std::clamp(seconds / blendTime, 0.0f, 1.0f) * (smoothedWalk - state.walkSpeed);
}

// Runs until StopRoutines ends it. It first blends back to variant 0, since an earlier run may
// have been stopped while variant 1 was showing.
Task<> AstronautAnimator::VaryIdle() {
    const double hold = 1.5 * Clips().idleGround2->length;
    co_await Mixer().BlendIdleVariant(0);
    while (true) {
        co_await Seconds(SecondsUntilNextIdle());
        co_await Mixer().BlendIdleVariant(1);
        co_await Seconds(hold);
        co_await Mixer().BlendIdleVariant(0);
    }
}

void AstronautAnimator::PlayJump() {
    Restart(Mixer().PlayClip(Clips().jump, blendTime, blendTime, false));
    animationState = AnimState::Jumping;
    jumpStartTime = Clock::time;
}

// Changes only the state and blends nothing: the walk goes on, and LookWhetherHeFalls now
// tolerates small hops.
void AstronautAnimator::SetJumpWalk() { animationState = AnimState::JumpWalk; }

void AstronautAnimator::PlayLanding() { Restart(Land()); }

// Grounded is set only if the clip runs to its end. A deed that replaces the landing stops this
// task first and sets its own state.
Task<> AstronautAnimator::Land() {
    animationState = AnimState::Landing;
    co_await Mixer().PlayClip(Clips().landing);
    animationState = AnimState::Grounded;
}

void AstronautAnimator::PlaySpaceFloating() {
    // Without this, a caller that repeats the request would restart the clip each time.
    if (animationState == AnimState::SpaceFloating) return;
    Restart(Mixer().PlayClip(Clips().idleSpace, blendTime, blendTime, false, 0.4f));
    animationState = AnimState::SpaceFloating;
}

// The caller owns this task, so it isn't among the routines and StopRoutines doesn't end it.
// PickingUp keeps RunUpdate from interfering until the clip is over.
Task<> AstronautAnimator::PlayGetUpIE(bool faceUp) {
    StopRoutines();
    animationState = AnimState::PickingUp;
    const auto clip = faceUp ? Clips().getUpFront : Clips().getUpBack;
    co_await Mixer().PlayClip(clip, 0, 1);
    animationState = AnimState::Grounded;
}

Task<> AstronautAnimator::PlayPlantFlagIE() {
    struct Planting {  // also when somebody stops it on the way
        Ref<AstronautAnimator> animator;
        ~Planting() {
            // If another deed has already called StopRoutines, isPlantingFlag is false, and the
            // new deed's routines are left alone. The reference is tested because the animator may
            // be gone by then.
            if (animator && animator->state.isPlantingFlag) animator->StopRoutines();
        }
    };
    Restart(ShowFlag(showFlagDelay, true));
    const Planting planting{this};
    // Must follow Restart, whose StopRoutines sets it to false.
    state.isPlantingFlag = true;
    co_await Mixer().PlayClip(Clips().plantFlag, 0.5f, 0.5f);
}

Task<> AstronautAnimator::ShowFlag(float delay, bool visible) {
    co_await Seconds(delay);
    if (flagAnimationObject) flagAnimationObject->SetActive(visible);
}

// Surroundings

// Above half of Earth's pull he walks as on Earth, below it he bounds; each faster where he is heavier.
void AstronautAnimator::SetGravity(float gravity01) {
    state.gravity01 = gravity01;
    const bool isHeavy = gravity01 > 0.5f;
    // Each half of the range is stretched to 0 to 1. At 0.75 he is heavy, pace is 0.5 and the last
    // argument 0.75; at 0.2 he is light, pace is 0.4 and the argument 0.7. Exactly 0.5 still
    // counts as light, at full pace.
    const float pace = std::clamp(isHeavy ? 2 * gravity01 - 1 : 2 * gravity01, 0.0f, 1.0f);
    Mixer().SetGravityWalk(isHeavy ? 1 : 0, 0.5f + 0.5f * pace);
}

void AstronautAnimator::SetPlaybackSpeed(float speed) {
    if (speed > 10) speed = 0;
    Mixer().SetSpeed(speed);
    if (speed >= 5) smoothedWalk = 0;
}

void AstronautAnimator::ToggleAnimator(bool enabled) {
    animator->SetEnabled(enabled);
    animatorOff = !enabled;
}
