/*
 * Adds up the mass and thrust of the build and shows them with their ratio. The sums are made
 * afresh from all nodes every frame, so no one has to report a change to the build.
 */
#include "game/screens/build/menus/BuildStats.h"

#include "game/screens/build/BuildManager.h"
#include "game/screens/build/PartBuilder.h"
#include "game/ships/parts/Part.h"
#include "game/ships/parts/engines/BoosterModule.h"
#include "game/ships/parts/engines/EngineModule.h"
#include "game/tools/core/numbers/Units.h"
#include "game/tools/localisation/Loc.h"
#include "game/tools/ui/Make.h"

COMPONENT(BuildStats)

namespace {
constexpr float rowHeight = 44, padding = 8;

// A nozzle that the part doesn't have counts as not free, so such an engine adds no thrust.
bool IsFree(const BuildNode& node, const std::string& nozzle) {
    const Magnet* point = node.part->GetMagnetByRef(nozzle);
    return point && !point->occupied;
}

TextElement& AddRow(RectTransform& panel, TranslationText (*label)()) {
    RectTransform& row = Make::Area(panel, {0, rowHeight});
    RectTransform& line = Make::Area(row);
    line.Fill(16, 0, 16, 0);
    return Make::Value(line, label, Look::tiny).value;
}
}

BuildStats& BuildStats::AddTo(RectTransform& bay) {
    // Three rows of 44 and a padding of 8 at both ends make a height of 148.
    RectTransform& panel = Make::Panel(bay, {Corner::topRight, {20, 128}, {312, 3 * rowHeight + 2 * padding}});
    panel.object().name = "Statistics";
    Make::InColumn(panel, 0, padding);
    BuildStats& stats = panel.object().Add<BuildStats>();
    stats.massText = AddRow(panel, Loc::Mass);
    stats.thrustText = AddRow(panel, Loc::Thrust);
    stats.thrustToWeightText = AddRow(panel, Loc::ThrustToWeight);
    return stats;
}

BuildStats::Values BuildStats::GetTWR() {
    Values sum;
    for (const BuildNode* node : BuildManager::main->builder->build_Holder.nodes()) {
        sum.mass += node->part->mass;
        // Only the thrust depends on a free nozzle; the mass of a covered engine is counted above
        // all the same. A part with both modules would add both thrusts.
        if (const auto* engine = node->part->GetModule<EngineModule>();
            engine && IsFree(*node, engine->nozzleMagnetRef))
            sum.thrust += engine->thrust;
        if (const auto* booster = node->part->GetModule<BoosterModule>();
            booster && IsFree(*node, booster->nozzleMagnetRef))
            sum.thrust += booster->thrust;
    }
    // An empty bay has no mass, and its ratio stays 0 instead of dividing by it. A thrust of 30 on
    // a mass of 20 gives 1.5.
    if (sum.mass > 0) sum.thrustToWeight = sum.thrust / sum.mass;
    return sum;
}

void BuildStats::OnFrame() {
    const auto [mass, thrust, ratio] = GetTWR();
    massText->text = Units::ToMassString(mass, false);
    thrustText->text = Units::ToMassString(thrust, false);
    thrustToWeightText->text = Units::FormatNumber(ratio, 2, false);
}
