/*
 * Finds a part's joints by comparing addresses on both sides of each joint, so the cost grows with
 * the whole rocket.
 */
#include "game/world/JointGroup.h"

std::vector<Joint> JointGroup::GetJoints(const Part& part) const {
    std::vector<Joint> found;
    for (const Joint& joint : joints)
        if (joint.a == &part || joint.b == &part) found.push_back(joint);
    return found;
}

Rocket* JointGroup::BreakJoint(const Joint&, Rocket&) { return nullptr; }
void JointGroup::DestroyPart(Part&, Rocket&, DestroyReason) {}
