#include "game/ships/icons/PartPose.h"

#include "game/ships/parts/Part.h"
#include "game/ships/parts/engines/BoosterModule.h"
#include "game/ships/parts/engines/EngineModule.h"
#include "game/ships/parts/engines/RcsModule.h"
#include "game/ships/parts/gear/ParachuteModule.h"
#include "game/ships/parts/gear/ParachuteRig.h"
#include "game/ships/parts/mechanisms/DetachModule.h"
#include "game/ships/parts/shapes/InterstageModule.h"
#include "game/ships/parts/shapes/fairing/FairingModule.h"

namespace {
void PutOutFires(const Part& part) {
    for (EngineModule* engine : part.GetModules<EngineModule>()) engine->effects.ResetEffects();
    for (BoosterModule* booster : part.GetModules<BoosterModule>()) booster->effects.ResetEffects();
    for (RcsModule* block : part.GetModules<RcsModule>())
        for (Thruster& thruster : block->thrusters)
            if (thruster.effect) thruster.effect->Clear();
}

// One half of a round shell on its base: what it is for shows inside.
void OpenFairing(FairingModule& fairing) {
    const float radius = fairing.baseRadius;
    fairing.profile.points = {{radius, 1.2f * radius}};
    fairing.profile.SetConeMode(ConeMode::Rounded);
    fairing.splitState = 1;
    fairing.UpdateMeshes(true);
}

// As if an engine stood in it
void RaiseWalls(InterstageModule& interstage) {
    if (interstage.size().height == 0) interstage.SetSize({interstage.baseWidth, 1.5f, 0});
}

// Small, on short lines: else the parachute itself would be a dot below it.
constexpr double openCanopy = 0.2;  // of its size in the wind
void OpenCanopies(ParachuteModule& parachute) {
    parachute.deploymentState = DeploymentState::MainFullyDeployed;
    parachute.Initialize();
    if (parachute.packed) parachute.packed->SetActive(true);
    for (const ParachuteModule::Parachute& one : parachute.parachutes) {
        one.primary->maxLength = 3.5f;
        one.primary->stringBaseLength = 0.5f;
        one.primary->Place(0, 1, openCanopy, parachute.AttachPoint(), {}, parachute.object().transform);
        one.primary->animationScaler->transform.SetLocalScale(Double3::one * openCanopy);
        one.primary->ApplyToScene();
    }
}

// Docking ports don't count: they come apart, but that is not what they are for.
bool IsSeparator(const Part& part) {
    const DetachModule* separator = part.GetModule<DetachModule>();
    return separator && !separator->isDockingPort;
}

// From the front a little to the left, and how far from above.
PartPose From(double left, double above) {
    return {{above, 180 + left, 0}, {55, 180 + left + 42, 0}};  // the sun stands high behind the camera's left shoulder
}
}

PartPose PartPose::Take(Part& part, bool showArrows) {
    PutOutFires(part);
    for (FairingModule* fairing : part.GetModules<FairingModule>()) OpenFairing(*fairing);
    for (InterstageModule* interstage : part.GetModules<InterstageModule>()) RaiseWalls(*interstage);
    for (ParachuteModule* parachute : part.GetModules<ParachuteModule>()) OpenCanopies(*parachute);
    if (part.GetModule<FairingModule>()) return From(120, 20);  // into the open half
    if (part.GetModule<EngineModule>() || part.GetModule<ParachuteModule>()) return From(10, 5);
    if (IsSeparator(part)) {
        if (SceneObject* arrows = part.object().FindChild("Icon Arrows")) arrows->SetActive(showArrows);
        return From(30, 15);
    }
    return part.IsHeatShield() ? From(30, -30) : From(30, 20);
}
