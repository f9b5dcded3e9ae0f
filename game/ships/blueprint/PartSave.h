// One part in a file: which, where, and what its modules remember.
// The short names keep blueprints small; they never change.
#pragma once

#include "engine/fields/Fields.h"
#include "engine/fields/TextForms.h"

class Part;

struct PartSave {
    std::string n;                                        // name of its template
    Vector3 p{0}, r{0};                                   // place and degrees, against whatever holds it
    bool f = false;                                       // mirrored
    int si = -1;                                          // its symmetry group
    std::optional<std::map<std::string, std::string>> d;  // saved variables; none keeps the template's
    float t = 0;                                          // temperature

    PartSave() = default;
    explicit PartSave(const Part& part);
    // Stands where the record says, in the world: it has no parent yet.
    Part& CreatePart() const;

    bool Seats(const std::string& astronaut) const;

    // Throws when parts of one craft lie absurdly far apart, or again and again in one place.
    static void CheckPlaces(const std::vector<PartSave>& parts);

    // Two modules may save the same key: "state", then "state_2".
    static std::string NextDuplicateKey(const std::string& key);

    FIELDS(PartSave, n, p, r, f, si, d, t)

private:
    void ApplyVariables(Part& part, bool placeholder) const;
};
