// A part that lies in the building bay, and by which points it hangs on its parent.
// Trees own their nodes; a branch that was taken out belongs to whoever holds it.
#pragma once

#include <functional>
#include <memory>
#include <vector>

#include "engine/math/Double3.h"
#include "engine/scene/Ref.h"
#include "game/ships/parts/Magnet.h"

class ClusterMagnet;
class Part;

class BuildNode final : public Object {
public:
    explicit BuildNode(Part& part) : part(&part) {}

    Part* part;  // a rebuilt part takes the place of the old one
    BuildNode* parent = nullptr;
    Magnet* parentMagnet = nullptr;          // on the parent; none: its surface
    Magnet* myMagnet = nullptr;              // on this part
    ClusterMagnet* clusterMagnet = nullptr;  // the common point of the engines that it was placed with
    std::vector<std::unique_ptr<BuildNode>> children;

    // Engines and ports that stood on a surface find back there: the point where they met it, in the frame of that part
    struct FormerPlace {
        Ref<BuildNode> parent;
        Magnet point;
    } formerPlace;

    // Looking around. Walks go depth first, this node before its children.
    BuildNode& GetRoot();
    std::vector<Part*> GetAllParts() const;
    std::vector<BuildNode*> GetAllNodes();
    void ForEach(const std::function<void(BuildNode&)>& visit);
    BuildNode* TryGetChildOnMagnet(const Magnet& magnet) const;
    int ChildIndex() const;  // among those of its parent; -1 for a root

    // With everything that hangs on it. Not silent: it can be undone.
    void MoveBy(const Double3& offset, bool silent);
    void RotateBy(const Double3& pivot, const Double3& axis, double degrees, bool silent);
    // Interstages reach round the part on top of them, up to what carries it. Whenever a joint came, went or moved,
    // they measure anew: this part, if it is one, and those near it.
    void AdaptInterstages();

private:
    void AdaptInterstage();
    struct Joined {
        BuildNode* node = nullptr;
        const Magnet* magnet = nullptr;  // on that part; none: its surface
    };
    Joined OnTop() const;  // its parent or a child
};
