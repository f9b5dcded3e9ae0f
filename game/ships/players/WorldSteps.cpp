// What happens in the flight world, and in which order: in every physics step, and in every frame.
#include <ranges>

#include "engine/frame/Clock.h"
#include "engine/math/Bounds.h"
#include "game/ships/aero/reentry/ReentryManager.h"
#include "game/ships/aero/water/WaterManager.h"
#include "game/ships/astronauts/Astronaut_EVA.h"
#include "game/ships/cameras/CameraShake.h"
#include "game/ships/cameras/WorldCameras.h"
#include "game/ships/effects/EffectWorld.h"
#include "game/ships/effects/ExplosionManager.h"
#include "game/ships/effects/VfxInstance.h"
#include "game/ships/parts/heat/HeatManager.h"
#include "game/ships/players/Flag.h"
#include "game/ships/players/PlayerController.h"
#include "game/ships/players/WorldSimulation.h"
#include "game/ships/rockets/Rocket.h"
#include "game/ships/rockets/RocketControl.h"
#include "game/space/environment/WorldEnvironment.h"
#include "game/space/planets/Planetarium.h"
#include "game/space/terrain/TerrainColliderManager.h"
#include "game/space/time/TimewarpManager.h"
#include "game/space/world/ObjectPhysics.h"
#include "game/space/world/WorldView.h"
#include "game/tools/audio/SoundPlayer.h"

namespace {
// Whoever moves one thing may end another.
constexpr auto stillThere = std::views::filter([](const auto* one) { return !one->IsMarked(); });
// The filter asks for the mark when the walk moves on to an object, not beforehand, so one that an
// earlier turn has ended is passed over.
constexpr auto fromTheLast = std::views::reverse | stillThere;

// All that it reaches until the next step needs solid ground.
void KeepGroundUnder(const Rocket& rocket) {
    // A box around the present place and the one a step ahead, widened on every side by the radius
    // or by 10, whichever is more. If a step leads from 0 to 15 and the radius is 6, the box runs
    // from -10 to 25 along that axis.
    Bounds way;
    way.Add(rocket.location->pos);
    way.Add(rocket.location->pos + rocket.location->vel * Clock::stepLength);
    const Double3 reach = Double3::one * std::max(10.0, double(rocket.radius));
    TerrainColliderManager::UpdateCollider(rocket, way.lowest - reach, way.highest + reach);
}

// A fixed 3 to every side, without the look ahead along the velocity that rockets get.
void KeepGroundUnder(const Astronaut_EVA& astronaut) {
    const Double3 here = astronaut.location->pos, reach = Double3::one * 3;
    TerrainColliderManager::UpdateCollider(astronaut, here - reach, here + reach);
}
}

// Every physics step, before the bodies move

void WorldSimulation::OnPhysicsStep() {
    // While the world loads nothing moves, and the count of steps stands still too.
    if (WorldEnvironment::IsLoading()) return;
    ++PhysicsFrame;
    // All places first: who steers by another must see both at one moment.
    for (ObjectPhysics* object : physicsObjects())
        if (object->PhysicsMode()) object->ReadLocationFromPhysics();
    // The walk goes over a copy: a rocket that is added during it gets its first turn in the next
    // step.
    for (Rocket* rocket : rockets() | fromTheLast) StepRocket(*rocket);
    for (Astronaut_EVA* astronaut : astronauts() | stillThere) StepAstronaut(*astronaut);
    ExplosionManager::UpdateEffectPositions();
}

// Heat is taken in and given off in physics and on rails alike; only the motion after it differs.
void WorldSimulation::StepRocket(Rocket& rocket) {
    ReentryManager::HeatExposedParts(rocket);
    rocket.heatManager->DissipateHeat(PhysicsFrame);
    if (rocket.PhysicsMode()) StepInPhysics(rocket);
    else rocket.FixedUpdate_Timewarp();
}

// Airflow and gravity are worked out once and handed to both modules and drag, so that these
// reckon with the same moment. The physics run only after modules, drag, buoyancy and the centre
// of mass have had their turn. The ground comes last, laid out from the place and velocity in
// location.
void WorldSimulation::StepInPhysics(Rocket& rocket) {
    rocket.rotation->RunFixedUpdate();
    const AirflowData airflow = rocket.location->GetAirflowData();
    const Double3 gravity = rocket.location->planet->GetGravity(rocket.location->pos);
    rocket.FixedUpdate_Modules(airflow, gravity);
    rocket.FixedUpdate_Drag(airflow, gravity);
    WaterManager::ApplyBuoyancy(rocket);
    rocket.UpdateCenterOfMass();
    rocket.physics->RunFixedUpdate();
    rocket.SaveVelocityForDestruction();
    rocket.CheckIfUnderSurface();
    KeepGroundUnder(rocket);
    // Set here but not taken back: a rocket that was faster than 1 for a single step has flown,
    // even when it stands still again.
    if (rocket.location->vel.IsLongerThan(1)) rocket.hasFlown = true;
}

void WorldSimulation::StepAstronaut(Astronaut_EVA& astronaut) {
    astronaut.UpdatePlaybackSpeed();
    // On rails his step ends here; RunUpdate_Part1 moves him with RunRailsUpdate instead.
    if (!astronaut.PhysicsMode()) return;
    WaterManager::ApplyBuoyancy(astronaut);
    // Buoyancy can end him after the walk's own filter has let him through.
    if (astronaut.IsMarked()) return;  // dead
    astronaut.physics->RunFixedUpdate();
    const AirflowData airflow = astronaut.location->GetAirflowData();
    astronaut.RunFixedUpdate(GetVacuumExpansion(airflow.density, false));
    KeepGroundUnder(astronaut);
}

// Every frame, before the view is chosen

void WorldSimulation::RunUpdate_Part1() {
    // Time goes first and the planets follow it, so that everything placed below finds them where
    // they belong at the new time. The seconds returned here drive all that moves on rails in this
    // frame.
    const double seconds = TimewarpManager::main->AdvanceTime();
    Planetarium::main->UpdatePlanetLocations(TimewarpManager::WorldTime());
    TryDocking();
    for (Rocket* rocket : rockets() | stillThere)
        if (rocket->PhysicsMode()) rocket->Update_Modules();
    for (Astronaut_EVA* astronaut : astronauts() | stillThere)
        if (!astronaut->PhysicsMode()) astronaut->RunRailsUpdate(seconds);
    for (ObjectPhysics* object : physicsObjects() | stillThere) {
        if (object->PhysicsMode()) object->RunUpdate_Physics();
        else object->PositionInWorld_FromRails(seconds);
    }
    for (Rocket* rocket : rockets() | stillThere)
        if (!rocket->PhysicsMode()) rocket->rotation->RunRailsUpdate(seconds);
}

// At most one docking a frame.
void WorldSimulation::TryDocking() {
    // Leaving at the first success also keeps the walk from going on over a copy that the docking
    // may have outdated.
    for (Rocket* rocket : rockets())
        if (rocket->PhysicsMode() && rocket->Update_TryDock()) return;
}

// Every frame, when the ground under the new view is there

void WorldSimulation::RunUpdate_Part2(const Location& oldView, const Location& newView) {
    // With the same surfaceRelative on both sides only the origin moves. Otherwise positions and
    // velocities count in another frame, and every body has to leave physics for the change.
    if (oldView.surfaceRelative == newView.surfaceRelative) MoveView_SameFrame(newView);
    else MoveView_FrameChange(oldView, newView);
    // Only for those on rails, as bodies in physics meet the ground through the colliders. These
    // are positioned last, when the new view is set.
    for (ObjectPhysics* object : physicsObjects() | fromTheLast)
        if (!object->PhysicsMode()) object->CheckGroundCollision_Rails();
    if (TerrainColliderManager::main) TerrainColliderManager::main->Position();
}

// Only objects whose state changes are switched; one that stays in physics isn't touched. From
// rails to physics is one switch, after the view has moved, and unloading is one switch before it.
// A change to Loaded_Rails passes both tests, so it is made under the old origin and again under
// the new one.
void WorldSimulation::MoveView_SameFrame(const Location& newView) {
    std::vector<std::pair<ObjectPhysics*, PhysicsLoadState>> changes;
    for (ObjectPhysics* object : physicsObjects()) {
        const PhysicsLoadState state = object->GetNewState(newView);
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
    // Off physics in the old frame and back in the new one, but never out of sight: engines burn on. Who falls beside
    // the player isn't left behind by that.
    std::vector<std::pair<ObjectPhysics*, PhysicsLoadState>> states;
    // Asked for all before anyone is taken off physics, so that the answers rest on the states
    // they were in.
    for (ObjectPhysics* object : physicsObjects()) states.emplace_back(object, object->GetNewState(newView));
    for (const auto& [object, state] : states)
        if (object->PhysicsMode()) object->SwitchState(PhysicsLoadState::Loaded_Rails);
    WorldView::main->SetViewLocation(newView);
    EffectWorld::TurnIntoFrame(oldView, newView);
    if (WorldCameras::main) WorldCameras::main->TurnIntoFrame(oldView, newView);
    // The state is set even where it is the same as before, since the walk above changed it: a
    // body that stays in physics goes to Loaded_Rails and back to Loaded_Physics. Only what is
    // unloaded and stays so is passed over.
    for (const auto& [object, state] : states)
        if (state != PhysicsLoadState::Unloaded || object->loader->IsLoaded()) object->SwitchState(state);
}

void WorldSimulation::ClearWorld() {
    PlayerController::SetPlayer(nullptr);  // first: nobody has lost this rocket
    // Flags leave first, then astronauts, then rockets: the reverse of how players() lines them
    // up.
    for (Player* player : players() | fromTheLast) player->Leave(Crew::GoesHome);
    // Sets the smoothing time back as well, so that no glide carries over into the next world.
    PlayerController::ForgetOffset();
    CameraShake::Clear();
    ExplosionManager::DestroyAllEffects();
    VfxInstance::Clear();
    EffectWorld::Clear();
    SoundPlayer::StopAllSFX();
}
