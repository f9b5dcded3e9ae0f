// Rows that several modules have in their menus.
#pragma once

#include "engine/math/NumberText.h"
#include "game/ships/parts/menu/PartMenu.h"
#include "game/tools/core/numbers/Units.h"
#include "game/tools/localisation/Loc.h"

class Part;

inline std::string Label(const std::string& text) { return text + ":"; }

// A button that uses the part, and one for its whole symmetry group if it has one.
void DrawUseButtons(PartMenu& menu, Part& part, const std::string& text, std::function<bool()> enabled = {});

void DrawEfficiency(PartMenu& menu, std::function<float()> specificImpulse);

// For all engines at once; it never closes below a tenth.
template <class Engine> void DrawThrottleLimit(PartMenu& menu, const std::vector<Engine*>& engines) {
    menu.DrawSlider({engines.begin(), engines.end()},
                    {.label = Label(Loc::Throttle_Limit()),
                     .step = 0.05f,
                     .get = [engine = engines.front()] { return engine->throttleLimit; },
                     .set =
                         [engines](float limit) {
                             for (Engine* engine : engines) engine->throttleLimit = std::clamp(limit, 0.1f, 1.0f);
                         },
                     .text = [](float limit) { return Units::FormatNumber(limit * 100, 0, false) + "%"; }});
}

// "4.50t (50%)"
inline std::string FillText(double capacity, double fill) {
    return Units::ToMassString(float(capacity * fill), true) + " (" + Units::ToPercentString(float(fill * 100), true) +
           ")";
}
