// A rocket as the one body that forces and orbits move.
#include <algorithm>

#include "game/ships/parts/PartModules.h"
#include "game/ships/parts/fuel/ResourceModule.h"
#include "game/ships/parts/gear/ParachuteModule.h"
#include "game/ships/players/DestroyReason.h"
#include "game/ships/players/WorldSimulation.h"
#include "game/ships/rockets/Rocket.h"
#include "game/ships/rockets/RocketAssembly.h"
#include "game/space/world/ObjectPhysics.h"

bool Rocket::PhysicsMode() const { return !rb->IsKinematic(); }

void Rocket::SetPhysicsMode(bool on) { rb->SetKinematic(!on); }

// In the last step, or in the one whose contacts were just told
void Rocket::NoteCarried() { lastTouch = WorldSimulation::PhysicsFrame; }
bool Rocket::IsTouching() const { return WorldSimulation::PhysicsFrame - lastTouch <= 1; }

void Rocket::SetLoaded(bool loaded) {
    partHolder->SetActive(loaded);
    for (I_PartLoadListener* module : GetModules<I_PartLoadListener>()) module->Load(loaded);
}

Double3 Rocket::Position() const { return rb->centreOfMass(); }
Double3 Rocket::Rotation() const { return ToEuler(rb->transform().rotation()); }

void Rocket::SetPosition(const Double3& position) {
    Transform& holder = rb->transform();
    holder.SetPosition(holder.position() + position - rb->centreOfMass());
}

void Rocket::SetRotation(const Double3& rotation) { rb->transform().SetRotation(FromEuler(rotation)); }

// Whoever has people, fuel or a canopy is worth coming back for. An empty stage falls, whatever steered it.
bool Rocket::IsLeftBehind() const {
    if (IsPlayer() || IsDebri()) return false;
    return worth() == Worth::Crewed ||
           std::ranges::any_of(GetModules<ResourceModule>(), [](auto* tank) { return tank->resourcePercent > 0; }) ||
           !GetModules<ParachuteModule>().empty();
}

void Rocket::StayBehind() {
    idles = true;
    Player::StayBehind();
}

void Rocket::Leave(Crew crew) { RocketAssembly::DestroyRocket(*this, DestroyReason::Intentional, crew); }
void Rocket::DestroyFromRails() { RocketAssembly::DestroyRocket(*this, DestroyReason::TerrainCollision, Crew::Dies); }

void Rocket::CheckIfUnderSurface() {
    if (ObjectPhysics::LocationIsTooCloseToSunAndObjectShouldBeDestroyed(*location)) DestroyFromRails();
}
