// How a part gives way: too hot, hit, or no longer wanted.
#include <algorithm>

#include "game/ships/effects/EffectManager.h"
#include "game/ships/parts/Part.h"
#include "game/ships/parts/crew/CrewModule.h"
#include "game/ships/parts/heat/HeatManager.h"
#include "game/ships/parts/menu/PartSelection.h"
#include "game/ships/players/DestroyReason.h"
#include "game/ships/players/PlayerController.h"
#include "game/ships/rockets/BestPiece.h"
#include "game/ships/rockets/Rocket.h"

// Ends parts and lets overheated ones shed their joints first. Both ways look up the rocket above
// the part, which may be absent. DestroyPart tells the player, the modules and the rocket before
// the object goes, while OnOverheat either breaks one joint or ends in DestroyPart.
Rocket* Part::FindRocket() const { return object().GetAbove<Rocket>(true); }

void Part::DestroyPart(DestroyReason reason, DestroyOptions options) {
    if (options.playEffect) EffectManager::PlayPartDestroyVFX(*this, reason == DestroyReason::Overheat);
    if (destroyed) return;
    // Set before anyone is told, so a module or rocket that destroys this part again in answer
    // gets no further than the test above.
    destroyed = true;
    Rocket* rocket = FindRocket();
    const bool hasCrew = std::ranges::any_of(GetModules<CrewModule>(), &CrewModule::HasCrew);
    if (rocket && rocket->IsPlayer() && hasCrew && reason != DestroyReason::Intentional)
        PlayerController::onPlayerLost(DestroyReason::AstronautDied);
    for (I_PartDestroyed* module : GetModules<I_PartDestroyed>()) module->PartDestroyed();

    if (rocket) rocket->OnPartDestroyed(*this);
    PartSelection::UpdateOwnership();
    if (rocket && options.splitJointGroup) JointGroup::DestroyPart(*this, *rocket, reason);

    if (options.immediate) object().DestroyNow();
    else object().Destroy();
}

float Part::HeatTolerance() const { return HeatManager::GetHeatTolerance(heatTolerance); }

// A joint gives way before the part does: one in each step that it stays too hot.
void Part::OnOverheat(HeatHolder& holder, bool detachFirst) {
    Rocket* rocket = FindRocket();
    const std::vector<Joint> joints = rocket ? rocket->jointGroup.GetJoints(*this) : std::vector<Joint>();
    // Without joints to give, or when a heat shield is what overheats, the part goes at once.
    if (!detachFirst || joints.empty() || holder.IsHeatShield()) return DestroyPart(DestroyReason::Overheat);

    // Takes off a tenth, so 1000 becomes 900 and the part gets a respite before the next joint.
    temperature *= 0.9f;
    Rocket* cutOff = JointGroup::BreakJoint(joints.front(), *rocket);
    if (cutOff && rocket->IsPlayer()) BestPiece::MakePlayer({rocket, cutOff});
}
