/*
 * Shares the fuel in the tanks among engines, jets and thrusters in each physics step. Throttles
 * become wanted rates, an ordered transfer moves its fuel, then each group adds up its demand and
 * supplies what it can. Consumers get the result in hasResource and flowPercentage, which scale or
 * stop their thrust afterwards. The groups take the fuel from their tanks last.
 */
#include "game/ships/parts/fuel/FlowModel.h"

#include <algorithm>

#include "game/ships/parts/engines/EngineModule.h"
#include "game/ships/parts/engines/JetEngineModule.h"
#include "game/ships/parts/engines/RcsModule.h"
#include "game/space/time/WorldClock.h"
#include "game/tools/settings/CheatsState.h"

COMPONENT(FlowModule)

namespace {
// An empty group wants its share all the same: who draws on two and finds one empty runs at half strength.
double ShareOf(const FlowSources& source, double seconds) {
    // A rate of 0.4 over 0.02 seconds from two groups asks 0.004 tonnes of each.
    return source.consumer->consumptionRate * seconds / double(source.groups.size());
}
}

void FlowModel::Refresh() {
    for (ResourceGroup& group : all) group.Refresh();
}

void FlowModel::RunFlow(const std::vector<EngineModule*>& engines, const std::vector<JetEngineModule*>& jetEngines,
                        const std::vector<RcsModule*>& thrusters) {
    const auto want = [](const Ref<FlowModule>& consumer, float throttle) {
        if (consumer) consumer->consumptionRate = double(consumer->maxConsumptionRate) * throttle;
    };
    for (const EngineModule* engine : engines) want(engine->consumer, engine->CurrentThrottle());
    for (const JetEngineModule* jet : jetEngines) want(jet->consumer, jet->engineOn ? jet->currentThrottle : 0);
    for (const RcsModule* block : thrusters) want(block->consumer, block->TotalThrottle());

    // Clears the last step's demand, which RunConsumption only adds to, and reads the tanks
    // afresh.
    Refresh();
    RunTransfer(WorldClock::StepLength());
    RunConsumption(Clock::stepLength, CheatsState::current.infiniteFuel);
}

void FlowModel::RunConsumption(double seconds, bool infiniteFuel) {
    if (infiniteFuel) {
        for (const FlowSources& source : sources)
            source.consumer->hasResource = true, source.consumer->flowPercentage = 1;
        return;
    }
    for (const FlowSources& source : sources)
        for (ResourceGroup* group : source.groups) group->demand += ShareOf(source, seconds);
    // All demand is summed before anything is given, so the order of the consumers doesn't matter.
    // Wants of 0.3 and 0.1 tonnes from a group with 0.2 left are both met by half.
    for (ResourceGroup& group : all) group.supply = std::min(group.demand, group.amount);

    for (const FlowSources& source : sources) {
        FlowModule& consumer = *source.consumer;
        consumer.hasResource = false;
        consumer.flowPercentage = 0;
        for (const ResourceGroup* group : source.groups) {
            consumer.hasResource |= group->amount > 0;
            if (group->demand > 0)
                consumer.flowPercentage += group->supply / group->demand / double(source.groups.size());
        }
        // Others on the same group may have been served, which would leave an idle consumer with a
        // share above 0.
        if (consumer.consumptionRate == 0) consumer.flowPercentage = 0;
    }
    // Taken only now, as hasResource must see the amount from before the burn: the step that uses
    // up the last fuel still counts as having some.
    for (ResourceGroup& group : all) group.TakeResource(group.supply);
}

std::vector<float> FlowModel::GetResourcePercentages(const std::vector<FlowModule*>& consumers) const {
    std::vector<const ResourceGroup*> shown;
    bool anyGlobal = false;
    for (const FlowSources& source : sources) {
        if (std::ranges::find(consumers, source.consumer) == consumers.end()) continue;
        if (source.consumer->consumptionType == ConsumptionType::Global) anyGlobal = true;
        else
            for (const ResourceGroup* group : source.groups)
                if (std::ranges::find(shown, group) == shown.end()) shown.push_back(group);
    }
    std::vector<float> percentages;
    const auto add = [&](double amount, double capacity) {
        percentages.push_back(capacity > 0 ? float(amount / capacity) : 0);
    };
    for (const ResourceGroup* group : shown) add(group->amount, group->capacity);
    if (anyGlobal) {
        double amount = 0, capacity = 0;
        // Summed over the groups of every fuel: 1 of 2 tonnes and 1 of 8 give 0.2, not the mean of
        // the two fills.
        for (const ResourceGroup& group : all) amount += group.amount, capacity += group.capacity;
        add(amount, capacity);
    }
    return percentages;
}
