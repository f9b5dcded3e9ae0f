/*
 * Ties an astronaut's life, bodies and control together for the rest of the world. He has one
 * standing body and a ragdoll of many, and nearly every question about place, turn or speed is
 * answered by whichever is active. UpdateBodies and UpdateControl derive the switches of both from
 * the physics mode, the ragdoll state and whether he lives, so they must run after any of these
 * change. Saved states come in through Set_EVA_State, and he leaves the world through EVASpawner.
 */
#include "game/ships/astronauts/Astronaut_EVA.h"

#include "engine/animation/Animator.h"
#include "engine/frame/Frame.h"
#include "engine/physics/Ragdoll.h"
#include "game/ships/astronauts/AstronautRegisterEntry.h"
#include "game/ships/astronauts/EVASpawner.h"
#include "game/ships/astronauts/JetpackThrusters.h"
#include "game/ships/astronauts/animation/AstronautAnimationReferences.h"
#include "game/ships/astronauts/animation/AstronautAnimator.h"
#include "game/ships/players/PlayerController.h"
#include "game/ships/players/WorldSimulation.h"
#include "game/space/time/TimewarpManager.h"
#include "game/space/world/ObjectPhysics.h"
#include "game/tools/core/scene/SceneState.h"
#include "game/tools/localisation/Loc.h"

COMPONENT(Astronaut_EVA)

// His life

void Astronaut_EVA::OnEnabled() {
    // There may be no simulation, so both joining and leaving ask first.
    if (WorldSimulation::main) WorldSimulation::main->Add(*this);
}
void Astronaut_EVA::OnDisabled() {
    if (WorldSimulation::main) WorldSimulation::main->Remove(*this);
}

void Astronaut_EVA::OnStart() {
    const auto& clips = AstronautAnimationReferences::Get();
    // Getting up blends towards these poses before the clip plays. Without a clip the pose stays
    // as it was.
    if (clips.getUpBack) getUpBackPose = BoneData::SampleClipPose(*skeleton, *clips.getUpBack);
    if (clips.getUpFront) getUpFrontPose = BoneData::SampleClipPose(*skeleton, *clips.getUpFront);
    rb->onContactEnter.Add(this, &Astronaut_EVA::OnContactEnter);
    rb->onContactStay.Add(this, &Astronaut_EVA::OnContactStay);
    for (const Ref<RigidBody>& body : ragdoll->bodies) {
        // Limbs only note that something touched them; the standing body's contacts go to handlers
        // of their own.
        body->onContactEnter.Add(this, &Astronaut_EVA::NoteCarried);
        body->onContactStay.Add(this, &Astronaut_EVA::NoteCarried);
    }
    ListenToClips();
    if (!IsLimp()) jetpack->ClearThrusters();
}

void Astronaut_EVA::OnDestroyed() {
    Player::OnDestroyed();
    // The fade belongs to the view and would outlast him, but there is nothing to restore when the
    // whole game closes.
    if (deathFade && !Frame::quitting) ResetDeathEffects();
}

bool Astronaut_EVA::IsAlive() const { return astronaut->alive; }

void Astronaut_EVA::Set_EVA_State(EVA_State saved) {
    // Taken out into a local because EnterRagdoll writes new data into the state, over what
    // RestoreRagdoll is still to apply.
    const std::optional<RagdollData> fall = std::move(saved.ragdollData);
    const bool fell = saved.ragdollState == RagdollState::Ragdoll && fall;
    state = std::move(saved);
    state.ragdollState = RagdollState::None;  // who was getting up stands by now
    // Needed although the data was moved out: an optional that was moved from still counts as
    // filled.
    state.ragdollData.reset();
    if (fell) RestoreRagdoll(*fall);
    UpdateControl();
}

void Astronaut_EVA::UpdatePlaybackSpeed() { animator->SetPlaybackSpeed(float(TimewarpManager::main->timewarpSpeed)); }

void Astronaut_EVA::SetJetpackMode(bool on) {
    // Refused without a word in water; the state stays as it was.
    if (on && IsSwimming()) return;
    state.jetpackMode = on;
    jetpack->ClearThrusters();
}

// What every player answers

std::string Astronaut_EVA::CustomName() const { return astronaut->astronautName; }
void Astronaut_EVA::SetCustomName(const std::string& name) { astronaut->astronautName = name; }
std::string Astronaut_EVA::DisplayName() const { return Loc::Astronaut(); }
SceneObject* Astronaut_EVA::GetControlTransform() const { return &ActiveBody().object(); }
// He counts as unloaded until his physics is attached.
bool Astronaut_EVA::IsLoaded() const { return physics && physics->loader->IsLoaded(); }
const Trajectory& Astronaut_EVA::GetTrajectory() { return physics->GetTrajectory(); }

// His bodies: one while he stands, many while he is limp

SceneObject& Astronaut_EVA::hips() const { return *skeleton->bones.front(); }
RigidBody& Astronaut_EVA::ActiveBody() const { return IsLimp() ? *ragdoll->bodies.front() : *rb; }

void Astronaut_EVA::SetPhysicsMode(bool on) {
    physicsMode = on;
    UpdateBodies();
    // Limbs held kinematic have lost their speeds, so the saved ones are given back, after
    // UpdateBodies has set them free.
    if (on && IsLimp() && state.ragdollData) state.ragdollData->ApplyVelocities(*ragdoll);
    UpdateControl();
}

void Astronaut_EVA::SetSolid(bool solid) {
    isSolid = solid;
    UpdateBodies();
}

void Astronaut_EVA::UpdateBodies() {
    // While he is limp the standing body neither collides nor moves by itself; it would otherwise
    // push against his own limbs.
    rb->SetSolid(isSolid && !IsLimp());
    rb->SetKinematic(!physicsMode || IsLimp());
    ragdoll->SetOn(IsLimp());
    if (!IsLimp()) return;
    for (const Ref<RigidBody>& body : ragdoll->bodies) body->SetKinematic(!physicsMode);
}

// Only who lives and stands can be steered.
void Astronaut_EVA::UpdateControl() {
    hasControl = physicsMode && IsAlive() && state.ragdollState == RagdollState::None && !plantRoutine.IsRunning();
}

void Astronaut_EVA::SetLoaded(bool loaded) {
    rb->object().SetActive(loaded);
    // The sound sits on the outer object, which stays active, so switching off the body would not
    // silence it.
    if (!loaded) audioModule->Stop();
}

Double3 Astronaut_EVA::Position() const {
    return IsLimp() ? ActiveBody().transform().position() + ragdollCenterOffset : rb->centreOfMass();
}

// All of him hangs below his standing body, limp or not.
void Astronaut_EVA::SetPosition(const Double3& position) {
    // Only the difference is applied, so the limbs keep their places relative to each other.
    const Double3 way = position - Position();
    std::vector<Double3> places;
    // Noted before the standing body moves: the limbs hang below it and would be carried along,
    // and so shifted twice.
    if (IsLimp())
        for (const Ref<RigidBody>& body : ragdoll->bodies) places.push_back(body->transform().position() + way);
    rb->transform().SetPosition(rb->transform().position() + way);
    for (std::size_t i = 0; i < places.size(); ++i) ragdoll->bodies[i]->transform().SetPosition(places[i]);
    if (IsLimp()) ragdoll->MoveBonesToBodies();
}

Double3 Astronaut_EVA::Rotation() const { return ToEuler(ActiveBody().transform().rotation()); }

// Who is limp turns as a whole, about his hips.
void Astronaut_EVA::SetRotation(const Double3& rotation) {
    if (!IsLimp()) return rb->transform().SetRotation(FromEuler(rotation));
    const Transform& middle = ActiveBody().transform();
    const Double3 centre = middle.position();
    // The turn that leads from the hips' present rotation to the wanted one. Applied to the hips
    // themselves it gives exactly the wanted rotation, and their place stays.
    const ::Rotation turn = FromEuler(rotation) * Inverse(middle.rotation());
    for (const Ref<RigidBody>& body : ragdoll->bodies) {
        Transform& limb = body->transform();
        limb.SetPose(centre + turn * (limb.position() - centre), turn * limb.rotation());
    }
    ragdoll->MoveBonesToBodies();
}

void Astronaut_EVA::SetVelocity(const Double3& velocity) {
    if (!IsLimp()) return rb->SetVelocity(velocity);
    // Adding the difference keeps the limbs swinging. If he moves at 3 and should move at 5 the
    // same way, each limb gains 2.
    const Double3 change = velocity - Velocity();
    for (const Ref<RigidBody>& body : ragdoll->bodies) body->SetVelocity(body->velocity() + change);
}

void Astronaut_EVA::SetAngularVelocity(const Double3& velocity) { ActiveBody().SetAngularVelocity(velocity); }

bool SceneState::IsPlayerOnEva() {
    const Player* player = IsWorldScene() ? PlayerController::ActivePlayer() : nullptr;
    return player && player->Kind() == PlayerType::Astronaut;
}

void Astronaut_EVA::NoteCarried() { lastTouch = WorldSimulation::PhysicsFrame; }
// A touch in frame 100 still counts in 101 and no longer in 102, which bridges the gap between a
// contact and the next step.
bool Astronaut_EVA::IsTouching() const { return WorldSimulation::PhysicsFrame - lastTouch <= 1; }

void Astronaut_EVA::Leave(Crew crew) { EVASpawner::DestroyAstronaut(*this, crew == Crew::Dies); }
// Unlike Leave, which lets the caller choose, this always counts as a death.
void Astronaut_EVA::DestroyFromRails() { EVASpawner::DestroyAstronaut(*this, true); }

void Astronaut_EVA::ShowAhead(double seconds) {
    // The standing body shows itself ahead of the last step. Limp, only the hips bone is moved
    // along his velocity, and the limbs' bodies stay where physics has them.
    if (!IsLimp()) rb->ShowAhead(seconds);
    else if (seconds > 0) hips().transform.SetPosition(hips().transform.position() + Velocity() * seconds);
}
