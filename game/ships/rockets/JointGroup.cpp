/*
 * Keeps the graph of a rocket's parts and joints and cuts it into pieces. BreakJoint and
 * DestroyPart take a joint or a part out of a copy of the rocket's group and hand that copy to
 * SplitRocket, which leaves the first connected group to the old rocket and makes new rockets of
 * the others. The constructor, AddJoint and RemoveJoint keep the magnets' occupied marks in step
 * with the joints. Those marks live on the parts, which all copies share, so a change to a copy
 * shows on the real parts at once.
 */
#include "game/ships/rockets/JointGroup.h"

#include <algorithm>
#include <functional>
#include <ranges>
#include <unordered_map>
#include <unordered_set>

#include "game/ships/parts/gear/DockingPort.h"
#include "game/ships/parts/menu/PartSelection.h"
#include "game/ships/players/DestroyReason.h"
#include "game/ships/rockets/BestPiece.h"
#include "game/ships/rockets/Rocket.h"
#include "game/ships/rockets/RocketAssembly.h"

namespace {
// A side that joins by its surface has no magnet to mark and is passed over.
void SetMagnetsOccupied(const Joint& joint, bool occupied) {
    if (Magnet* magnet = joint.a->GetMagnetByRef(joint.magnetA)) magnet->SetOccupied(occupied);
    if (Magnet* magnet = joint.b->GetMagnetByRef(joint.magnetB)) magnet->SetOccupied(occupied);
}

void TellAttachmentsChanged(const Joint& joint) {
    joint.a->InvokeAttachedPartsChangedCallbacks();
    joint.b->InvokeAttachedPartsChangedCallbacks();
}

// Compares the attachment point too: a port that is bolted on by its other end isn't docked there.
bool IsPort(const Part& part, const std::string& magnet) {
    return std::ranges::any_of(part.GetModules<DockingPort>(),
                               [&](const DockingPort* port) { return port->magnetRef == magnet; });
}
}

JointGroup::JointGroup(std::vector<Joint> joints, std::vector<Part*> parts)
    : parts(std::move(parts)), joints(std::move(joints)) {
    // The member, not the parameter of the same name: that one has been moved from and has nothing
    // left to walk.
    for (const Joint& joint : this->joints) SetMagnetsOccupied(joint, true);
}

void JointGroup::AddJoint(const Joint& joint) {
    joints.push_back(joint);
    SetMagnetsOccupied(joint, true);
}

void JointGroup::RemoveJoint(Joint joint) {
    // Equality takes all four fields in order, so the same joint with its sides swapped isn't
    // found.
    const auto place = std::find(joints.begin(), joints.end(), joint);
    // Without a match the magnets stay as they are; otherwise a second removal could free a point
    // that another joint has taken since.
    if (place == joints.end()) return;
    joints.erase(place);
    SetMagnetsOccupied(joint, false);
}

// The joints go one by one through RemoveJoint, so that the neighbours' magnets become free as
// well. The part must still exist, as its own magnets are marked too.
void JointGroup::RemovePart(Part& part) {
    for (const Joint& joint : GetJoints(part)) RemoveJoint(joint);
    std::erase(parts, &part);
}

std::vector<Joint> JointGroup::GetJoints(const Part& part) const {
    std::vector<Joint> found;
    for (const Joint& joint : joints)
        if (joint.a == &part || joint.b == &part) found.push_back(joint);
    return found;
}

// A depth-first walk from each part not yet seen. With parts A, B, C, D and joints A-C and B-D it
// gives {A, C} and {B, D}. A group starts with its earliest part, so the old anchor stays the
// anchor of the first group; the parts behind it follow the walk, not the old order.
std::vector<JointGroup> JointGroup::GetConnectedGroups() const {
    std::unordered_map<const Part*, std::vector<int>> jointsOf;
    for (int i = 0; i < int(joints.size()); ++i) {
        jointsOf[joints[i].a].push_back(i);
        jointsOf[joints[i].b].push_back(i);
    }
    std::vector<JointGroup> groups;
    std::unordered_set<const Part*> visited;
    // Each joint is met from both its ends; this enters it in the group once.
    std::vector<bool> taken(joints.size());
    for (Part* first : parts) {
        if (!visited.insert(first).second) continue;
        JointGroup group;
        for (std::vector<Part*> stack{first}; !stack.empty();) {
            Part* part = stack.back();
            stack.pop_back();
            group.parts.push_back(part);
            for (const int i : jointsOf[part]) {
                if (!taken[i]) group.joints.push_back(joints[i]);
                taken[i] = true;
                Part& other = joints[i].GetOtherPart(*part);
                // Marked when pushed, not when popped, so that a part in a ring of joints can't be
                // stacked twice.
                if (visited.insert(&other).second) stack.push_back(&other);
            }
        }
        groups.push_back(std::move(group));
    }
    return groups;
}

// Leaves out a joint only if both its ends are ports. The copy is filled field by field, because
// the constructor that takes joints would mark magnets, and this is only a question.
std::vector<JointGroup> JointGroup::GetDockedShips() const {
    JointGroup apart;
    apart.parts = parts;
    std::ranges::copy_if(joints, std::back_inserter(apart.joints), [](const Joint& joint) {
        return !IsPort(*joint.a, joint.magnetA) || !IsPort(*joint.b, joint.magnetB);
    });
    return apart.GetConnectedGroups();
}

namespace {
// The name stays with who is worth most.
void NameOthers(Rocket& old, std::vector<Rocket*> pieces) {
    pieces.insert(pieces.begin(), &old);
    // Stable, with the old rocket in front, so it keeps the name on a tie. If it is Scrap and a
    // piece is Crewed, the piece comes first and the old rocket has to claim a name like the rest.
    std::ranges::stable_sort(pieces, std::greater(), &Rocket::worth);
    for (Rocket* piece : pieces | std::views::drop(1)) piece->ClaimName(piece->CustomName());
}
}

std::vector<Rocket*> JointGroup::SplitRocket(Rocket& rocket, const JointGroup& left) {
    auto groups = left.GetConnectedGroups();
    std::vector<Rocket*> newRockets;
    // Nothing is left to fly, and the rocket stays untouched; DestroyPart deals with that case
    // before it calls.
    if (groups.empty()) return newRockets;
    // Out of the old rocket first: it must weigh and steer only what it keeps.
    std::vector<JointGroup> cutOff(std::make_move_iterator(groups.begin() + 1), std::make_move_iterator(groups.end()));
    rocket.SetJointGroup(std::move(groups.front()));
    for (JointGroup& group : cutOff) newRockets.push_back(&RocketAssembly::CreateSplitRocket(std::move(group), rocket));
    // Names come after the new structure, since worth() reads the crew and the control of the
    // parts that the rocket has now.
    rocket.TakeOwnName();
    NameOthers(rocket, newRockets);
    PartSelection::UpdateOwnership();
    return newRockets;
}

Rocket* JointGroup::BreakJoint(Joint joint, Rocket& rocket) {
    JointGroup left = rocket.jointGroup;
    left.RemoveJoint(joint);
    const auto newRockets = SplitRocket(rocket, left);
    // Only after the split, so that the callbacks find both parts in the rockets they ended up in.
    TellAttachmentsChanged(joint);
    // Cutting one joint parts a connected group in two at most. In a ring of three parts
    // everything still holds, and the result is null.
    return newRockets.empty() ? nullptr : newRockets.front();
}

void JointGroup::DestroyPart(Part& part, Rocket& rocket, DestroyReason reason) {
    // Fetched before the part goes: afterwards nothing tells who its neighbours were.
    const std::vector<Joint> joints = rocket.jointGroup.GetJoints(part);
    JointGroup left = rocket.jointGroup;
    left.RemovePart(part);
    if (left.parts.empty()) {
        // Emptied first, so that the rocket no longer lists the destroyed part when it ends.
        rocket.SetJointGroup({});
        return RocketAssembly::DestroyRocket(rocket, reason, Crew::Dies);
    }
    auto pieces = SplitRocket(rocket, left);
    for (const Joint& joint : joints) joint.GetOtherPart(part).InvokeAttachedPartsChangedCallbacks();
    // The old rocket stands for choice too, as what the player flew may have kept the lesser
    // piece.
    pieces.insert(pieces.begin(), &rocket);
    if (rocket.IsPlayer()) BestPiece::MakePlayer(pieces);
}
