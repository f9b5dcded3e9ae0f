/*
 * Shows mass, thrust and thrust-to-weight of the active grid in a panel at the top right of the
 * bay. AddTo makes the panel and its text rows; from then on each frame sums the parts anew and
 * writes the rows, so nothing has to report a change to the build.
 */
#include "game/build/menus/BuildStats.h"

#include "game/build/BuildManager.h"
#include "game/build/PartBuilder.h"
#include "game/core/RichText.h"
#include "game/core/numbers/Units.h"
#include "game/localisation/Loc.h"
#include "game/parts/Part.h"
#include "game/parts/engines/BoosterModule.h"
#include "game/parts/engines/EngineModule.h"
#include "game/ui/Make.h"

COMPONENT(BuildStats)

namespace {
// Three rows take 312 of the 336, which leaves 24 for spacing; a further row needs a taller panel.
constexpr float rowHeight = 104, panelHeight = 336;

// A nozzle magnet that isn't found counts as not free, so its engine adds no thrust.
bool IsFree(const BuildNode& node, const std::string& nozzle) {
    const Magnet* point = node.part->GetMagnetByRef(nozzle);
    return point && !point->occupied;
}

TextElement& AddRow(RectTransform& panel) {
    TextElement& text = Make::Figures(Make::Area(panel, {0, rowHeight}), "", Look::title);
    text.rect().Fill(24, 0, 12, 0);
    return text;
}

void Show(TextElement& text, const TranslationText& label, const std::string& value) {
    text.text = RichText::ToDimSmallText(label) + "\n" + value;
}
}

BuildStats& BuildStats::AddTo(RectTransform& bay) {
    RectTransform& panel = Make::Panel(bay, {Corner::topRight, {20, 128}, {312, panelHeight}});
    panel.object().name = "Statistics";
    Make::InColumn(panel, 0, 6);
    BuildStats& stats = panel.object().Add<BuildStats>();
    stats.massText = AddRow(panel);
    stats.thrustText = AddRow(panel);
    stats.thrustToWeightText = AddRow(panel);
    return stats;
}

// An engine with something on its nozzle adds its mass but no thrust. Mass 40 with free engines of
// thrust 60 gives 1.5; without mass the division is left out.
BuildStats::Values BuildStats::GetTWR() {
    Values sum;
    for (const BuildNode* node : BuildManager::main->builder->build_Holder.nodes()) {
        sum.mass += node->part->mass;
        if (const auto* engine = node->part->GetModule<EngineModule>();
            engine && IsFree(*node, engine->nozzleMagnetRef))
            sum.thrust += engine->thrust;
        if (const auto* booster = node->part->GetModule<BoosterModule>();
            booster && IsFree(*node, booster->nozzleMagnetRef))
            sum.thrust += booster->thrust;
    }
    if (sum.mass > 0) sum.thrustToWeight = sum.thrust / sum.mass;
    return sum;
}

void BuildStats::OnFrame() {
    const auto [mass, thrust, ratio] = GetTWR();
    Show(*massText, Loc::Mass(), Units::ToMassString(mass, false));
    Show(*thrustText, Loc::Thrust(), Units::ToMassString(thrust, false));
    Show(*thrustToWeightText, Loc::ThrustToWeight(), Units::FormatNumber(ratio, 2, false));
}
