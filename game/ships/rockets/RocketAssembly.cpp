/*
 * Builds, splits, joins and ends rockets. A new rocket starts as an empty, switched-off object
 * with its components linked; AssembleRocket then hangs the parts below its holder, switches it
 * on, hands it the joint group and only then asks the plan where it is. A split goes down that
 * same road and afterwards copies controls and motion from the parent. A merge moves the parts of
 * one rocket below the holder of the other, settles symmetry, staging and logs while both still
 * exist, and destroys the emptied one.
 */
#include "game/ships/rockets/RocketAssembly.h"

#include <algorithm>

#include "engine/scene/Scene.h"
#include "game/ships/logbook/FlightLogs.h"
#include "game/ships/parts/crew/CrewModule.h"
#include "game/ships/parts/fuel/ResourceManager.h"
#include "game/ships/parts/gear/WheelModule.h"
#include "game/ships/parts/heat/HeatManager.h"
#include "game/ships/players/DestroyReason.h"
#include "game/ships/players/PlayerController.h"
#include "game/ships/rockets/ControlModule.h"
#include "game/ships/rockets/Rocket.h"
#include "game/ships/rockets/RocketControl.h"
#include "game/ships/rockets/RocketStaging.h"
#include "game/space/planets/Planet.h"
#include "game/space/planning/ManeuverSave.h"
#include "game/space/world/WorldView.h"

namespace {
// The rocket sits above its part holder, which is switched off while the rocket is out of sight.
Rocket& MakeEmptyRocket() {
    SceneObject& object = WorldView::main->object().scene().Add("Rocket");
    // Stays off while components are added and linked; AssembleRocket switches it on once the
    // parts hang below the holder.
    object.SetActive(false);
    SceneObject& holder = object.AddChild("Parts");
    Rocket& rocket = object.Add<Rocket>();
    rocket.partHolder = holder;
    // The body sits on the holder, so the holder's pose is that of the body too.
    rocket.rb = holder.Add<RigidBody>();
    rocket.location = object.Add<WorldLocation>();
    rocket.physics = object.Add<ObjectPhysics>();
    rocket.physics->loader = object.Add<DistanceLoader>();
    rocket.physics->loader->location = rocket.location;
    rocket.physics->location = rocket.location;
    rocket.physics->physicsObject = &rocket;
    rocket.staging = object.Add<RocketStaging>();
    rocket.resourceManager = object.Add<ResourceManager>();
    rocket.heatManager = object.Add<HeatManager>();
    RocketControl& control = object.Add<RocketControl>();
    control.rocket = rocket;
    // `rotation` and `inputs` are one and the same object: a mode set through one is seen through
    // the other.
    rocket.rotation = control;
    rocket.inputs = control;
    object.Add<FlightLogs>();
    return rocket;
}
}

Rocket& RocketAssembly::AssembleRocket(Plan plan) {
    Rocket& rocket = MakeEmptyRocket();
    rocket.SetCustomName(plan.name);
    Transform& holder = rocket.partHolder->transform;
    // The group needs at least one part, as the first gives the position. The holder is placed
    // before the parts become its children: moved later, it would carry them away from where they
    // stand.
    holder.SetPose(plan.group.parts.front()->transform().position(), plan.rotation);
    // A copy, because the group is moved into the rocket below and the parts are needed again at
    // the end.
    const std::vector<Part*> parts = plan.group.parts;
    for (Part* part : parts) part->object().SetParent(rocket.partHolder.get());
    rocket.object().SetActive(true);
    rocket.SetJointGroup(std::move(plan.group));

    // Asked after the joint group is set, since the answer may depend on the centre of mass, as it
    // does for a split rocket.
    const Location location = plan.location(rocket);
    const bool frame = WorldView::main->viewLocation.surfaceRelative;
    rocket.physics->stationaryData = plan.stationaryData;
    const Double3 rotation = plan.savedRotation
                                 ? *plan.savedRotation
                                 : location.planet->ToTargetRelative_Rotation(frame, location.surfaceRelative,
                                                                              ToEuler(plan.rotation), location.time);
    rocket.physics->SetLocationAndState(location, rotation, plan.angularVelocity, plan.state);
    // Comes last, so that whoever listens finds the group, the place and the state already set.
    for (Part* part : parts) part->InvokeAttachedPartsChangedCallbacks();
    return rocket;
}

Rocket& RocketAssembly::CreateSplitRocket(JointGroup group, Rocket& parent) {
    // Copied before the group is moved into the plan: staging is split by this list later.
    const std::vector<Part*> parts = group.parts;
    const Location flight = parent.location->Value();
    Rocket& rocket = AssembleRocket({.name = parent.CustomName(),
                                     .group = std::move(group),
                                     .rotation = parent.partHolder->transform.rotation(),
                                     .angularVelocity = parent.rb->angularVelocity(),
                                     .stationaryData = parent.physics->stationaryData,
                                     .location = [&](const Rocket& made) {
                                         Location place = flight;
                                         // The scene position of the piece's own centre of mass
                                         // counts only if the view and the flight use the same
                                         // frame. If they differ, the parent's position stands in.
                                         place.pos =
                                             WorldView::main->viewLocation.surfaceRelative == flight.surfaceRelative
                                                 ? WorldView::ToPlanet_Pos(made.rb->centreOfMass())
                                                 : flight.pos;
                                         return place;
                                     }});
    rocket.TakeOwnName();
    // Assembly gave the piece the parent's plain velocity; this adds what the spin does at its
    // centre. At 1 rad/s and 10 m from the axis that is 10 m/s more, across the arm.
    rocket.rb->SetVelocity(parent.rb->VelocityAt(rocket.rb->centreOfMass()));  // what spun apart flies apart
    rocket.rotation->control_Mode = parent.rotation->control_Mode;
    rocket.rotation->sas_Mode = parent.rotation->sas_Mode;
    // Reset first, so that nothing but the two settings copied below carries over.
    rocket.throttle = {};
    rocket.throttle.throttleOn = parent.throttle.throttleOn;
    rocket.throttle.throttlePercent = parent.throttle.throttlePercent;
    rocket.staging->data = parent.staging->Split(parts);
    rocket.hasFlown = parent.hasFlown;
    FlightLogs::OnSplit(parent, rocket);
    return rocket;
}

void RocketAssembly::MergeRockets(Rocket& a, Part& partA, Rocket& b, Part& partB, const std::string& magnetA,
                                  const std::string& magnetB) {
    // Joining a rocket to itself would list its parts twice and then destroy it.
    if (&a == &b) return;
    // Masses and motion are read before the joint groups change. The mean is weighted by mass: 3 t
    // at 2 m/s and 1 t at -2 m/s go on at (6 - 2) / 4 = 1 m/s.
    const double massA = a.rb->mass(), massB = b.rb->mass();
    const auto together = [&](const Double3& ofA, const Double3& ofB) {
        return (ofA * massA + ofB * massB) / (massA + massB);
    };
    const Double3 velocity = together(a.rb->velocity(), b.rb->velocity());
    const Double3 spin = together(a.rb->angularVelocity(), b.rb->angularVelocity());

    // Must come before the parts share one group, while it is still known which rocket each number
    // belongs to.
    RenumberSymmetryGroups(a, b);
    for (Rocket* ship : {&a, &b}) ship->KeepName();
    const bool areRovers = WheelModule::IsRover(a) && WheelModule::IsRover(b);
    // Taken from the rocket that is flown, if that is `b`, else from `a`, and before the merge
    // takes the wheels of `b` away.
    const Double3 wayAhead = WheelModule::WayAhead(b.IsPlayer() ? b : a);
    JointGroup joined = a.jointGroup;
    for (Part* part : b.jointGroup.parts) {
        joined.parts.push_back(part);
        // Out from below `b`, or the parts would be destroyed along with it.
        part->object().SetParent(a.partHolder.get());
    }
    for (const Joint& joint : b.jointGroup.joints) joined.AddJoint(joint);
    joined.AddJoint({&partA, &partB, magnetA, magnetB});
    a.SetJointGroup(std::move(joined));
    b.SetJointGroup({});
    a.staging->Merge(b.staging->data);
    a.hasFlown |= b.hasFlown;
    FlightLogs::OnMerge(a, b);

    const auto isOver = [](const auto& node) { return node->cachedBurn.IsOver(); };
    // The plan of `a` gives way only if it is over and that of `b` isn't. An empty plan counts as
    // over, because all_of is true for an empty list.
    if (std::ranges::all_of(a.maneuvers.maneuvers, isOver) && !std::ranges::all_of(b.maneuvers.maneuvers, isOver))
        a.maneuvers.Load(b.maneuvers.Save());
    // Before `b` is destroyed, or DestroyRocket would report the player as lost.
    if (b.IsPlayer()) PlayerController::SetPlayer(&a);
    a.rb->SetVelocity(velocity);
    a.rb->SetAngularVelocity(spin);
    DestroyRocket(b, DestroyReason::Intentional, Crew::GoesHome);  // all are aboard of `a`

    for (ControlModule* module : a.GetModules<ControlModule>()) {
        // The mark is only ever added here, so one from an earlier docking survives. Then the
        // choice itself is cleared, and the control point is worked out anew.
        module->controlledFromHereBeforeDocking |= module->controlFromHere;
        module->controlFromHere = false;
    }
    a.RecalculateControlPoint();
    if (areRovers) WheelModule::UpdateDirectionsInFlight(a, wayAhead);  // nose to nose, they would push each other
    partA.InvokeAttachedPartsChangedCallbacks();
    partB.InvokeAttachedPartsChangedCallbacks();
}

// Groups of both rockets keep apart: 0, 1, 2 ... with those of `a` first.
void RocketAssembly::RenumberSymmetryGroups(const Rocket& a, const Rocket& b) {
    int next = 0;
    for (const Rocket* rocket : {&a, &b}) {
        // A fresh map for each rocket, while `next` runs on: with 4, 4, 7 in `a` and 4 in `b`, `a`
        // gets 0, 0, 1 and `b` gets 2. Negative numbers stay as they are.
        std::map<int, int> renumbered;
        for (Part* part : rocket->jointGroup.parts)
            if (part->symmetryIndex >= 0) {
                const auto [group, isNew] = renumbered.emplace(part->symmetryIndex, next);
                next += isNew;
                part->symmetryIndex = group->second;
            }
    }
}

void RocketAssembly::DestroyRocket(Rocket& rocket, DestroyReason reason, Crew crew) {
    if (crew == Crew::GoesHome) CrewModule::SendHome(rocket);
    else
        for (CrewModule* cabin : rocket.GetModules<CrewModule>()) cabin->PartDestroyed();
    if (rocket.IsPlayer()) {
        // Listeners hear of the loss while the rocket is still the player's; then the player lets
        // go of it, before the object is destroyed.
        PlayerController::onPlayerLost(reason);
        PlayerController::SetPlayer(nullptr);
    }
    rocket.object().Destroy();
}
