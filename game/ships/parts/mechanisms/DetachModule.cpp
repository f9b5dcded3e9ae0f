/*
 * Splits a ship at one magnet of its part and settles both halves. Detach breaks the joint, then
 * chooses the player's ship, lets the pieces pass each other, pushes them apart and renews their
 * control points. What depends on the whole ship is measured before the break, and what depends on
 * the halves comes after it. Docking ports use the same path, with extra steps for neighbouring
 * ports and for rovers.
 */
#include "game/ships/parts/mechanisms/DetachModule.h"

#include <algorithm>

#include "engine/physics/RigidBody.h"
#include "game/ships/parts/MagnetPlace.h"
#include "game/ships/parts/SavedValues.h"
#include "game/ships/parts/gear/DockingPort.h"
#include "game/ships/parts/gear/WheelModule.h"
#include "game/ships/parts/mechanisms/LoosePiece.h"
#include "game/ships/players/PlayerController.h"
#include "game/ships/rockets/BestPiece.h"
#include "game/ships/rockets/ControlModule.h"
#include "game/ships/rockets/Rocket.h"
#include "game/space/world/ObjectPhysics.h"
#include "game/space/world/SafeForce.h"
#include "game/space/world/WorldView.h"

COMPONENT(DetachModule)

namespace {
// The most that a push may change the speed of the lighter ship's centre of mass.
constexpr double fastestPush = 3;  // m/s

// Searched anew at each call, because after the break one of the two parts belongs to another
// rocket.
Rocket* RocketOf(const Part& part) { return part.object().GetAbove<Rocket>(true); }
Double3 CentreOf(const Rocket& rocket) { return WorldView::ToPlanet_Pos(rocket.rb->centreOfMass()); }

// Else those beside the one that opens would pull the ships together again.
void RestPorts(const Rocket& ship) {
    for (DockingPort* port : ship.GetModules<DockingPort>()) port->AttachedPartsChanged();
}
}

void DetachModule::Detach(PartEventHolder&) {
    Part& part = *object().GetAbove<Part>(true);
    Rocket& rocket = *RocketOf(part);
    const auto joints = rocket.jointGroup.GetJoints(part);
    // The joint is the one that holds this part by `magnetRef`. With nothing attached there,
    // Detach does nothing.
    const auto joint = std::ranges::find(joints, magnetRef, [&](const Joint& one) { return one.GetMagnet(part); });
    const Magnet* magnet = part.GetMagnetByRef(magnetRef);
    if (joint == joints.end() || !magnet) return;

    // Taken while the ship is whole: after the break, `rocket` has lost parts, and its centre,
    // wheels and control point may differ.
    const Double3 centreBefore = CentreOf(rocket), wayAhead = WheelModule::WayAhead(rocket);
    const Ref<SceneObject> leader = rocket.GetControlTransform();
    const bool isHeldUp = rocket.IsTouching();  // also by what came off it before
    const bool stands = isHeldUp && ObjectPhysics::IsLanded(rocket.location->Value(), true);
    Rocket* cutOff = JointGroup::BreakJoint(*joint, rocket);
    // Without a second ship there is nothing to part, so neither the event nor the push follows.
    if (!cutOff) return;

    onDetach();
    if (detach_VFX) detach_VFX->Play(part.GetPartSize() * 0.35f, part.GetPartSize() * 0.35f * 0.2f);
    // Must come before the loop below, which asks which of the two is the player's.
    if (rocket.IsPlayer()) KeepPlayer(rocket, *cutOff, centreBefore);
    Part& other = joint->GetOtherPart(part);
    if (!isDockingPort) LetPass(part, other, !magnet->Is(Regular), isHeldUp);
    Push(part, *magnet, other);
    for (Part* changed : {&part, &other}) changed->InvokeAttachedPartsChangedCallbacks();
    for (Rocket* ship : {&rocket, cutOff}) {
        if (isDockingPort) RestPorts(*ship);
        UpdateControlFromHere(*ship);
        const bool isSecondCrew = !ship->IsPlayer() && ship->worth() == Rocket::Worth::Crewed;
        if (isSecondCrew && !stands) ship->StayBehind();  // nobody steers it down
    }
    // Comes after UpdateControlFromHere, since the wheels are directed by each ship's control
    // point. The rover that kept the old control point goes on the way it went; the other gets a
    // zero vector, which never flips its leader's own direction.
    if (isDockingPort && WheelModule::IsRover(rocket) && WheelModule::IsRover(*cutOff))
        for (const Rocket* rover : {&rocket, cutOff})
            WheelModule::UpdateDirectionsInFlight(*rover, leader->IsBelow(rover->object()) ? wayAhead : Double3());
}

// The player goes on with the better half, after undocking with the ship that he docked with. The view glides there.
void DetachModule::KeepPlayer(Rocket& rocket, Rocket& cutOff, const Double3& centreBefore) const {
    if (!isDockingPort || !rocket.hasControl) BestPiece::MakePlayer({&rocket, &cutOff});
    // The active rocket is asked for only now, as the choice above may have changed it. The offset
    // starts the view at the old centre.
    PlayerController::SetOffset(centreBefore - CentreOf(*PlayerController::ActiveRocket()), 3);
}

// At the side, nothing of the ship holds what comes off, unless it stands. In line, engines alone don't; but a stage
// that still burns pushes what is above it.
void DetachModule::LetPass(const Part& part, const Part& other, bool isAtSide, bool isHeldUp) {
    const Rocket &own = *RocketOf(part), &beyond = *RocketOf(other);
    if (isAtSide ? isHeldUp : own.HasBurningEngines()) return;
    LoosePiece::LetPass(beyond.jointGroup.parts, own,
                        isAtSide ? LoosePiece::Way::ThroughShip : LoosePiece::Way::PastEngines);
}

// Light loads would shoot off and burst what is beside them.
void DetachModule::Push(const Part& part, const Magnet& magnet, const Part& other) const {
    const Double3 point = PlaceOf(part, magnet);
    RigidBody &own = *RocketOf(part)->rb, &beyond = *RocketOf(other)->rb;
    // An impulse over a mass is a change of speed, so the lighter ship gets at most 3 m/s. With
    // masses of 10 and 2 the cap is 6: the light one gains 3 m/s, the heavy one 0.6. The impulses
    // are equal and opposite, so the push adds no momentum to the pair.
    const double most = fastestPush * std::min(own.mass(), beyond.mass());
    const Double3 impulse = DirectionOf(part, magnet) * std::min<double>(detachForce * detachForcePercent, most);
    SafeForce::AddForceAtPosition(own, -impulse, point, ForceMode::Impulse);
    SafeForce::AddForceAtPosition(beyond, impulse, point, ForceMode::Impulse);
}

// Leaves at most one module in control. One that had it before docking goes before one that has it
// now, and among equals the first wins. The choice must be made before the flags are cleared; if
// no module had either flag, none gets control here.
void DetachModule::UpdateControlFromHere(Rocket& rocket) {
    const auto modules = rocket.GetModules<ControlModule>();
    auto chosen = std::ranges::find(modules, true, &ControlModule::controlledFromHereBeforeDocking);
    if (chosen == modules.end()) chosen = std::ranges::find(modules, true, &ControlModule::controlFromHere);
    for (ControlModule* module : modules) module->controlFromHere = module->controlledFromHereBeforeDocking = false;
    if (chosen != modules.end()) (*chosen)->controlFromHere = true;
    rocket.RecalculateControlPoint();
}

SavedValues DetachModule::Saved() { return {SavedShare("force_percent", detachForcePercent)}; }
