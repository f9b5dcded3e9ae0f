/*
 * Keeps the fuel as a share of a full jetpack and sets the nozzles' flames. ConsumeFuel pays for a
 * change of velocity and answers whether it could be paid; RunFixedUpdate only shows the push and
 * neither burns fuel nor moves the body.
 */
#include "game/ships/astronauts/JetpackThrusters.h"

#include <algorithm>

#include "engine/frame/Clock.h"
#include "engine/physics/RigidBody.h"
#include "game/ships/astronauts/Astronaut_EVA.h"
#include "game/space/time/TimewarpManager.h"
#include "game/tools/core/numbers/Units.h"
#include "game/tools/localisation/Loc.h"
#include "game/tools/settings/CheatsState.h"
#include "game/tools/ui/MsgDrawer.h"

COMPONENT(JetpackThrusters)

namespace {
constexpr double remindersAt[] = {0.5, 0.25, 0.1, 0.05, 0.01};
constexpr float betweenMessages = 3;  // seconds
}

bool JetpackThrusters::ConsumeFuel(double amount) {
    if (CheatsState::current.infiniteFuel) return true;
    const double before = fuelPercent;
    // The share falls by velocity: 3.5 m/s costs 0.01 of a full pack. A step that lands exactly on
    // 0 still counts as paid.
    fuelPercent -= amount / fullVelocityChange;
    TellFuelLeft(before);
    if (fuelPercent >= 0) return true;
    fuelPercent = 0;
    if (Clock::time > lastOutOfFuelMessageTime + betweenMessages) {
        MsgDrawer::ShowMsg(Loc::Out_Of_Fuel());
        lastOutOfFuelMessageTime = float(Clock::time);
    }
    return false;
}

void JetpackThrusters::TellFuelLeft(double before) const {
    for (const double left : remindersAt) {
        // A mark is told only in the step that crosses it: from 0.504 to 0.498 shows 50%, and the
        // next step stays silent.
        if (before <= left || fuelPercent > left) continue;
        MsgDrawer::ShowMsg(Loc::Fuel_Remaining().ToString() + ": " + Units::ToPercentString(float(left * 100), false));
        if (TimewarpManager::main) TimewarpManager::main->StopTimewarp(false);
    }
}

void JetpackThrusters::RunFixedUpdate(const RigidBody& body, const Double3& thrustDirection, float vacuum) {
    for (Thruster& nozzle : thrusters) {
        const Double3 exhaust = body.transform().DirectionToWorld(Double3(nozzle.direction));
        // A nozzle blowing straight against the push gets 1, one 60 degrees off that gets 0.5, and
        // one blowing along with the push gets 0.
        nozzle.throttle = float(std::clamp(-Double3::Dot(exhaust, thrustDirection), 0.0, 1.0));
        if (nozzle.effect) nozzle.effect->RunUpdate(owner->location.get(), nozzle.throttle, vacuum);
    }
}

void JetpackThrusters::ClearThrusters() {
    for (Thruster& nozzle : thrusters) {
        nozzle.throttle = 0;
        if (nozzle.effect) nozzle.effect->Clear();
    }
}
