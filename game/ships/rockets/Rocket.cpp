/*
 * Keeps what follows from a rocket's parts in step with them: mass, control, fuel flow, drag, heat
 * and radius. SetJointGroup takes in a new set of parts and works all of it out in a fixed order,
 * while the questions further down read module lists that are cached until the next such change.
 * Control is also counted again when a switch flips.
 */
#include "game/ships/rockets/Rocket.h"

#include "engine/physics/Collider.h"
#include "game/ships/parts/crew/CrewModule.h"
#include "game/ships/parts/fuel/ResourceManager.h"
#include "game/ships/parts/heat/HeatManager.h"
#include "game/ships/players/WorldSimulation.h"
#include "game/ships/rockets/HasControlSwitch.h"
#include "game/ships/rockets/RocketControl.h"
#include "game/ships/rockets/RocketStaging.h"
#include "game/space/world/ObjectPhysics.h"

COMPONENT(Rocket)

void Rocket::OnEnabled() {
    if (WorldSimulation::main) WorldSimulation::main->Add(*this);
}
void Rocket::OnDisabled() {
    if (WorldSimulation::main) WorldSimulation::main->Remove(*this);
}

// Parts

void Rocket::SetJointGroup(JointGroup group) {
    structure = std::move(group);
    // Before anything that calls GetModules: the cache still lists modules of parts that have
    // left.
    modules.Clear();
    UpdateCenterOfMass();
    UpdateHasControl();
    resourceManager->BuildFlowModel(*this);
    DragManager::OnSetParts(*this);
    heatManager->OnSetParts(jointGroup.parts);
    // After a split the parts come from another rocket, and their modules still point to that one.
    for (I_HasRocket* module : GetModules<I_HasRocket>()) module->rocket = this;
    // Measured from the centre of mass, so it has to follow UpdateCenterOfMass.
    radius = FindRadius();
}

// GetModules asserts this for the first module of its list, to catch a cache that outlived a
// change of parts.
bool Rocket::Owns(const Component& module) const {
    return std::ranges::find(jointGroup.parts, module.object().GetAbove<Part>(true)) != jointGroup.parts.end();
}

// Around the centre of mass, over the boxes of all colliders. Parts without any count for nothing.
float Rocket::FindRadius() const {
    Bounds all;
    for (const Collider* collider : GetModules<Collider>())
        if (collider->IsRunning() && !collider->IsMarked()) all.Add(collider->worldBox());
    // The box's centre is rarely the centre of mass, so the distance between them is added to
    // cover the far side: radius 5 and 2 apart give 7.
    return all.IsEmpty() ? 0 : float(all.radius() + Double3::Distance(all.centre(), rb->centreOfMass()));
}

// The mean of the parts' centres, weighted by mass: 1 t at 0 and 3 t at 4 balance at 3. It is
// summed in world space and then turned into the body's own.
void Rocket::UpdateCenterOfMass() {
    double mass = 0;
    Double3 weighted;
    for (const Part* part : jointGroup.parts) {
        mass += part->mass;
        weighted += part->transform().PointToWorld(Double3(part->centerOfMass)) * part->mass;
    }
    // DestroyPart hands over an empty group when the last part goes; the body then keeps its old
    // mass, and nothing is divided by zero.
    if (mass <= 0) return;
    rb->SetMass(mass);
    rb->SetCentreOfMass(rb->transform().PointToLocal(weighted / mass));
}

// One switch that is on is enough; without any, there is no control.
void Rocket::UpdateHasControl() {
    const auto switches = GetModules<HasControlSwitch>();
    hasControl = std::any_of(switches.begin(), switches.end(), [](const auto* one) { return one->HasControl(); });
}

// Asks whether there are switches, not whether they are on: an empty capsule has no control but
// isn't debris.
bool Rocket::IsDebri() const { return GetModules<HasControlSwitch>().empty(); }

// Crew is asked first, so people without control still rank above a craft that can be flown.
Rocket::Worth Rocket::worth() const {
    if (std::ranges::any_of(GetModules<CrewModule>(), &CrewModule::HasCrew)) return Worth::Crewed;
    return hasControl ? Worth::Craft : Worth::Scrap;
}

void Rocket::OnPartDestroyed(Part& part) {
    if (staging) staging->RemovePart(part);
}

void Rocket::RecalculateControlPoint() { rotation->RecalculateControlPoint(); }

// The index alone isn't enough, the object's name must match too. A negative index means no
// symmetry; without that test, all unpaired parts of one name would form a group.
std::vector<Part*> Rocket::GetSymmetryGroup(const Part& part) const {
    std::vector<Part*> group;
    if (part.symmetryIndex >= 0)
        for (Part* other : jointGroup.parts)
            if (other->symmetryIndex == part.symmetryIndex && other->object().name == part.object().name)
                group.push_back(other);
    return group;
}

// What every player answers

SceneObject* Rocket::GetControlTransform() const { return rotation->ControlFrom(); }
bool Rocket::IsLoaded() const { return physics && physics->loader->IsLoaded(); }
// Needs physics to be there, unlike IsLoaded; HeightOnOrbit, for one, tests it before it asks.
const Trajectory& Rocket::GetTrajectory() { return physics->GetTrajectory(); }
void Rocket::OnTargetLost() { rotation->isTargetRelativeSAS = false; }
