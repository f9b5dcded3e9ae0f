// Rails know neither air nor canopies, and in physics nobody would steer. So whoever was left behind on the way down
// waits there, with the speed that he had, and goes on when he is flown again. Meanwhile nothing can touch him. Who
// comes down above the air waits there, near the player or far from him.
#include "game/space/planets/Planet.h"
#include "game/space/time/TimewarpManager.h"
#include "game/space/world/ObjectPhysics.h"

bool ObjectPhysics::WouldFall(const Orbit& orbit) const {
    const Planet& planet = *orbit.planet;
    const double highest = planet.heightGenerator ? planet.heightGenerator->maxTerrainHeight : 0;
    const double lowest = planet.hasAtmosphere ? planet.timewarpHeight_Descend : highest;
    return physicsObject->IsLeftBehind() && planet.hasTerrain && orbit.periapsis < planet.radius + lowest;
}

namespace {
// Somebody in mid-jump comes down by himself.
bool HitsHard(const Location& place) {
    constexpr double hard = 5;  // m/s
    const double fall = 2 * place.planet->GetGravity(place.pos).magnitude() * place.HeightAboveGround();
    return place.GetVel_TargetRelative(true).sqrMagnitude() + fall > hard * hard;
}
}

void ObjectPhysics::SetWaiting(bool on) {
    waits = on;
    physicsObject->SetSolid(!on);
}

PhysicsLoadState ObjectPhysics::GetNewState(const Location& view) const {
    const PhysicsLoadState state = loader->GetNewState(view);
    const bool staysThere = waits && physicsObject->IsLeftBehind() && HitsHard(location->Value());
    return staysThere && state == PhysicsLoadState::Loaded_Physics ? PhysicsLoadState::Loaded_Rails : state;
}

void ObjectPhysics::StayBehind() {
    if (!IsCarried()) WaitIfFalling();
}

void ObjectPhysics::WaitIfFalling() {
    if (!PhysicsMode() || !physicsObject->IsLeftBehind()) return;
    ReadLocationFromPhysics();
    const Location place = GetLocation();
    if (place.Height() > place.planet->timewarpHeight_Descend || !HitsHard(place)) return;
    const auto orbit = Orbit::TryCreateOrbit(place.ToTargetRelative(false), Encounters::Ignore);
    if (orbit && !WouldFall(*orbit)) return;
    const Double3 rotation = physicsObject->Rotation(), angularVelocity = physicsObject->AngularVelocity();
    SwitchState(PhysicsLoadState::Loaded_Rails);
    Wait(place, rotation, angularVelocity);  // also who hovers just above the ground, as if he stood there
}

void ObjectPhysics::Wait(const Location& from, const Double3& rotation, const Double3& angularVelocity) {
    const Location here = from.ToTargetRelative(true);
    Follow({Trajectory(here), here, true}, from, rotation, angularVelocity);
    SetWaiting(true);
}

void ObjectPhysics::WaitAboveTheAir() {
    const bool isAbove = location->Height() > location->planet->timewarpHeight_Descend;
    if (std::exchange(wasAboveTheAir, isAbove) && !isAbove) WaitIfFalling();  // no ground is as high
}

void ObjectPhysics::WaitAboveTheAir(double before, double now) {
    if (rails_Trajectory.stationary || !WouldFall(rails_Trajectory.orbits.front())) return;
    const Orbit& orbit = rails_Trajectory.orbits.front();
    const double from = std::max(std::min(before, now), orbit.orbitStartTime);
    const double ahead = loader->IsLoaded() ? 0 : TimewarpManager::notice;
    if (const auto stop = orbit.GetTimewarpStop(from, now + ahead))
        Wait(orbit.GetLocation(std::max(from, stop->time - ahead)), rails_Rotation, rails_AngularVelocityRad);
}
