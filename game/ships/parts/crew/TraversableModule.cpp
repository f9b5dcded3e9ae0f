/*
 * Finds the parts people can walk to, breadth first over the part connections. A connection is
 * open if either side always allows traversal, or if both sides allow the attachment point on
 * their own end.
 */
#include "game/ships/parts/crew/TraversableModule.h"

#include <algorithm>
#include <deque>
#include <unordered_set>

#include "game/ships/parts/Part.h"
#include "game/ships/parts/PartConnections.h"

COMPONENT(TraversableModule)

bool TraversableModule::Allows(const std::string& magnet) const {
    if (MagnetRefUtility::IsNone(magnet)) return allowTraversalToSurfaceAttachedParts;
    const std::optional<int> index = MagnetRefUtility::TryParseIndex(magnet);
    // A magnet name that gives no index is no passage.
    return index && std::ranges::find(traversableMagnetIndexes, *index) != traversableMagnetIndexes.end();
}

std::vector<TraversableModule*> TraversableModule::GetInteriorallyConnectedModulesInNetwork() {
    std::vector<TraversableModule*> network;
    std::unordered_set<const Part*> visited;
    for (std::deque<Part*> queue{part}; !queue.empty(); queue.pop_front()) {
        // With loops a part can be queued more than once; its first turn is the shortest way, and
        // without this check the walk would not end.
        if (!visited.insert(queue.front()).second) continue;
        // Only parts with this module are queued, so the pointer is there.
        TraversableModule& own = *queue.front()->GetModule<TraversableModule>();
        network.push_back(&own);
        for (const ConnectedPartData& connection : PartConnections::GetConnections(*queue.front())) {
            TraversableModule* other = connection.connectedPart->GetModule<TraversableModule>();
            if (other && (own.alwaysAllowTraversal || other->alwaysAllowTraversal ||
                          (own.Allows(connection.ownMagnet) && other->Allows(connection.connectedMagnet))))
                queue.push_back(connection.connectedPart);
        }
    }
    return network;
}
