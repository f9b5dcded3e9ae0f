/*
 * Turns the throttle of each nozzle into flame, sound and a force at the nozzle's place, and tells
 * the player when the fuel runs out in use. RunFixedUpdate reads the consumer's flowPercentage, so
 * the fuel flow of the step must be worked out first, from TotalThrottle. Initialising and
 * timewarp share one reset, which zeroes the throttles and clears the flames. The world menu
 * offers a switch for the whole rocket; other menus show the nozzle count.
 */
#include "game/ships/parts/engines/RcsModule.h"

#include "engine/fields/TextForms.h"
#include "engine/math/Rotation.h"
#include "game/ships/parts/engines/Thrust.h"
#include "game/ships/parts/menu/MenuRows.h"
#include "game/ships/players/PlayerController.h"
#include "game/ships/rockets/Rocket.h"
#include "game/space/world/SafeForce.h"
#include "game/tools/core/numbers/Units.h"
#include "game/tools/core/scene/SceneState.h"
#include "game/tools/core/scene/TransformUtility.h"
#include "game/tools/ui/MsgDrawer.h"

DEFINE_FIELDS(Thruster, position, direction, effect)
DEFINE_FIELDS(RcsModule, thrust, efficiency_Isp, consumer, thrusters, audioModule)
COMPONENT(RcsModule)

Double3 Thruster::WorldPosition() const { return frame().PointToWorld(Double3(position)); }
Double3 Thruster::WorldForceDirection() const {
    return -TransformUtility::TransformVectorUnscaled(frame(), Double3(direction));
}
const Transform& Thruster::frame() const { return effect->object().parent()->transform; }

void RcsModule::Initialize() {
    if (consumer) consumer->maxConsumptionRate = thrust / efficiency_Isp;
    // With unit length, thrust alone sets the size of the force, whatever length the template
    // gives the direction.
    for (Thruster& thruster : thrusters) thruster.direction = Normalized(thruster.direction);
    RunTimewarpUpdate();
}

// The sum may pass 1: maxConsumptionRate is that of one nozzle, so four at full throttle want four
// times as much.
float RcsModule::TotalThrottle() const {
    float total = 0;
    for (const Thruster& thruster : thrusters) total += thruster.throttle;
    return total;
}

void RcsModule::RunFixedUpdate(RigidBody& body, float vacuumExpansion) {
    for (const Thruster& thruster : thrusters) {
        // One flow share weakens all nozzles alike: throttle 0.5 at half flow fires 0.25, which
        // with a thrust of 0.1 makes 0.25 * 0.1 * 9.8 = 0.245 kilonewtons.
        const float fired = thruster.throttle * float(consumer->flowPercentage);
        thruster.effect->RunUpdate(nullptr, fired, vacuumExpansion);
        if (thruster.throttle > 0)
            SafeForce::AddForceAtPosition(body,
                                          thruster.WorldForceDirection() * (fired * thrust * kilonewtonsPerTonneForce),
                                          thruster.WorldPosition());
    }
    if (audioModule) audioModule->SetPlaying(TotalThrottle() > 0, 1);
    TellWhenEmpty(body);
}

// They go on hissing, as their nozzles still open.
void RcsModule::TellWhenEmpty(const RigidBody& body) {
    // std::exchange returns the old value and stores the new one before !hadFuel is read, so this
    // holds only in the step where the fuel ends. A block that never had fuel stays silent.
    const bool ranDry = std::exchange(hadFuel, consumer->hasResource) && !hadFuel && TotalThrottle() > 0;
    const Rocket* flown = ranDry ? PlayerController::ActiveRocket() : nullptr;
    if (flown && flown->rb.get() == &body)
        MsgDrawer::ShowMsg(Loc::RCS_Fuel().ToString() + ": " + Units::ToPercentString(0, true));
}

void RcsModule::RunTimewarpUpdate() {
    for (Thruster& thruster : thrusters) {
        thruster.throttle = 0;
        thruster.effect->Clear();
    }
    if (audioModule) audioModule->Stop();
}

int RcsModule::MenuPriority() const { return SceneState::gameManager ? -250 : 0; }

namespace {
// Of the rocket that is flown: whoever is outside switches none.
void ToggleRCS() {
    if (Rocket* rocket = PlayerController::ActiveRocket()) rocket->throttle.ToggleRCS();
    else MsgDrawer::ShowMsg(Loc::No_Control());
}
}

void RcsModule::Draw(PartMenu& menu) {
    if (menu.type != PartMenu::World)
        return menu.DrawStat(
            Loc::Rcs_Thrusters(), [this] { return std::to_string(thrusters.size()); }, HelpType::None);
    menu.DrawSpace(10);
    menu.DrawButton({}, {[] { return Loc::Toggle_Rcs_Thrusters().ToString(); }, ToggleRCS});
}
