/*
 * Answers which parts hang together, from the rocket's joints in a world scene and from the
 * building bay's tree elsewhere. GetConnections is the base: the list of neighbours, the search by
 * attachment point and the distance all build on it, so they work alike in both places. Asking for
 * a part without a rocket in flight, or without an open bay elsewhere, throws.
 */
#include "game/ships/parts/PartConnections.h"

#include <algorithm>
#include <stdexcept>
#include <unordered_map>

#include "engine/math/NumberText.h"
#include "game/ships/parts/Part.h"
#include "game/ships/rockets/Rocket.h"
#include "game/tools/core/scene/SceneState.h"

namespace {
const Rocket& RocketOf(const Part& part) {
    if (const Rocket* rocket = part.object().GetAbove<Rocket>(true)) return *rocket;
    throw std::logic_error(part.object().name + " belongs to no rocket");
}

const PartConnections::BuildTree& TreeOfBay() {
    if (PartConnections::buildTree) return *PartConnections::buildTree;
    throw std::logic_error("parts hang together only in flight and in the building bay");
}
}

std::vector<ConnectedPartData> PartConnections::GetConnections(Part& part) {
    if (!SceneState::IsWorldScene()) return TreeOfBay().GetConnections(part);
    std::vector<ConnectedPartData> connections;
    // Each joint is turned round to be seen from this part: the other side's point first, then its
    // own.
    for (const Joint& joint : RocketOf(part).jointGroup.GetJoints(part))
        connections.push_back({&joint.GetOtherPart(part), joint.GetOtherMagnet(part), joint.GetMagnet(part)});
    return connections;
}

std::vector<Part*> PartConnections::GetConnectedParts(Part& part) {
    std::vector<Part*> parts;
    for (const ConnectedPartData& connection : GetConnections(part)) parts.push_back(connection.connectedPart);
    return parts;
}

std::vector<Part*> PartConnections::GetSymmetricalParts(Part& part) {
    return SceneState::IsWorldScene() ? RocketOf(part).GetSymmetryGroup(part) : TreeOfBay().GetSymmetricalParts(part);
}

PartConnections::AtMagnet PartConnections::GetPartAtMagnet(Part& part, int magnetIndex) {
    const auto connections = GetConnections(part);
    const auto found = std::ranges::find_if(connections, [&](const ConnectedPartData& connection) {
        // A side that joins by its surface has no index, and an empty optional equals no number,
        // so it is never found here.
        return MagnetRefUtility::TryParseIndex(connection.ownMagnet) == magnetIndex;
    });
    if (found == connections.end()) return {};
    const std::string& other = found->connectedMagnet;
    // Must be asked before parsing, or a surface would come out as unreadable.
    if (MagnetRefUtility::IsNone(other)) return {found->connectedPart, true, AtMagnet::surface};
    return {found->connectedPart, false, MagnetRefUtility::TryParseIndex(other).value_or(AtMagnet::unreadable)};
}

// Searches outwards in rings, so the first distance noted for a part is its shortest. In a chain
// of three parts the ends are 2 apart, and a part is 0 from itself.
int PartConnections::GetConnectionDistance(Part& from, Part& to) {
    std::unordered_map<Part*, int> distances = {{&from, 0}};
    std::vector<Part*> reached = {&from};
    for (std::size_t next = 0; next < reached.size(); ++next) {
        Part* part = reached[next];
        if (part == &to) return distances[part];
        // Only parts met for the first time join the queue, which keeps loops of joints from
        // running for ever.
        for (Part* other : GetConnectedParts(*part))
            if (distances.try_emplace(other, distances[part] + 1).second) reached.push_back(other);
    }
    return -1;
}

std::optional<int> MagnetRefUtility::TryParseIndex(const std::string& reference) {
    int index;
    // Skips the two characters of the prefix, so "N:12" gives 12. An empty reference or a bare
    // "N:" is too short and gives nothing.
    if (reference.size() < 3 || !ReadNumberText(std::string_view(reference).substr(2), index)) return {};
    return index;
}
