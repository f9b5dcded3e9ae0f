/*
 * Turns the links between parts into comma-separated text and back, compares two builds as
 * rockets, and checks a build's indices. The comparison strips both builds down to parts, nodes
 * and stages and then compares their serialized text. The check goes in steps, the later ones
 * relying on what the earlier ones have ruled out.
 */
#include "game/ships/blueprint/BuildSave.h"

#include <algorithm>
#include <stdexcept>

#include "game/tools/core/files/JsonWrapper.h"

std::string TextForm<BuildNodeSave>::Write(const BuildNodeSave& node) {
    return WithCommas({std::to_string(node.parentIndex), node.parentMagnet, node.myMagnet});
}

BuildNodeSave TextForm<BuildNodeSave>::Read(std::string_view text) {
    CommaTexts texts(text);
    // Braces evaluate from left to right, so the three calls take the texts in the order in which
    // Write put them.
    return {texts.Next<int>(), texts.Next<std::string>(), texts.Next<std::string>()};
}

namespace {
bool IsOfCrew(const std::string& key) { return key.starts_with("seat"); }
bool IsOfDoor(const std::string& key) { return key == "time" || key == "targetTime"; }
bool ListsSeats(const PartSave& part) {
    return part.d && std::ranges::any_of(*part.d, [](const auto& value) { return IsOfCrew(value.first); });
}
}

bool BuildSave::IsSameRocket(const BuildSave& other) const {
    if (parts.size() != other.parts.size()) return false;
    const auto rocketOf = [&](const BuildSave& save) {
        BuildSave rocket{.parts = save.parts, .nodes = save.nodes, .stages = save.stages};
        for (std::size_t i = 0; i < parts.size(); ++i) {
            if (!rocket.parts[i].d) continue;
            // Seats in either build make the part a cabin in both, so door times are dropped from
            // both sides or from neither.
            const bool isCabin = ListsSeats(parts[i]) || ListsSeats(other.parts[i]);  // open while its crew is chosen
            std::erase_if(*rocket.parts[i].d, [&](const auto& value) {
                const auto& [key, text] = value;
                return IsOfCrew(key) || (isCabin && IsOfDoor(key)) || text.empty();  // older records lack what is empty
            });
        }
        return JsonWrapper::Serialize(rocket, false);
    };
    return rocketOf(*this) == rocketOf(other);
}

void BuildSave::Check() const {
    const int count = int(parts.size());
    const auto check = [&](int index, const std::string& whose) {
        if (index < 0 || index >= count)
            throw std::runtime_error(whose + " names part " + std::to_string(index) + " of " + std::to_string(count));
    };
    PartSave::CheckPlaces(parts);
    // Has to come before the loops below, which look up nodes by part number.
    if (int(nodes.size()) != count)
        throw std::runtime_error(std::to_string(nodes.size()) + " links for " + std::to_string(count) + " parts");
    for (int i = 0; i < count; ++i)
        if (nodes[i]) check(nodes[i]->parentIndex, "link " + std::to_string(i));
    for (const auto& origin : symmetryOrigins)
        for (const int index : origin.partIndices) check(index, "a symmetry group");
    for (const int index : inactiveNodeTrees) check(index, "the list of waiting parts");

    // Upwards from any part there is a root after fewer steps than there are parts.
    for (int i = 0; i < count; ++i) {
        // With 3 parts, the chain 2, 1, 0 ends after two steps, while a circle reaches a fourth
        // and throws. The walk can follow parentIndex blindly because the links were checked
        // above.
        int steps = 0;
        for (int at = i; nodes[at]; at = nodes[at]->parentIndex)
            if (++steps > count) throw std::runtime_error("part " + std::to_string(i) + " hangs on itself");
    }
}
