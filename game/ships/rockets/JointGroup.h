// The structure of one rocket: its parts, and the joints between their attachment points.
// What breaks here becomes rockets of its own.
#pragma once

#include <string>
#include <vector>

class Part;
class Rocket;
enum class DestroyReason : int;

// Never changes. A side that joins by its surface has an empty reference.
class Joint {
public:
    Part* a;
    Part* b;
    std::string magnetA, magnetB;

    Part& GetOtherPart(const Part& part) const { return &part == a ? *b : *a; }
    const std::string& GetMagnet(const Part& part) const { return &part == a ? magnetA : magnetB; }
    const std::string& GetOtherMagnet(const Part& part) const { return &part == a ? magnetB : magnetA; }
    bool operator==(const Joint&) const = default;
};

class JointGroup {
public:
    JointGroup() = default;
    JointGroup(std::vector<Joint> joints, std::vector<Part*> parts);  // the joints take their attachment points

    std::vector<Part*> parts;  // the first one is the anchor; files count in this order
    std::vector<Joint> joints;

    void AddJoint(const Joint& joint);
    void RemoveJoint(Joint joint);  // a copy: it may stand in the list
    void RemovePart(Part& part);
    std::vector<Joint> GetJoints(const Part& part) const;  // a copy: safe to walk while joints break

    // What still hangs together, in the order of each group's first part
    std::vector<JointGroup> GetConnectedGroups() const;
    std::vector<JointGroup> GetDockedShips() const;  // what it would be if all docked ports let go

    // The first rocket that came off, or none when everything still hangs together.
    static Rocket* BreakJoint(Joint joint, Rocket& rocket);
    static void DestroyPart(Part& part, Rocket& rocket, DestroyReason reason);
    // `left` is what the rocket's parts still are to each other: it keeps the first group, each other one flies on as a
    // rocket of its own.
    static std::vector<Rocket*> SplitRocket(Rocket& rocket, const JointGroup& left);
};
