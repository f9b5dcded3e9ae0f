/*
 * Holds the rockets, astronauts and flags of the running world and drives them through physics
 * steps and frames. Rockets and astronauts are listed twice, by kind and through their
 * ObjectPhysics; flags stand in one list. A physics step first reads places out of physics, then
 * steps rockets and astronauts. In a frame, RunUpdate_Part1 advances time and moves things, and
 * RunUpdate_Part2 then shifts the scene's origin to the chosen view and switches load states.
 * Those states decide whether an object is handled in physics or on rails afterwards.
 */
#include "game/world/WorldSimulation.h"

#include "engine/frame/Clock.h"
#include "game/aero/reentry/ReentryManager.h"
#include "game/aero/water/WaterManager.h"
#include "game/astronauts/EVASpawner.h"
#include "game/effects/ExplosionManager.h"
#include "game/flight/GameManager.h"
#include "game/parts/crew/CrewModule.h"
#include "game/parts/heat/HeatManager.h"
#include "game/planets/Planetarium.h"
#include "game/rockets/Rocket.h"
#include "game/rockets/RocketAssembly.h"
#include "game/rockets/RocketControl.h"
#include "game/terrain/TerrainColliderManager.h"
#include "game/time/TimewarpManager.h"
#include "game/world/DestroyReason.h"
#include "game/world/ObjectPhysics.h"
#include "game/world/WorldView.h"
#include "game/world/places/Flag.h"

COMPONENT(WorldSimulation)

namespace {
// Rockets come and go in every walk: walk a copy, and pass over what is on its way out.
template <class T> std::vector<T*> Present(const std::vector<Ref<T>>& list) {
    std::vector<T*> present;
    for (const Ref<T>& one : list)
        if (one && !one->IsMarked()) present.push_back(one.get());
    return present;
}

Double3 Lowest(const Double3& a, const Double3& b) {
    return {std::min(a.x, b.x), std::min(a.y, b.y), std::min(a.z, b.z)};
}
// The largest is the negated smallest of the negated values: for x of 2 and 5, -min(-2, -5) gives
// 5.
Double3 Highest(const Double3& a, const Double3& b) { return -Lowest(-a, -b); }

template <class T> void ForEach(const std::vector<T*>& list, const std::function<void(T&)>& act) {
    // Asked again here although Present has filtered already, because acting on one object can
    // mark another that comes later in the same list.
    for (T* one : list)
        if (!one->IsMarked()) act(*one);
}

// Takes the list by value, as it turns it round: what was added last is acted on first.
template <class T> void ForEachFromTheLast(std::vector<T*> list, const std::function<void(T&)>& act) {
    std::reverse(list.begin(), list.end());
    ForEach(list, act);
}
}

std::vector<Rocket*> WorldSimulation::rockets() const { return Present(rocketList); }
std::vector<Astronaut_EVA*> WorldSimulation::astronauts() const { return Present(astronautList); }
std::vector<Astronaut_EVA*> WorldSimulation::LivingAstronauts() const {
    auto living = astronauts();
    std::erase_if(living, [](const Astronaut_EVA* astronaut) { return !astronaut->IsAlive(); });
    return living;
}
std::vector<Flag*> WorldSimulation::flags() const { return Present(flagList); }
std::vector<ObjectPhysics*> WorldSimulation::physicsObjects() const { return Present(physicsList); }
int WorldSimulation::GetAllPlayerCount() const { return int(rockets().size() + astronauts().size() + flags().size()); }

void WorldSimulation::Add(Rocket& rocket) {
    // The rocket's `physics` has to be set before this, and must still be the same in Remove,
    // which looks it up by that value. The same holds for astronauts.
    rocketList.push_back(rocket);
    physicsList.push_back(rocket.physics);
}
void WorldSimulation::Remove(Rocket& rocket) {
    std::erase(rocketList, Ref(rocket));
    std::erase(physicsList, rocket.physics);
}
void WorldSimulation::Add(Astronaut_EVA& astronaut) {
    astronautList.push_back(astronaut);
    physicsList.push_back(astronaut.physics);
}
void WorldSimulation::Remove(Astronaut_EVA& astronaut) {
    std::erase(astronautList, Ref(astronaut));
    std::erase(physicsList, astronaut.physics);
}
void WorldSimulation::Add(Flag& flag) { flagList.push_back(flag); }
void WorldSimulation::Remove(Flag& flag) { std::erase(flagList, Ref(flag)); }

// Every physics step, before the bodies move

void WorldSimulation::OnPhysicsStep() {
    // Returns before the counter moves, so steps during loading don't count as physics frames.
    if (!GameManager::main || GameManager::main->IsLoading()) return;
    ++PhysicsFrame;
    // All places first: who steers by another must see both at one moment.
    for (ObjectPhysics* object : physicsObjects())
        if (object->PhysicsMode()) object->ReadLocationFromPhysics();
    ForEachFromTheLast<Rocket>(rockets(), [this](Rocket& rocket) { StepRocket(rocket); });
    ForEach<Astronaut_EVA>(astronauts(), [this](Astronaut_EVA& astronaut) { StepAstronaut(astronaut); });
    ExplosionManager::UpdateEffectPositions();
}

void WorldSimulation::StepRocket(Rocket& rocket) {
    // Heat comes before the choice between physics and rails, so rockets in timewarp heat up and
    // cool down too.
    Do("heat", [&] {
        ReentryManager::HeatExposedParts(rocket);
        rocket.heatManager->DissipateHeat(PhysicsFrame);
    });
    if (rocket.PhysicsMode()) StepInPhysics(rocket);
    else rocket.FixedUpdate_Timewarp();
}

void WorldSimulation::StepInPhysics(Rocket& rocket) {
    Do("control", [&] { rocket.rotation->RunFixedUpdate(); });
    // Airflow and gravity are taken once, after control has run, so that modules and drag reckon
    // with the same values.
    const AirflowData airflow = rocket.location->GetAirflowData();
    const Double3 gravity = rocket.location->planet->GetGravity(rocket.location->pos);
    Do("modules", [&] { rocket.FixedUpdate_Modules(airflow, gravity); });
    Do("parachutes and drag", [&] { rocket.FixedUpdate_Drag(airflow, gravity); });
    Do("buoyancy", [&] { WaterManager::ApplyBuoyancy(rocket); });
    Do("mass", [&] { rocket.UpdateCenterOfMass(); });
    Do("location and gravity", [&] { rocket.physics->RunFixedUpdate(); });
    Do("velocity before impacts", [&] { rocket.SaveVelocityForDestruction(); });
    Do("sun", [&] { rocket.CheckIfUnderSurface(); });
    Do("ground colliders", [&] {
        // All that it reaches until the next step
        const Double3 here = rocket.location->pos, next = here + rocket.location->vel * Clock::stepLength;
        const Double3 reach = Double3::one * std::max(10.0, double(rocket.radius));
        TerrainColliderManager::UpdateCollider(rocket, Lowest(here, next) - reach, Highest(here, next) + reach);
    });
    // Only ever set here, not cleared: a rocket that comes to rest again still counts as flown.
    if (rocket.location->vel.IsLongerThan(1)) rocket.hasFlown = true;
}

void WorldSimulation::StepAstronaut(Astronaut_EVA& astronaut) {
    // Stands before the test for physics, so that it is kept up on rails as well.
    astronaut.UpdatePlaybackSpeed();
    if (!astronaut.PhysicsMode()) return;
    WaterManager::ApplyBuoyancy(astronaut);
    // Buoyancy can end the astronaut, and nothing below may touch one that is marked.
    if (astronaut.IsMarked()) return;  // dead
    astronaut.physics->RunFixedUpdate();
    const AirflowData airflow = astronaut.location->GetAirflowData();
    astronaut.RunFixedUpdate(GetVacuumExpansion(airflow.density, false));
    // A fixed reach of 3 to each side, without the look ahead along the velocity that rockets get.
    const Double3 here = astronaut.location->pos, reach = Double3::one * 3;
    TerrainColliderManager::UpdateCollider(astronaut, here - reach, here + reach);
}

// Every frame, before the view is chosen

void WorldSimulation::RunUpdate_Part1() {
    // Declared outside the steps because it links them: the clock fills it in, and the rails
    // updates further down move by it. The clock must therefore run first, and planets take their
    // places for the new time before anything is placed near them.
    double seconds = 0;
    Do("clock", [&] { seconds = TimewarpManager::main->AdvanceTime(); });
    Do("planets", [&] { Planetarium::main->UpdatePlanetLocations(TimewarpManager::main->worldTime); });
    Do("docking", [&] { TryDocking(); });
    Do("modules and control on rails", [&] {
        ForEach<Rocket>(rockets(), [&](Rocket& rocket) {
            rocket.Update_Modules();
            if (!rocket.PhysicsMode()) rocket.rotation->RunRailsUpdate(seconds);
        });
    });
    ForEach<Astronaut_EVA>(astronauts(), [&](Astronaut_EVA& astronaut) {
        if (!astronaut.PhysicsMode()) astronaut.RunRailsUpdate(seconds);
    });
    Do("places", [&] {
        // Walks all physics objects at once, after modules and control have run, so places follow
        // from this frame's steering.
        ForEach<ObjectPhysics>(physicsObjects(), [&](ObjectPhysics& object) {
            if (object.PhysicsMode()) object.RunUpdate_Physics();
            else object.PositionInWorld_FromRails(seconds);
        });
    });
}

// At most one docking a frame.
void WorldSimulation::TryDocking() {
    for (Rocket* rocket : rockets())
        if (rocket->PhysicsMode() && rocket->Update_TryDock()) return;
}

// Every frame, when the ground under the new view is there

void WorldSimulation::RunUpdate_Part2(const Location& oldView, const Location& newView) {
    Do("load states and origin", [&] {
        // Within one kind of frame only objects whose load state changes are touched. Between the
        // turning and the non-turning frame, all that is in physics has to leave it and enter
        // anew.
        if (oldView.surfaceRelative == newView.surfaceRelative) MoveView_SameFrame(newView);
        else MoveView_FrameChange(oldView, newView);
    });
    Do("checks on rails", [&] {
        // Comes after the load states are settled, so it checks what is on rails under the new
        // view.
        ForEachFromTheLast<ObjectPhysics>(physicsObjects(), [](ObjectPhysics& object) {
            if (!object.PhysicsMode()) object.CheckGroundCollision_Rails();
        });
    });
    if (oldView.planet != newView.planet) TerrainColliderManager::UpdatePlanet(*newView.planet);
    Do("ground colliders in place", [&] { TerrainColliderManager::Position(); });
}

void WorldSimulation::MoveView_SameFrame(const Location& newView) {
    // New states are gathered for all objects before any is switched, because the switching is
    // split into two passes around the move of the origin.
    std::vector<std::pair<ObjectPhysics*, PhysicsLoadState>> changes;
    for (ObjectPhysics* object : physicsObjects()) {
        const PhysicsLoadState state = object->loader->GetNewState(newView);
        if (state != object->loader->state) changes.emplace_back(object, state);
    }
    // Leave physics under the old origin, enter it under the new one.
    for (const auto& [object, state] : changes)
        if (state != PhysicsLoadState::Loaded_Physics) object->SwitchState(state);
    WorldView::main->SetViewLocation(newView);
    for (const auto& [object, state] : changes)
        if (state != PhysicsLoadState::Unloaded) object->SwitchState(state);
}

void WorldSimulation::MoveView_FrameChange(const Location& oldView, const Location& newView) {
    // Off physics in the old frame and back in the new one, but never out of sight: engines burn on.
    const auto objects = physicsObjects();
    // Must be done before the origin moves; Loaded_Rails rather than Unloaded is what keeps the
    // object in sight.
    for (ObjectPhysics* object : objects)
        if (object->PhysicsMode()) object->SwitchState(PhysicsLoadState::Loaded_Rails);
    WorldView::main->SetViewLocation(newView);
    GameManager::main->TurnCameraIntoFrame(oldView, newView);
    for (ObjectPhysics* object : objects) {
        const PhysicsLoadState state = object->loader->GetNewState(newView);
        // Passes over only what was unloaded and stays so. What went onto rails above gets its
        // proper state here, even if that is Loaded_Rails again.
        if (state != PhysicsLoadState::Unloaded || object->loader->IsLoaded()) object->SwitchState(state);
    }
}

void WorldSimulation::ClearWorld() {
    // The crew goes home before its rocket is destroyed, while there is still a rocket to take it
    // from. The walk runs over a copy, so rockets may leave the list meanwhile.
    ForEachFromTheLast<Rocket>(rockets(), [](Rocket& rocket) {
        CrewModule::SendHome(rocket);
        RocketAssembly::DestroyRocket(rocket, DestroyReason::Intentional);
    });
    ForEachFromTheLast<Astronaut_EVA>(astronauts(),
                                      [](Astronaut_EVA& astronaut) { EVASpawner::DestroyAstronaut(astronaut, false); });
    ForEachFromTheLast<Flag>(flags(), [](Flag& flag) { EVASpawner::DestroyFlag(flag); });
}
