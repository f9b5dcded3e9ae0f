// Copies of the branch in hand: made when it is taken, shown where they would go, placed with it.
#include "game/screens/build/BuildManager.h"
#include "game/screens/build/PartBuilder.h"
#include "game/screens/build/symmetry/BuildSymmetry.h"
#include "game/screens/build/symmetry/SymmetryPlacement.h"
#include "game/ships/blueprint/PartSave.h"
#include "game/ships/parts/Part.h"

std::unique_ptr<BuildNode> BuildSymmetry::Clone(const BuildNode& source) const {
    // The new part is built from the saved state of the source, and the children follow by
    // recursion in the same order. CopyGroups pairs source and copy by that order.
    Part& part = PartSave(*source.part).CreatePart();
    part.SetCollidersEnabled(false);
    auto copy = std::make_unique<BuildNode>(part);
    for (const auto& child : source.children) {
        auto below = Clone(*child);
        below->parent = copy.get();
        // A magnet pointer belongs to one part, so both ends are translated: the reference is
        // asked of the source's part and looked up on the copy's.
        below->parentMagnet = part.GetMagnetByRef(source.part->GetMagnetRef(child->parentMagnet));
        below->myMagnet = below->part->GetMagnetByRef(child->part->GetMagnetRef(child->myMagnet));
        copy->children.push_back(std::move(below));
        // Called only when the parent and both magnets are set. `below` is empty after the move,
        // hence the way through back().
        PartBuilder::OnAttach(*copy->children.back());
    }
    return copy;
}

void BuildSymmetry::CreateAndCacheDuplicates(const BuildNode& branch, std::optional<int> count) {
    DestroyDuplicates();
    // The count is that of the copies, without the branch itself: a choice of 4 makes three, and a
    // choice of 1 makes none.
    for (int i = 0; i < count.value_or(SymmetryCount() - 1); ++i) {
        CachedDuplicate duplicate{object().AddChild("Duplicate"), Clone(branch)};
        const Transform& root = duplicate.rootNode->part->transform();
        // The holder takes the pose of the root part before the parts go under it. From then on,
        // DisplayCachedDuplicates places the whole branch through its holder.
        duplicate.holder->transform.SetPose(root.position(), root.rotation());
        for (Part* part : duplicate.rootNode->GetAllParts()) part->object().SetParent(duplicate.holder.get());
        duplicate.holder->SetActive(false);
        cachedDuplicates.push_back(std::move(duplicate));
    }
}

std::vector<std::pair<Part*, Magnet*>> BuildSymmetry::DisplayCachedDuplicates(const MagnetConnection& connection) {
    HideCachedDuplicates();
    auto placements = SymmetryPlacements::Find(*this, connection);
    // Following a group can change mode and count, which makes the first result outdated, so the
    // places are looked up again.
    if (FollowGroup(placements ? placements->followed : nullptr))
        placements = SymmetryPlacements::Find(*this, connection);
    if (!placements) return {};
    // The cache may have been made for another count. With none cached and three places found,
    // three are made now; afterwards both lists have the same length, which the indexing below
    // needs.
    if (placements->copies.size() != cachedDuplicates.size())
        CreateAndCacheDuplicates(*connection.child, int(placements->copies.size()));
    const std::string myMagnet = connection.child->part->GetMagnetRef(connection.childMagnet);
    std::vector<std::pair<Part*, Magnet*>> used;
    for (std::size_t i = 0; i < cachedDuplicates.size(); ++i) {
        const SymmetryPlacement& place = placements->copies[i];
        SceneObject& holder = *cachedDuplicates[i].holder;
        holder.transform.SetPose(place.position, place.rotation);
        // A mirror image can't be reached by turning, so the holder is flipped along its own z
        // axis. The scale is set each time, because the same copy may be shown unmirrored next.
        holder.transform.SetLocalScale({1, 1, place.mirrored ? -1.0 : 1.0});
        holder.SetActive(true);
        Part& part = *cachedDuplicates[i].rootNode->part;
        // Each copy reports its own point, found by the reference of the one in use on the branch.
        // Where the place has a parent magnet, that is reported as well, so a copy adds one entry
        // or two.
        used.emplace_back(&part, part.GetMagnetByRef(myMagnet));
        if (place.parentMagnet) used.emplace_back(place.parent->part, place.parentMagnet);
    }
    return used;
}

// On a part that has copies, their symmetry counts. Only passing over it doesn't change what the player has chosen.
bool BuildSymmetry::FollowGroup(const SymmetryOrigin* group) {
    // Has to read chosenBeforeFollowing before it is reset below. With 2x chosen, passing onto a
    // group of four stores 2x and sets 4x; leaving it sets 2x again.
    const Choice before = choice, wanted = group ? ChoiceOf(*group) : chosenBeforeFollowing.value_or(choice);
    // Stored only on entering the first group. Going straight from one group to another keeps the
    // player's own choice instead of replacing it with that of the first group.
    if (group && !chosenBeforeFollowing) chosenBeforeFollowing = choice;
    if (!group) chosenBeforeFollowing.reset();
    // The result tells whether the choice has changed, and with it whether places found earlier
    // still hold.
    if (wanted == before) return false;
    SetConfiguration(wanted.mode, wanted.count, true);
    return true;
}

void BuildSymmetry::HideCachedDuplicates() {
    // The copies stay in the cache and are shown again with the next place, without being built
    // anew.
    for (const CachedDuplicate& duplicate : cachedDuplicates) duplicate.holder->SetActive(false);
}

void BuildSymmetry::DestroyDuplicates() {
    for (const CachedDuplicate& duplicate : cachedDuplicates)
        if (duplicate.holder) duplicate.holder->DestroyNow();
    cachedDuplicates.clear();
}

std::vector<Part*> BuildSymmetry::GetCachedDuplicateParts_Roots() const {
    std::vector<Part*> parts;
    for (const CachedDuplicate& duplicate : cachedDuplicates)
        if (duplicate.holder->activeSelf()) parts.push_back(duplicate.rootNode->part);
    return parts;
}

std::vector<Part*> BuildSymmetry::GetCachedDuplicateParts_All() const {
    std::vector<Part*> parts;
    for (const CachedDuplicate& duplicate : cachedDuplicates)
        for (Part* part : duplicate.rootNode->GetAllParts()) parts.push_back(part);
    return parts;
}

std::vector<BuildSymmetry::PlacedCopy> BuildSymmetry::ProcessPlacement(const MagnetConnection& connection) {
    // This also settles which group is followed and brings the number of copies in line, so the
    // places found next match the cache one to one.
    DisplayCachedDuplicates(connection);  // the place may have changed since the last movement
    const auto placements = SymmetryPlacements::Find(*this, connection);
    std::vector<PlacedCopy> placed;
    if (placements) {
        const std::string myMagnet = connection.child->part->GetMagnetRef(connection.childMagnet);
        SceneObject& bay = *BuildManager::main->builder->build_Holder.holder;
        for (std::size_t i = 0; i < cachedDuplicates.size(); ++i) {
            const SymmetryPlacement& place = placements->copies[i];
            std::unique_ptr<BuildNode> copy = std::move(cachedDuplicates[i].rootNode);
            // The parts leave their holder for the bay here, before DestroyDuplicates destroys the
            // holders at the end.
            PartBuilder::SetBranchParent(*copy, bay, true);
            placed.push_back({{place.parent, copy.get(), place.parentMagnet, copy->part->GetMagnetByRef(myMagnet),
                               connection.attachMode},
                              nullptr});
            // The connection already points at the node. Handing over ownership doesn't move the
            // node itself, so that pointer stays good as long as the branch lives.
            placed.back().branch = std::move(copy);
        }
    }
    // Runs without a place, too: the result is then empty and the cached copies are gone all the
    // same.
    DestroyDuplicates();
    return placed;
}

void BuildSymmetry::JoinCopies(BuildNode& branch, const std::vector<BuildNode*>& copies) {
    // Dropped without being restored: once the branch is placed on a group, the choice taken from
    // that group remains as the player's.
    chosenBeforeFollowing.reset();
    for (BuildNode* copy : copies) CopyGroups(branch, *copy);
    // Below a member of a group no new one is needed, as GetCounterparts finds the copies by the
    // path from that member. Groups inside the branch have been copied by then in either case.
    if (copies.empty() || FindRegisteredAncestor(*branch.parent)) return;  // there, the copies follow their parents
    auto origin = std::make_unique<SymmetryOrigin>();
    origin->mode = mode();
    origin->members = {&branch};
    // The branch comes first and the copies keep the order in which they were placed, since
    // ProcessModification takes their angles from it.
    origin->members.insert(origin->members.end(), copies.begin(), copies.end());
    origin->clusterMagnet = FindClusterMagnet(*branch.parent, origin->members);
    AddOrigin(std::move(origin));
}

// Groups that lie wholly inside the branch exist in each copy, too.
void BuildSymmetry::CopyGroups(BuildNode& source, BuildNode& copy) {
    std::unordered_map<const BuildNode*, BuildNode*> twins;
    const auto nodes = source.GetAllNodes(), copied = copy.GetAllNodes();
    // Pairs the nodes by their place in the two lists, which holds only while both branches have
    // the same shape. Nothing may be added to either before this.
    for (std::size_t i = 0; i < nodes.size(); ++i) twins[nodes[i]] = copied[i];

    // AddOrigin appends to this list during the loop, so the count is taken beforehand and only
    // groups that existed before are visited. `origin` refers to the group itself, so it stays
    // valid when the list grows.
    const std::size_t count = symmetryOrigins.size();
    for (std::size_t i = 0; i < count; ++i) {
        const SymmetryOrigin& origin = *symmetryOrigins[i];
        // A group that starts with the source itself hangs on a parent outside the branch, so it
        // isn't one of the inner groups. Only the first member is tested; the others are taken to
        // be in the branch with it.
        if (origin.members.front() == &source || !twins.contains(origin.members.front())) continue;
        auto made = std::make_unique<SymmetryOrigin>();
        made->mode = origin.mode;
        for (const BuildNode* member : origin.members) made->members.push_back(twins[member]);
        if (origin.clusterMagnet) {
            made->clusterMagnet = std::make_unique<ClusterMagnet>(*origin.clusterMagnet);
            const Part& from = *origin.GetParentNode()->part;
            // The copied cluster point still forwards to a magnet on the source's part and has to
            // be led to the same one on the twin. The members are filled in before this, as the
            // parent node is asked for here.
            made->clusterMagnet->forwarded =
                made->GetParentNode()->part->GetMagnetByRef(from.GetMagnetRef(origin.clusterMagnet->forwarded));
        }
        // Clone looks for magnets on the part, but a cluster point belongs to the group. Nodes
        // that hang on one therefore get their link to the new point here.
        for (const BuildNode* node : nodes)
            if (origin.clusterMagnet && node->parentMagnet == origin.clusterMagnet.get())
                twins[node]->parentMagnet = made->clusterMagnet.get();
        AddOrigin(std::move(made));
    }
}
