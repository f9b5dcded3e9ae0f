/*
 * Keeps the temperatures of a rocket's warm holders. A holder is either cold, at minus infinity,
 * or in `tracked`: ApplyHeat adds it when hot air first meets it, and DissipateHeat drops it once
 * it has cooled to zero. Both need the same step index, as that tells which holders were heated
 * and mustn't cool in this step.
 */
#include "game/ships/parts/heat/HeatManager.h"

#include "game/ships/parts/Part.h"
#include "game/space/time/WorldClock.h"
#include "game/tools/settings/CheatsState.h"

COMPONENT(HeatManager)

namespace {
constexpr float hottestPlausible = 1e6f;
}

float HeatManager::GetHeatTolerance(HeatTolerance level) {
    switch (level) {
        case HeatTolerance::Low: return 400;
        case HeatTolerance::Mid: return 1000;
        case HeatTolerance::High: return 6000;
    }
    return 0;
}

void HeatManager::OnSetParts(const std::vector<Part*>& parts) {
    tracked.clear();
    // Saved temperatures come in here too; NaN fails both comparisons and so ends up cold.
    for (const Part* part : parts)
        for (HeatHolder* holder : part->GetModules<HeatHolder>())
            if (holder->temperature >= 0 && holder->temperature <= hottestPlausible) tracked.push_back(holder);
            else holder->temperature = HeatHolder::cold;
}

void HeatManager::ApplyHeat(HeatHolder& holder, float outsideTemperature, int stepIndex) {
    if (holder.temperature == HeatHolder::cold) {
        // Sums can't start from minus infinity, so warming starts at 0.
        holder.temperature = 0;
        tracked.push_back(holder);
    }
    const float difference = outsideTemperature - holder.temperature;
    if (!(difference > 0)) return;
    holder.lastAppliedIndex = stepIndex;

    // Linear up to 1000 degrees, then quadratic, meeting at 1000. A difference of 500 warms by 30
    // degrees a second, one of 2000 by 240.
    const float heating = difference < 1000 ? difference : difference * difference / 1000;
    holder.temperature += float(WorldClock::StepLength()) * 0.06f * heating;

    const bool tooHot = holder.temperature > holder.HeatTolerance() * 1.05f;
    if (tooHot && !CheatsState::current.noHeatDamage && WorldClock::IsRealtime()) holder.OnOverheat(true);
}

void HeatManager::DissipateHeat(int stepIndex) {
    const float seconds = float(WorldClock::StepLength());
    std::erase_if(tracked, [&](const Ref<HeatHolder>& holder) {
        if (!holder) return true;
        if (holder->lastAppliedIndex == stepIndex) return false;
        // At 1000 degrees this takes 20 a second: 10 fixed and 1% of the temperature.
        if (holder->temperature >= 0) holder->temperature -= seconds * 10 + seconds * 0.01f * holder->temperature;
        if (holder->temperature > 0) return false;
        holder->temperature = HeatHolder::cold;
        return true;
    });
}
