/*
 * Makes a part template write its mass, then checks it and gathers a complaint for each thing that
 * is missing. The mass comes first because the checks read it. The tests don't stop at the first
 * failure, so an author gets the whole list at once, and an empty list means that nothing was
 * found.
 */
#include "game/ships/parts/PartCheck.h"

#include <cmath>

#include "game/ships/aero/DragModule.h"
#include "game/ships/parts/MassCalculator.h"
#include "game/ships/parts/Part.h"
#include "game/ships/parts/engines/BoosterModule.h"
#include "game/ships/parts/engines/EngineModule.h"
#include "game/ships/parts/engines/RcsModule.h"
#include "game/ships/parts/fuel/ResourceModule.h"
#include "game/ships/parts/mechanisms/DetachModule.h"
#include "game/ships/parts/shapes/fairing/FairingModule.h"

namespace {
void WriteMass(Part& part) {
    // The calculators reach their tank, booster or mass through this pointer, which
    // Part::Initialize would otherwise set.
    for (I_HasPart* module : part.GetModules<I_HasPart>()) module->part = &part;
    // Runs before the tanks and boosters apply their mass, so that they work from the full mass
    // calculated here.
    for (MassCalculator* calculator : part.GetModules<MassCalculator>()) calculator->Calculate();
    for (ResourceModule* tank : part.GetModules<ResourceModule>()) tank->ApplyMass();
    for (BoosterModule* booster : part.GetModules<BoosterModule>()) booster->ApplyMass();
}

class Complaints {
public:
    explicit Complaints(Part& part) : part(part) {}
    std::vector<std::string> all;

    void Unless(bool fine, const std::string& complaint) {
        if (!fine) all.push_back(complaint);
    }
    void UnlessMagnet(const std::string& reference, const std::string& user) {
        // Looks the reference up in magnetData itself, so it works before the part has sorted its
        // points into lists.
        Unless(part.GetMagnetByRef(reference), "has no attachment point \"" + reference + "\" for its " + user);
    }

private:
    Part& part;
};
}

std::vector<std::string> PartCheck::SetUp(Part& part) {
    WriteMass(part);
    Complaints found(part);
    // A mass that nobody wrote is still NaN, which isfinite turns down.
    found.Unless(std::isfinite(part.mass) && part.mass > 0, "has no mass");
    // One NaN or infinite coordinate spoils the squared length, so a single test covers all three.
    found.Unless(std::isfinite(Double3(part.centerOfMass).sqrMagnitude()),
                 "has no centre of mass: nothing of its shape is solid");
    const int dragModules = part.GetModuleCount<DragModule>();
    // A plain part with two drag modules is reported, and so is a fairing that already has one.
    const int expected = part.GetModule<FairingModule>() ? 0 : 1;  // fairings choose theirs when they are made
    found.Unless(dragModules == expected, "has " + std::to_string(dragModules) + " drag modules. It should have " +
                                              (expected ? "a single one." : "none."));

    for (const EngineModule* engine : part.GetModules<EngineModule>()) {
        found.Unless(bool(engine->consumer), "has an engine without a FlowModule");
        found.UnlessMagnet(engine->nozzleMagnetRef, "nozzle");
    }
    for (const RcsModule* block : part.GetModules<RcsModule>()) {
        found.Unless(bool(block->consumer), "has thrusters without a FlowModule");
        // Each nozzle is tested by itself, so a block with two bare nozzles gets the same
        // complaint twice.
        for (const Thruster& nozzle : block->thrusters)
            found.Unless(bool(nozzle.effect), "has a nozzle without a flame");
    }
    for (const BoosterModule* booster : part.GetModules<BoosterModule>())
        found.UnlessMagnet(booster->nozzleMagnetRef, "nozzle");
    for (const DetachModule* separator : part.GetModules<DetachModule>())
        found.UnlessMagnet(separator->magnetRef, "separator");
    return found.all;
}
