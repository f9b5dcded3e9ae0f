#include "game/parts/heat/HeatModule.h"

#include <algorithm>

#include "game/parts/Part.h"
#include "game/parts/SavedNumber.h"
#include "game/parts/heat/HeatManager.h"

COMPONENT(HeatModule)

float HeatModule::HeatTolerance() const { return HeatManager::GetHeatTolerance(heatTolerance); }
void HeatModule::OnOverheat(bool detachFirst) { part->OnOverheat(*this, detachFirst); }

// Asked for before the part is initialised, too.
std::vector<std::string> HeatModule::Keys() const {
    const auto& modules = object().GetAbove<Part>(true)->GetModules<HeatModule>();
    return {"temp_" + std::to_string(std::ranges::find(modules, this) - modules.begin())};
}

// Cold is minus infinity, which files can't hold: they get a negative number.
std::vector<std::string> HeatModule::Values() const { return {SavedNumber(std::max(temperature, -1.0f))}; }

void HeatModule::SetValues(const std::vector<std::string>& values) {
    ReadSavedNumber(values, 0, temperature);
    if (temperature < 0) temperature = cold;
}
