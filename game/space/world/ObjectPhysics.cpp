/*
 * Moves one object between two ways of being simulated: as a body whose place is read back from
 * the scene, and on rails, where a trajectory gives the place. SwitchState converts between them,
 * and location holds the result in both. Bodies lag behind the world's clock by the time since the
 * last physics step, so SwitchState shifts place and rotation by that much when it crosses over.
 * In physics, RunFixedUpdate reads the place before it adds gravity; on rails,
 * PositionInWorld_FromRails checks the trajectory and turns the object before placing it.
 */
#include "game/space/world/ObjectPhysics.h"

#include "engine/frame/Clock.h"
#include "game/space/planets/Planet.h"
#include "game/space/time/TimewarpManager.h"
#include "game/space/world/WorldLoader.h"
#include "game/space/world/WorldView.h"
#include "game/tools/settings/CheatsState.h"

COMPONENT(ObjectPhysics)

namespace {
constexpr double groundMargin = 5;       // metres that something on rails may be in the ground
constexpr double closestToSun = 100000;  // metres above its radius
constexpr double nearGround = 100;       // metres: so high stands the middle of the tallest rocket

// Bodies stand where the last physics step left them, a little behind the world's clock.
double BodyTime() { return TimewarpManager::WorldTime() - Clock::sinceStep; }
}

void ObjectPhysics::OnCreated() {
    if (!physicsObject) physicsObject = object().Get<IPhysicsObject>();
    if (!WorldView::main) return;
    WorldView::main->onPositionOffset.Add(this, &ObjectPhysics::OnPositionOffset);
    WorldView::main->onVelocityOffset.Add(this, &ObjectPhysics::OnVelocityOffset);
}

void ObjectPhysics::OnDestroyed() {
    if (!WorldView::main) return;
    WorldView::main->onPositionOffset.Remove(this, &ObjectPhysics::OnPositionOffset);
    WorldView::main->onVelocityOffset.Remove(this, &ObjectPhysics::OnVelocityOffset);
}

// Changing state

void ObjectPhysics::SetLocationAndState(const Location& place, const Double3& rotation, const Double3& angularVelocity,
                                        PhysicsLoadState state) {
    loader->state = state;
    ApplyLoadedFlag(state != PhysicsLoadState::Unloaded);
    // Has to come before PositionInWorld, which sets velocities and stores the view's frame only
    // in physics mode.
    SetPhysicsMode(state == PhysicsLoadState::Loaded_Physics);
    // This updates the trajectory and location but not the scene position, which PlaceOnRails
    // sets.
    if (state != PhysicsLoadState::Loaded_Physics) return PutOnRails(place, rotation, angularVelocity);
    SetWaiting(false);
    PositionInWorld(place, rotation, angularVelocity);
    WorldLoader::ConvertObjectToCurrentTerrain(*this);
    physicsObject->OnEnterPhysics();
    rails_Trajectory = {};
    rails_Rotation = rails_AngularVelocityRad = {};
}

// Only a crossing between physics and rails converts anything. Between the two rails states it is
// enough to show or hide the object and place it again.
void ObjectPhysics::SwitchState(PhysicsLoadState state) {
    loader->state = state;
    const bool toPhysics = state == PhysicsLoadState::Loaded_Physics;
    if (toPhysics && !PhysicsMode()) return EnterPhysics();
    if (!toPhysics && PhysicsMode()) return LeavePhysics(state);
    ApplyLoadedFlag(state != PhysicsLoadState::Unloaded);
    if (!toPhysics) PlaceOnRails();
}

void ObjectPhysics::EnterPhysics() {
    // The rails rotation belongs to the world's clock, the body to the last step. At 2 rad/s and
    // 0.01 s since the step, it turns back by 0.02 rad.
    TurnOnRails(-Clock::sinceStep);
    SetLocationAndState(rails_Trajectory.GetLocation(BodyTime()), rails_Rotation, rails_AngularVelocityRad,
                        PhysicsLoadState::Loaded_Physics);
}

void ObjectPhysics::LeavePhysics(PhysicsLoadState state) {
    // Everything is read while the object is still a body: GetLocation stamps the body's time only
    // in physics mode, and unloading clears the scene position and rotation.
    ReadLocationFromPhysics();
    stationaryData = WorldLoader::GetStationaryData(*this);
    const Location place = GetLocation();
    const Double3 rotation = physicsObject->Rotation(), angularVelocity = physicsObject->AngularVelocity();
    SetPhysicsMode(false);
    PutOnRails(place, rotation, angularVelocity);
    ApplyLoadedFlag(state != PhysicsLoadState::Unloaded);
    // Catches up the part of a step by which the body lagged; PlaceOnRails does the same for the
    // place.
    TurnOnRails(Clock::sinceStep);
    PlaceOnRails();
}

void ObjectPhysics::PutOnRails(const Location& from, const Double3& rotation, const Double3& angularVelocity) {
    Rails rails = CreateRailsTrajectory(from, stationaryData.HasRested());
    const bool isLow = from.Height() < from.planet->timewarpHeight_Descend;
    // Whoever was left behind and would come down is held where he is. Wait calls Follow directly,
    // so this test is not run again.
    if (isLow && !rails.trajectory.stationary && WouldFall(rails.trajectory.orbits.front()))
        return Wait(from, rotation, angularVelocity);
    Follow(std::move(rails), from, rotation, angularVelocity);
}

void ObjectPhysics::Follow(Rails rails, const Location& from, const Double3& rotation, const Double3& angularVelocity) {
    const Planet& planet = *from.planet;
    // Following ends any earlier wait. Wait therefore sets the flag only after Follow has
    // returned.
    SetWaiting(false);
    rails_Trajectory = std::move(rails.trajectory);
    // The ground's frame turns, so the conversion needs the moment at which the rotation was read.
    rails_Rotation = planet.ToTargetRelative_Rotation(from.surfaceRelative, rails.landed, rotation, from.time);
    rails_AngularVelocityRad =
        planet.ToTargetRelative_AngularVelocity(from.surfaceRelative, rails.landed, angularVelocity, from.time);
    location->SetValue(rails.location);  // place and rotation always share one frame
}

ObjectPhysics::Rails ObjectPhysics::CreateRailsTrajectory(const Location& from, bool isCarried) {
    const bool landed = IsLanded(from, isCarried);
    Location rails = from.ToTargetRelative(landed);
    // What has landed loses its remaining drift, and HasMetGround passes over it because its speed
    // is zero.
    if (landed) rails.vel = {};
    return {landed ? Trajectory(rails) : Trajectory::CreateTrajectory(rails), rails, landed};
}

bool ObjectPhysics::IsLanded(const Location& place, bool isCarried) {
    const Location overGround = place.ToTargetRelative(true);
    if (!overGround.vel.IsShorterThan(isCarried ? landedSpeedCarried : landedSpeed)) return false;
    // Until the heights are known, the frame tells: only what is low turns with the ground.
    if (place.planet->hasTerrain && place.planet->resourceLoadState != LoadingState::Loaded)
        return place.surfaceRelative;
    // Being carried raises the speed limit, but the greater height needs near rest as well.
    // Carried 200 m up, 0.5 m/s counts as landed and 4 m/s does not.
    const bool isOnRoof = isCarried && overGround.vel.IsShorterThan(landedSpeed);
    return overGround.HeightAboveGround() < (isOnRoof ? highestRoof : nearGround);
}

bool ObjectPhysics::IsOnGround() const {
    // Someone who waits has a stationary trajectory too, but hangs in the air.
    return PhysicsMode() ? physicsObject->IsTouching() : rails_Trajectory.stationary && !waits;
}

void ObjectPhysics::ApplyLoadedFlag(bool loaded) {
    physicsObject->SetLoaded(loaded);
    if (loaded) return;
    physicsObject->SetPosition({});
    physicsObject->SetVelocity({});
    physicsObject->SetRotation({});
}

void ObjectPhysics::SetPhysicsMode(bool on) {
    physicsObject->SetPhysicsMode(on);
    // Raised after the change, so listeners see the new mode; it is raised even if the mode stays
    // the same.
    onPhysicsModeChange();
}

void ObjectPhysics::PositionInWorld(const Location& place, const Double3& rotation, const Double3& angularVelocity) {
    const bool frame = WorldView::main->viewLocation.surfaceRelative;
    const Planet& planet = *place.planet;
    const Location seen = place.ToTargetRelative(frame);
    physicsObject->SetRotation(planet.ToTargetRelative_Rotation(place.surfaceRelative, frame, rotation, place.time));
    physicsObject->SetPosition(WorldView::FromPlanet_Pos(seen.pos));
    if (PhysicsMode()) {
        // Undoes the half step that ReadLocationFromPhysics adds, so that entering physics does
        // not alter the speed. With gravity of 10 m/s² and steps of 0.02 s that is 0.1 m/s.
        physicsObject->SetVelocity(WorldView::FromPlanet_Vel(seen.vel) -
                                   (IsLanded(place) ? Double3::zero : HalfAStepOfGravity(seen)));
        physicsObject->SetAngularVelocity(
            planet.ToTargetRelative_AngularVelocity(place.surfaceRelative, frame, angularVelocity, place.time));
    }
    // A body keeps its location in the view's frame, while on rails it stays in the frame of the
    // trajectory.
    location->SetValue(PhysicsMode() ? seen : place);
}

// In physics

// Bodies move with the speed they have halfway between two steps.
Double3 ObjectPhysics::HalfAStepOfGravity(const Location& at) const {
    return at.planet->GetGravity(at.pos) * (Clock::stepLength / 2);
}

void ObjectPhysics::ReadLocationFromPhysics() {
    const Location& view = WorldView::main->viewLocation;
    location->planet = view.planet;
    location->surfaceRelative = view.surfaceRelative;
    location->pos = WorldView::ToPlanet_Pos(physicsObject->Position());
    location->vel = WorldView::ToPlanet_Vel(physicsObject->Velocity());
    // IsCarried looks at the frame and gravity at the position, so both must be written before
    // this.
    if (!IsCarried()) location->vel += HalfAStepOfGravity(location->Value());
}

// By the ground. Two ships that touch in orbit fall as freely as one.
bool ObjectPhysics::IsCarried() const { return location->surfaceRelative && physicsObject->IsTouching(); }

void ObjectPhysics::RunFixedUpdate() {
    // Reading comes first, so location gets the speed at the step itself. Falling at 50 m/s under
    // 10 m/s² with steps of 0.02 s, it notes 50.1 and the body goes on with 50.2.
    ReadLocationFromPhysics();
    ApplyGravity();
}

void ObjectPhysics::ApplyGravity() {
    // A stable orbit keeps its gravity even with the cheat, or the object would leave it in a
    // straight line.
    if (CheatsState::current.noGravity && !IsInStableOrbit()) return;
    const Double3 gravity = location->planet->GetGravity(location->pos);
    physicsObject->SetVelocity(physicsObject->Velocity() + gravity * Clock::stepLength);
}

bool ObjectPhysics::IsInStableOrbit() const {
    const auto orbit = Orbit::TryCreateOrbit(location->Value().ToTargetRelative(false), Encounters::Ignore);
    return orbit && orbit->periapsis > location->planet->lowestOrbit();
}

void ObjectPhysics::RunUpdate_Physics() {
    ReadLocationFromPhysics();
    const Planet& planet = *location->planet;
    const Double3 position = location->ToTargetRelative_Pos(false);
    const bool inMoon = std::any_of(planet.satellites.begin(), planet.satellites.end(),
                                    [&](const Planet* moon) { return moon->IsInsideSOI(position); });
    // A body takes its planet from the view, so one that enters a moon's sphere of influence or
    // leaves the planet's has to go on rails.
    if (!inMoon && !planet.IsOutsideSOI(position)) return WaitAboveTheAir();
    SwitchState(PhysicsLoadState::Loaded_Rails);
    // No seconds to turn by, since LeavePhysics has already brought the rotation up to the clock.
    PositionInWorld_FromRails(0);
}

// On rails

void ObjectPhysics::TurnOnRails(double seconds) {
    const double speed = rails_AngularVelocityRad.magnitude();
    // With hardly any spin there is no usable axis. Negative seconds turn backwards, as
    // EnterPhysics needs.
    if (rails_Trajectory.stationary || speed <= 1e-5) return;
    const Rotation turn = AngleAxis(speed * seconds / degrees, rails_AngularVelocityRad);
    rails_Rotation = ToEuler(turn * FromEuler(rails_Rotation));
}

void ObjectPhysics::FaceOnRails(const Rotation& turn) {
    rails_Rotation = ToEuler(turn * FromEuler(rails_Rotation));
    rails_AngularVelocityRad = {};
    PlaceOnRails();
}

void ObjectPhysics::PositionInWorld_FromRails(double seconds) {
    rails_Trajectory.CheckConicEnd(TimewarpManager::WorldTime());
    TurnOnRails(seconds);
    PlaceOnRails();
}

void ObjectPhysics::PlaceOnRails() {
    const Location now = rails_Trajectory.GetLocation(TimewarpManager::WorldTime());
    // Both branches store the place, but only an object in view is also moved in the scene.
    if (loader->state == PhysicsLoadState::Loaded_Rails) PositionInWorld(now, rails_Rotation, rails_AngularVelocityRad);
    else location->SetValue(now);
}

// Between two frames of time warp it may come in on one side of the planet and out on the other.
bool ObjectPhysics::HasMetGround(double before, double now) const {
    const Planet& planet = *location->planet;
    if (!planet.hasTerrain || location->vel == Double3::zero || rails_Trajectory.orbits.empty()) return false;
    const Orbit& orbit = rails_Trajectory.orbits.front();
    const double lowest = planet.MinSurfaceRadius() - groundMargin;
    // The first check has an infinite time before it, so the search for a passage is skipped then.
    if (orbit.periapsis < lowest && before < now && before >= orbit.orbitStartTime) {
        // If a frame runs from 1000 to 1300 s and the lowest point is passed at 1150 s, it has
        // hit, even if it is high up again by now.
        const double passage = orbit.GetNextTimeAtTrueAnomaly(before, 0);
        if (passage > before && passage <= now) return true;
    }
    // Until the heights are loaded, the lowest possible surface stands in, so nothing is destroyed
    // above ground that may lie deeper.
    const double height = planet.resourceLoadState == LoadingState::Loaded ? location->GetTerrainHeight()
                                                                           : planet.MinSurfaceRadius() - planet.radius;
    return location->pos.IsShorterThan(planet.radius + height - groundMargin);
}

void ObjectPhysics::CheckGroundCollision_Rails() {
    const double now = TimewarpManager::WorldTime(), before = std::exchange(lastGroundCheck, now);
    // Comes before the ground test, so that someone left behind is halted above the air instead of
    // being destroyed further along his orbit.
    WaitAboveTheAir(before, now);
    if (HasMetGround(before, now)) return physicsObject->DestroyFromRails();
    if (LocationIsTooCloseToSunAndObjectShouldBeDestroyed(*location)) physicsObject->DestroyFromRails();
}

bool ObjectPhysics::LocationIsTooCloseToSunAndObjectShouldBeDestroyed(const WorldLocation& place) {
    return place.planet->isSun && place.pos.IsShorterThan(place.planet->radius + closestToSun);
}

// Asked from outside

const Trajectory& ObjectPhysics::GetTrajectory() {
    if (!PhysicsMode()) return rails_Trajectory;
    // Computed once for each moment of the world's clock, however often it is asked for. The
    // initial NaN equals nothing, so the first call computes.
    if (cachedTime != TimewarpManager::WorldTime()) {
        cachedTrajectory = CreateRailsTrajectory(GetLocation(), physicsObject->IsTouching()).trajectory;
        cachedTime = TimewarpManager::WorldTime();
    }
    return cachedTrajectory;
}

Location ObjectPhysics::GetLocation() const {
    Location place = location->Value();
    if (PhysicsMode()) place.time = BodyTime();
    return place;
}

Location ObjectPhysics::GetLocationNow() const {
    Location now = location->Value();
    if (!PhysicsMode() || IsCarried()) return now;
    // At 2000 m/s and 0.01 s since the step, the body is 20 m further on. What the ground carries
    // is left where it was read.
    now.pos += now.vel * Clock::sinceStep;
    now.vel += now.planet->GetGravity(now.pos) * Clock::sinceStep;
    return now;
}
// Both sources give the rotation in the frame that location has in that mode, so the two can be
// stored together.
Double3 ObjectPhysics::GetRotationForSave() const { return PhysicsMode() ? physicsObject->Rotation() : rails_Rotation; }
Double3 ObjectPhysics::GetAngularVelocityForSave() const {
    return PhysicsMode() ? physicsObject->AngularVelocity() : rails_AngularVelocityRad;
}

// The origin moved

void ObjectPhysics::OnPositionOffset(const Double3& shift) {
    if (PhysicsMode()) {
        physicsObject->SetPosition(physicsObject->Position() + shift);
        physicsObject->OnPositionOffset(shift);
    } else if (physicsObject->HolderObject().IsActive()) {
        // On rails the shift is not added; the scene position is worked out afresh from location,
        // and only for objects that are shown.
        physicsObject->SetPosition(
            WorldView::FromPlanet_Pos(location->ToTargetRelative_Pos(WorldView::main->viewLocation.surfaceRelative)));
    }
}

void ObjectPhysics::OnVelocityOffset(const Double3& change) {
    // On rails the speed comes from the trajectory, relative to the planet, so a change of the
    // scene's speed does not touch it.
    if (!PhysicsMode()) return;
    physicsObject->SetVelocity(physicsObject->Velocity() + change);
    physicsObject->OnVelocityOffset(change);
}
