// Who burns from which tanks. Built anew whenever the rocket's structure changes; run once in a physics step,
// before any engine pushes. Tonnes and seconds.
#pragma once

#include <deque>
#include <unordered_map>

#include "game/ships/parts/fuel/FlowModule.h"
#include "game/ships/parts/fuel/ResourceGroup.h"

class EngineModule;
class JetEngineModule;
class JointGroup;
class RcsModule;

// One consumer and the groups it draws on, each listed once.
struct FlowSources {
    FlowModule* consumer;
    std::vector<ResourceGroup*> groups;
};

// One end of a transfer that the player ordered: the first is the source, the second the target.
struct FuelTransfer {
    Part* part;
    ResourceGroup* group;
};

class FlowModel {
public:
    static FlowModel Build(const JointGroup& jointGroup, const std::vector<FlowModule*>& consumers);

    void RunFlow(const std::vector<EngineModule*>& engines, const std::vector<JetEngineModule*>& jetEngines,
                 const std::vector<RcsModule*>& thrusters);

    // Transfers
    static bool CanTransfer(ResourceType type) { return type != ResourceType::Solid_Fuel; }
    void ToggleFuelTransfer(const ResourceModule& tank);  // choose an end, cancel or stop
    const std::vector<FuelTransfer>& fuelTransfers() const { return transfers; }
    void RunTransfer(double seconds);

    // Gives every consumer what its groups can spare; with infinite fuel all of it, for nothing.
    void RunConsumption(double seconds, bool infiniteFuel);

    // Fill of the groups that the given consumers draw on, then that of the whole rocket if one is Global. 0 to 1.
    std::vector<float> GetResourcePercentages(const std::vector<FlowModule*>& consumers) const;

    ResourceGroup* GroupOf(const ResourceModule& tank) const;
    const std::deque<ResourceGroup>& groups() const { return all; }

private:
    void AddGroup(Part& first, ResourceType fuel, const JointGroup& jointGroup);
    void Link(FlowModule& consumer, const JointGroup& jointGroup);
    void Refresh();

    std::deque<ResourceGroup> all;
    std::unordered_map<const ResourceModule*, ResourceGroup*> groupOfTank;
    std::vector<FlowSources> sources;
    std::vector<FuelTransfer> transfers;
};
