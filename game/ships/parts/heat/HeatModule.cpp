#include "game/ships/parts/heat/HeatModule.h"

#include <algorithm>

#include "game/ships/parts/Part.h"
#include "game/ships/parts/SavedValues.h"
#include "game/ships/parts/heat/HeatManager.h"

COMPONENT(HeatModule)

float HeatModule::HeatTolerance() const { return HeatManager::GetHeatTolerance(heatTolerance); }
void HeatModule::OnOverheat(bool detachFirst) { part->OnOverheat(*this, detachFirst); }

// Asked for before the part is initialised, too.
SavedValues HeatModule::Saved() {
    const auto& modules = object().GetAbove<Part>(true)->GetModules<HeatModule>();
    SavedValue value =
        SavedNumber("temp_" + std::to_string(std::ranges::find(modules, this) - modules.begin()), temperature);
    // Cold is minus infinity, which files can't hold: they get a negative number.
    value.write = [this] { return ExactText(std::max(temperature, -1.0f)); };
    return {value};
}

void HeatModule::SetValues(const Texts& texts) {
    I_PartVariables::SetValues(texts);
    if (temperature < 0) temperature = cold;
}
