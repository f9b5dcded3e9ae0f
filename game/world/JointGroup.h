// The structure of one rocket: its parts, and the joints between their attachment points.
// First form: what fuel, heat and separators ask of it. Breaking apart comes with the world simulation.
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
    std::vector<Part*> parts;
    std::vector<Joint> joints;

    std::vector<Joint> GetJoints(const Part& part) const;  // a copy: safe to walk while joints break

    // The first rocket that came off, or none when everything still hangs together.
    static Rocket* BreakJoint(const Joint& joint, Rocket& rocket);
    static void DestroyPart(Part& part, Rocket& rocket, DestroyReason reason);
};
