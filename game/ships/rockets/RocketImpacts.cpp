// Bumps, and parts that break when they hit too hard.
#include "engine/frame/Clock.h"
#include "engine/physics/Collider.h"
#include "engine/physics/Physics.h"
#include "game/ships/aero/reentry/AeroData.h"
#include "game/ships/astronauts/Astronaut_EVA.h"
#include "game/ships/cameras/CameraShake.h"
#include "game/ships/effects/EffectManager.h"
#include "game/ships/parts/engines/EngineModule.h"
#include "game/ships/players/DestroyReason.h"
#include "game/ships/players/WorldSimulation.h"
#include "game/ships/rockets/Rocket.h"
#include "game/space/planets/AirflowData.h"
#include "game/space/planets/Planet.h"
#include "game/tools/audio/SoundPlayer.h"
#include "game/tools/settings/CheatsState.h"

namespace {
constexpr double heardBump = 3;         // m/s
constexpr double fastNearGround = 10;   // m/s: slower things never pass through the ground
constexpr double climbingAway = 30;     // degrees between up and the way it flies
constexpr double lookAhead = 4;         // times the rocket's radius, beyond where it may be in the next frame
constexpr double hardestPartShare = 3;  // a third of the rocket's mass breaks with the full loss of speed

void Bump(const Rocket& rocket, const Contact& contact, double speed) {
    SoundPlayer::PlaySFXClip({"bump"}, rocket.rb->transform());
    CameraShake::Add(float(std::min(0.05 * speed, 0.5)), 0.6f, rocket.transform().position());
    const bool onGround = contact.other && contact.other->object().layer == Layer::TerrainCollider;
    if (!onGround || !rocket.location->planet || !rocket.location->planet->hasDust) return;
    const ContactPoint& point = contact.points[0];
    EffectManager::PlayPartTerrainBump(point.position, point.normal, float(contact.own->worldBox().size().magnitude()),
                                       float(speed));
}
}

void Rocket::OnStart() {
    rb->onContactEnter.Add(this, &Rocket::NoteCarried);
    rb->onContactStay.Add(this, &Rocket::NoteCarried);
    rb->onContactEnter.Add(this, &Rocket::HandleImpact);
}

void Rocket::SaveVelocityForDestruction() {
    savedVelocity = rb->velocity();
    savedSpin = rb->angularVelocity();
}

void Rocket::HandleImpact(const Contact& contact) {
    if (contact.points.empty() || !contact.own) return;
    const bool isPerson = contact.other && contact.other->object().GetAbove<Astronaut_EVA>(true);
    if (isPerson) return;  // no part breaks on people
    Part* part = contact.own->object().GetAbove<Part>(true);
    if (!part) return;
    if (part->destroyed) return rb->SetVelocity(savedVelocity);
    const double closing = Double3::Dot(contact.relativeVelocity, contact.points.front().normal);
    const Rocket* ship = contact.other ? contact.other->object().GetAbove<Rocket>(true) : nullptr;
    if (ship && MeetLoosePiece(*part, *ship, contact.relativeVelocity, closing)) return;
    if (closing < 0) return;  // they fly apart, as the halves at a separator do
    const float tolerance = float(part->impactTolerance);
    // Ships may slide along each other: a nozzle out of its interstage, a booster past the ship that it has left. Who
    // rolls may scrape over the ground; walls are hit head on all the same.
    const bool mayScrape = ship || StandsOnWheels();
    const double speed = mayScrape ? closing : contact.relativeVelocity.magnitude();
    if (speed >= tolerance && !CheatsState::current.noCollisionDamage) return BreakOnImpact(*part, tolerance);
    if (speed > heardBump) Bump(*this, contact, speed);
}

namespace {
// What stands on the ground didn't come off anybody who falls.
bool FallsOnto(const Rocket& piece, const Rocket& ship) {
    constexpr float fast = 30, standing = 3;  // m/s
    const AirflowData air = ship.location->GetAirflowData();
    return air.density > 0 && air.speed > fast && piece.location->GetAirflowData().speed > standing &&
           ship.GetModules<EngineModule>().empty();
}
}

// In the flames, under its canopies, and where it falls without engines, a ship can't keep clear of what came off. That
// bursts on it, and the ship flies on as it flew.
bool Rocket::MeetLoosePiece(Part& part, const Rocket& other, const Double3& relativeVelocity, double closing) {
    if (worth() == other.worth() || CheatsState::current.noCollisionDamage) return false;
    const bool isLoose = worth() < other.worth();
    constexpr double hard = double(LowMediumHigh::Medium);
    const bool strikes = closing >= 0 || relativeVelocity.IsLongerThan(hard);  // spinning, also while it leaves
    const bool inFlames = strikes && AeroData::Main().GetTemperature(location->Value()) > 0;
    const Rocket &piece = isLoose ? *this : other, &ship = isLoose ? other : *this;
    if (!inFlames && !(closing >= hard && (ship.HangsOnCanopies() || FallsOnto(piece, ship)))) return false;
    if (isLoose) part.DestroyPart(inFlames ? DestroyReason::Overheat : DestroyReason::RocketCollision);
    else {
        rb->SetVelocity(savedVelocity);
        rb->SetAngularVelocity(savedSpin);
    }
    return true;
}

// Breaking takes speed away along the way it flew; the impact itself is undone.
void Rocket::BreakOnImpact(Part& part, float tolerance) {
    const double share = std::clamp(part.mass / rb->mass() * hardestPartShare, 0.0, 1.0);
    const double loss = std::min(share * tolerance, savedVelocity.magnitude());
    part.DestroyPart(DestroyReason::TerrainCollision);
    savedVelocity -= savedVelocity.normalized() * loss;
    if (rb) rb->SetVelocity(savedVelocity);
}

// Thorough collision detection costs time: only for what may hit the ground fast.

void Rocket::UpdateDynamicCollision() {
    const bool wanted = NeedsDynamicCollision();
    if (wanted != dynamicCollision) rb->SetContinuous(wanted);
    dynamicCollision = wanted;
}

bool Rocket::NeedsDynamicCollision() const {
    if (!IsLoaded() || !location || !location->planet) return false;
    const Double3 velocity = rb->velocity();
    if (velocity.IsShorterThan(fastNearGround)) return false;
    if (AngleBetween(location->pos, velocity) < climbingAway) return false;
    const double reach = radius * lookAhead + velocity.magnitude() * Clock::longestFrame;
    return Physics::SphereTouches(rb->transform().position(), reach, Layer::Mask(Layer::TerrainCollider));
}
