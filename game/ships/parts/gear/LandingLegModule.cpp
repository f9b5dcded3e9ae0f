/*
 * Moves a leg through two stages and, while it stands, holds the rocket in place. Going out, the
 * clip swings the leg, then the suspension is switched on; going in, the suspension is let down,
 * the piston drawn in and the clip run backwards. The sign of animationSpeed is the order given,
 * and motion tells which stage is at work, so an order can be turned round halfway. Move wakes the
 * component and it disables itself when a movement is done. RunFixedUpdate is apart from this and
 * depends on the suspension being enabled.
 */
#include "game/ships/parts/gear/LandingLegModule.h"

#include "engine/frame/Clock.h"
#include "engine/math/Motion.h"
#include "engine/physics/Collider.h"
#include "game/ships/effects/EffectManager.h"
#include "game/ships/parts/Part.h"
#include "game/ships/parts/SavedValues.h"
#include "game/ships/parts/gear/SuspensionModule.h"
#include "game/ships/parts/menu/MenuRows.h"
#include "game/ships/rockets/Rocket.h"
#include "game/space/world/SafeForce.h"
#include "game/tools/audio/OneShotAudio.h"
#include "game/tools/core/scene/GeneralExtensions.h"
#include "game/tools/core/scene/SceneState.h"

DEFINE_FIELDS(LandingLegModule, suspension, leg, pad, extendAnimation, extendLegsAudio, retractLegsAudio)
COMPONENT(LandingLegModule)

namespace {
// Seconds of the clip per second while swinging, and share of the piston's travel per second after
// that: at 3 the piston needs a third of a second.
constexpr float speedInBay = 3, speedOutside = 1;
}

// Moving

// Recipes draw it out; a new one is folded. One that was out already bears its load at once.
void LandingLegModule::Initialize() {
    // No time passes, but sampledTime starts at -1, so the clip is posed for the loaded time. A
    // time at the clip's end with a speed above 0 also moves on to MovePiston.
    Advance(0);
    if (motion == LegMotion::MovePiston && SceneState::IsWorldScene()) suspension->isEnabled = true;
}

void LandingLegModule::Move(float speed) {
    animationSpeed = speed;
    // A leg at rest has disabled itself and would not get the frames it needs to move.
    SetEnabled(true);
}

void LandingLegModule::OnFrame() { Advance(Clock::frameStep); }

void LandingLegModule::Advance(double seconds) {
    if (motion == LegMotion::RotateLeg) Swing(seconds);
    else MovePiston(seconds);
}

void LandingLegModule::Swing(double seconds) {
    const float length = float(extendAnimation.length());
    // The clamp lands exactly on 0 or length, which the equality tests below count on.
    animationTime = std::clamp(animationTime + animationSpeed * float(seconds), 0.f, length);
    if (animationTime != sampledTime) SampleClip();
    // At the far end the piston takes over in the next frame. Back at 0 there is nothing left to
    // do, so the frames stop.
    if (animationTime == length && IsDeployed()) motion = LegMotion::MovePiston;
    else if (animationTime == 0 && !IsDeployed()) SetEnabled(false);
}

void LandingLegModule::SampleClip() {
    extendAnimation.Sample(*leg, animationTime);
    sampledTime = animationTime;
}

void LandingLegModule::MovePiston(double seconds) {
    if (IsDeployed() && !SceneState::IsBuildScene()) {
        // A leg sent out again while its suspension is still being let down needs switching on
        // afresh, though it is still enabled.
        if (!suspension->isEnabled || suspension->IsLettingDown()) suspension->SwitchOn();
        return SetEnabled(false);
    }
    // Asked again every frame until it answers false; the piston isn't moved before that.
    if (suspension->LetDown()) return;
    const float target = IsDeployed() ? 1 : 0;
    suspension->SetPistonPosition(
        float(MoveTowards(suspension->PistonPosition(), target, std::abs(animationSpeed) * seconds)));
    // Exact, because MoveTowards is expected to stop on the target. At a speed of -3, a frame of
    // 0.02 s covers 0.06 of the travel.
    if (suspension->PistonPosition() != target) return;
    // An extended leg gets this far only in the build scene, where the spring stays off. A folding
    // one goes on to swing back.
    if (IsDeployed()) SetEnabled(false);
    else motion = LegMotion::RotateLeg;
}

const char* LandingLegModule::StateName() const {
    if (motion == LegMotion::RotateLeg) return animationTime == 0 ? "folded" : "moving";
    if (!IsDeployed()) return "moving";
    return suspension->GetContact() ? "standing" : "out";
}

// Standing

void LandingLegModule::RunFixedUpdate(Rocket& rocket, const Double3& gravity) {
    if (!suspension->isEnabled) return;
    const SuspensionContact* contact = suspension->GetContact();
    // Stores the new state and gets the old one in one go. It must come before the return below,
    // or a leg that lifts off would not be noted and its next landing would make no bump.
    const bool hadNone = !std::exchange(hadContact, contact != nullptr);
    if (!contact) return;
    // 0.99999 is about a quarter of a degree; a pad closer than that to the ground's slope is left
    // alone.
    if (pad && Double3::Dot(pad->transform.forward(), contact->normal) < 0.99999)
        pad->transform.LookAlong(contact->normal, pad->transform.up());
    RigidBody& own = *rocket.rb;
    RigidBody* other = contact->otherBody();
    // Together they act against sliding. The other body gets the same force reversed, so the pair
    // adds no momentum.
    const Double3 hold = contact->GetContactSideForce(gravity) + contact->GetContactFriction(own);
    SafeForce::AddForceAtPosition(own, hold, contact->point);
    if (other) SafeForce::AddForceAtPosition(*other, -hold, contact->point);
    // The bump plays only in the first step of a contact, and only on terrain.
    if (!hadNone || !contact->otherCollider || contact->otherCollider->object().layer != Layer::TerrainCollider) return;
    const double size = contact->thisCollider ? contact->thisCollider->worldBox().size().magnitude() : 0;
    const double speed = GeneralExtensions::GetRelativePointVelocity(own, other, contact->point).magnitude();
    EffectManager::PlayPartTerrainBump(contact->point, contact->normal, float(size), float(speed));
}

// Saved variables

SavedValues LandingLegModule::Saved() {
    // The stage isn't saved: Initialize starts from these two. The speed's sign tells a leg going
    // out from one folding at the same point of the clip.
    return {SavedNumber("animation_time", animationTime), SavedNumber("animation_speed", animationSpeed)};
}

// Menu

void LandingLegModule::SetDeployed(const std::vector<LandingLegModule*>& legs, bool deployed) {
    const float speed = SceneState::IsBuildScene() ? speedInBay : speedOutside;
    for (LandingLegModule* one : legs) one->Move(deployed ? speed : -speed);
    // One sound for the whole list, from this leg's own source.
    if (OneShotAudio* audio = (deployed ? extendLegsAudio : retractLegsAudio).get()) audio->Play();
}

void LandingLegModule::Draw(const std::vector<LandingLegModule*>& legs, PartMenu& menu) {
    if (menu.type == PartMenu::Description) return;
    menu.DrawSpace(10);
    if (menu.type == PartMenu::Build)
        return menu.DrawCheckbox({legs.begin(), legs.end()},
                                 {.label = Label(Loc::Deployed()),
                                  .get = [this] { return IsDeployed(); },
                                  .set = [this, legs](bool deployed) { SetDeployed(legs, deployed); }});
    // All legs in the list follow the opposite of this one, so a mixed set ends up alike.
    menu.DrawButton({}, {.text = [] { return Loc::Toggle_Deployed().ToString(); },
                         .onClick = [this, legs] { SetDeployed(legs, !IsDeployed()); }});
    const Rocket* rocket = object().GetAbove<Rocket>(true);
    const std::size_t count = rocket ? rocket->GetSymmetryGroup(*part).size() : 0;
    if (count < 2) return;
    menu.DrawButton(
        {}, {.text = [text = Loc::Toggle_Deployed().ToString() + " (" + std::to_string(count) + "x)"] { return text; },
             .onClick =
                 [this, rocket] {
                     // Taken once before the loop: this leg may be in the group itself, and its
                     // state flips as soon as Move reaches it.
                     const float speed = IsDeployed() ? -1.f : 1.f;
                     for (LandingLegModule* one : rocket->GetSymmetryGroup<LandingLegModule>(*part)) one->Move(speed);
                 }});
}
