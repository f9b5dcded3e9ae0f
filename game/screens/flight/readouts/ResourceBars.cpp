/*
 * Draws fuel and heat bars for the player in flight, a rocket or an astronaut. Draw runs on a new
 * target and on each update, collects plain fractions from the ship and hands them to DrawBars and
 * DrawHeat. Those create rows when they run short and hide the ones left over, so rows are reused
 * and never removed. Panels and rows hide themselves when there is nothing to show.
 */
#include "game/screens/flight/readouts/ResourceBars.h"

#include <algorithm>
#include <cmath>

#include "game/screens/flight/HudPlaces.h"
#include "game/ships/astronauts/AstronautHeat.h"
#include "game/ships/astronauts/Astronaut_EVA.h"
#include "game/ships/astronauts/JetpackThrusters.h"
#include "game/ships/parts/engines/BoosterModule.h"
#include "game/ships/parts/engines/EngineModule.h"
#include "game/ships/parts/engines/JetEngineModule.h"
#include "game/ships/parts/fuel/ResourceManager.h"
#include "game/ships/rockets/Rocket.h"
#include "game/tools/core/Platform.h"
#include "game/tools/core/numbers/Units.h"

COMPONENT(ResourceBars)

namespace {
constexpr float barHeight = 46, iconRoom = 58, textRoom = 56, heatHeight = 52, padding = 8;
constexpr std::size_t mostHot = 5;
constexpr float warm = 0.1f;  // of what a part bears

RectTransform& AddPanel(RectTransform& area, const HudPlace& place) {
    RectTransform& panel = Make::Panel(area, place.landscape, place.portrait);
    Make::InColumn(panel, 0, padding);
    // Only the height follows the rows; the width stays as placed.
    panel.object().Add<FitToContent>().width = false;
    panel.object().SetActive(false);
    return panel;
}
}

ResourceBars& ResourceBars::AddTo(RectTransform& hud) {
    RectTransform& area = Make::Area(hud);
    area.object().name = "Resources";
    ResourceBars& bars = area.object().Add<ResourceBars>();
    bars.fuelPanel = AddPanel(area, Platform::IsPC() ? HudPlaces::fuelBarsAboveStages : HudPlaces::fuelBars);
    bars.heatPanel = AddPanel(area, Platform::IsPC() ? HudPlaces::heatBarsBesideSpeed : HudPlaces::heatBars);
    // The holders stack in this order and must exist before the first Draw, which switches them on
    // and off.
    for (FuelRow* row : {&bars.fuel, &bars.thrusters, &bars.boosters}) {
        row->holder = Make::Area(*bars.fuelPanel);
        Make::InColumn(*row->holder, 0);
        row->holder->object().SetActive(false);
    }
    return bars;
}

void ResourceBars::SetTarget(Player* next) {
    player = next;
    Draw();
}

// Without a player both casts fail, every list is empty and both panels hide. For an astronaut the
// jetpack takes the fuel row, and the other two are drawn empty so that nothing of an earlier
// rocket stays behind.
void ResourceBars::Draw() {
    if (const auto* rocket = dynamic_cast<const Rocket*>(player.get())) {
        DrawFuel(*rocket);
        DrawHeat(HottestParts(*rocket));
        return;
    }
    const auto* astronaut = dynamic_cast<const Astronaut_EVA*>(player.get());
    DrawBars(fuel, astronaut ? std::vector{float(astronaut->jetpack->fuelPercent)} : std::vector<float>());
    for (FuelRow* row : {&thrusters, &boosters}) DrawBars(*row, {});
    DrawHeat(astronaut ? HeatOf(*astronaut) : std::vector<Heat>());
}

// Fuel

void ResourceBars::DrawFuel(const Rocket& rocket) {
    const FlowModel& flow = *rocket.resourceManager->liquidFuelFlowModel;
    // Thruster fuel is summed over its groups into one bar: 30 of 100 and 50 of 100 give 0.4.
    // Without any capacity there is no bar, which also avoids dividing by zero.
    double left = 0, room = 0;
    for (const ResourceGroup& group : flow.groups())
        if (group.resourceType == ResourceType::RCS_Fuel) left += group.amount, room += group.capacity;

    std::vector<FlowModule*> burning;
    // Both kinds of engine have the same two members, so one generic lambda serves them. An engine
    // that is on but has no consumer is passed over.
    const auto addBurning = [&](const auto& engines) {
        for (const auto* engine : engines)
            if (engine->engineOn && engine->consumer) burning.push_back(engine->consumer.get());
    };
    addBurning(rocket.GetModules<EngineModule>());
    addBurning(rocket.GetModules<JetEngineModule>());

    std::vector<float> lit;
    for (const BoosterModule* booster : rocket.GetModules<BoosterModule>())
        if (booster->boosterOn) lit.push_back(float(booster->fuelPercent));

    DrawBars(fuel, flow.GetResourcePercentages(burning));
    DrawBars(thrusters, room > 0 ? std::vector{float(left / room)} : std::vector<float>());
    DrawBars(boosters, lit);
}

// Values closer than 0.00001 count as equal, measured against the first one of their group, so a
// group can't creep along a chain of near values. {0.5, 1, 0.5} becomes {1, one} and {0.5, two}.
std::vector<std::pair<float, int>> ResourceBars::GroupEqualValues(const std::vector<float>& values) {
    std::vector<std::pair<float, int>> groups;
    for (const float value : values) {
        const auto same =
            std::ranges::find_if(groups, [&](const auto& group) { return std::abs(group.first - value) < 1e-5f; });
        if (same == groups.end()) groups.emplace_back(value, 1);
        else ++same->second;
    }
    std::ranges::stable_sort(groups, std::greater(), [](const auto& group) { return group.first; });
    return groups;
}

void ResourceBars::DrawBars(FuelRow& row, const std::vector<float>& values) {
    const auto groups = GroupEqualValues(values);
    while (row.bars.size() < groups.size()) row.bars.push_back(AddFuelBar(row));
    // A bar belongs to a rank, not to a tank: bar i shows the i-th fullest group of this call.
    // Bars past the last group are hidden and skipped before groups is read at that index.
    for (std::size_t i = 0; i < row.bars.size(); ++i) {
        const FuelBar& bar = row.bars[i];
        bar.row->SetActive(i < groups.size());
        if (i >= groups.size()) continue;
        const auto& [value, count] = groups[i];
        bar.foregroundBar->fillAmount = value;
        bar.text->text = count > 1 ? std::to_string(count) + "x" : "";
        // With a count the track ends 68 from the right instead of 12, so the number has room.
        bar.track->Fill(iconRoom, 0, count > 1 ? textRoom + 12 : 12, 0);
    }
    row.holder->object().SetActive(!groups.empty());
    // Looks at the own flag of each holder, not at what is visible, since a holder inside a hidden
    // panel is never visible and the panel could then not come back. Each row's call repeats this,
    // so the last one leaves the right state.
    fuelPanel->object().SetActive(fuel.holder->object().activeSelf() || thrusters.holder->object().activeSelf() ||
                                  boosters.holder->object().activeSelf());
}

ResourceBars::FuelBar ResourceBars::AddFuelBar(const FuelRow& of) {
    RectTransform& row = Make::Area(*of.holder, {0, barHeight});
    Make::Icon(row, of.icon, 32).rect().Pin(Corner::left, {10, 0}, {32, 32});
    RectTransform& track = Make::Area(row);
    TextElement& count = Make::Figures(row, "", Look::small);
    count.rect().Pin(Corner::right, {12, 0}, {textRoom, barHeight});
    count.align = TextElement::Align::Right;
    count.colour = Look::mist;
    return {row.object(), Make::Bar(track), count, track};
}

// Heat

std::vector<ResourceBars::Heat> ResourceBars::HottestParts(const Rocket& rocket) {
    std::vector<Heat> hot;
    for (const Part* part : rocket.jointGroup.parts) {
        const float fraction = part->temperature / part->HeatTolerance();
        if (std::isfinite(part->temperature) && fraction > warm)
            hot.push_back({part->GetDisplayName(), part->temperature, fraction});
    }
    std::ranges::stable_sort(hot, std::greater(), &Heat::fraction);
    // Cut only after sorting, or the first five parts found would stay instead of the hottest.
    if (hot.size() > mostHot) hot.resize(mostHot);
    return hot;
}

std::vector<ResourceBars::Heat> ResourceBars::HeatOf(const Astronaut_EVA& astronaut) {
    const float temperature = astronaut.heat->temperature, fraction = temperature / astronaut.heat->HeatTolerance();
    // The same limits as for parts, turned round: exactly a tenth isn't shown.
    if (!std::isfinite(temperature) || fraction <= warm) return {};
    return {{astronaut.CustomName(), temperature, fraction}};
}

// Works like DrawBars: rows are added up to the longest list so far, then filled by rank or
// hidden.
void ResourceBars::DrawHeat(const std::vector<Heat>& hot) {
    while (temperatures.size() < hot.size()) temperatures.push_back(AddTemperatureBar());
    for (std::size_t i = 0; i < temperatures.size(); ++i) {
        const TemperatureBar& one = temperatures[i];
        one.row->SetActive(i < hot.size());
        if (i >= hot.size()) continue;
        one.partName->text = hot[i].name;
        one.degrees->text = Units::FormatNumber(hot[i].temperature, 0, false) + "°C";
        one.bar->fillAmount = hot[i].fraction;
    }
    heatPanel->object().SetActive(!hot.empty());
}

ResourceBars::TemperatureBar ResourceBars::AddTemperatureBar() {
    RectTransform& row = Make::Area(*heatPanel, {264, heatHeight});
    TextElement& name = Make::Text(row, "", Look::tiny);
    // The name stops 96 short of the right edge, where the degrees stand; a longer one stays on
    // its line and ends in dots.
    name.rect().Fill(10, 14, 96, 0);
    name.wrap = false;
    name.endInDots = true;
    TextElement& degrees = Make::Figures(row, "", Look::tiny);
    degrees.rect().Fill(10, 14, 10, 0);
    degrees.align = TextElement::Align::Right;
    degrees.colour = Look::coral;
    RectTransform& place = Make::Area(row);
    // Of the 52 units of height 4 and 40 are taken off, which leaves a bar 8 high.
    place.Fill(10, 4, 10, heatHeight - 12);
    return {row.object(), Make::Bar(place, Look::coral), name, degrees};
}
