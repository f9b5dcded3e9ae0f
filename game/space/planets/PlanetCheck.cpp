/*
 * Validates a list of body records before planets are built from it. CheckPlanets takes the bodies
 * in list order through their numbers, their chain of parents and their moons, then makes sure
 * that a single one has no orbit. The first fault ends it all with an exception from Refuse. If
 * every body has an orbit, the parent walk finds a circle or a missing parent, so a list that
 * passes has a root unless it is empty.
 */
#include "game/space/planets/PlanetCheck.h"

#include <algorithm>
#include <stdexcept>

#include "game/space/planets/PlanetData.h"

namespace {
// Never returning is part of its contract: ParentOf ends in this call and has no value to return
// after it.
[[noreturn]] void Refuse(const PlanetData& body, const std::string& field, const std::string& problem) {
    throw std::runtime_error(body.name + ": " + field + ": " + problem);
}

void CheckNumbers(const PlanetData& body) {
    const struct {
        // Rows whose flag is unset are skipped; otherwise the root would be refused for its
        // default semiMajorAxis of 0.
        bool counts;
        const char* field;
        double value;
    } positives[] = {
        {true, "radius", body.radius},
        {true, "gravity", body.gravity},
        {body.hasOrbit, "orbitData.semiMajorAxis", body.orbitData.semiMajorAxis},
        {body.hasOrbit, "orbitData.SOI_Multiplier", body.orbitData.SOI_Multiplier},
        {body.hasAtmosphere, "atmosphere.height", body.atmosphere.height},
        {body.hasAtmosphere, "atmosphere.density", body.atmosphere.density},
        {body.hasAtmosphere, "atmosphere.densityCurve", body.atmosphere.densityCurve},
    };
    // Written as a negated comparison so that NaN is refused too; value <= 0 would let it through.
    for (const auto& [counts, field, value] : positives)
        if (counts && !(value > 0)) Refuse(body, field, "a number above 0 is wanted");

    const double ecc = body.orbitData.eccentricity;
    if (body.hasOrbit && !(ecc >= 0 && ecc < 1))
        Refuse(body, "orbitData.eccentricity", "a number from 0 to below 1 is wanted");
    // Only 0 is refused, since a negative day means turning the other way.
    if (body.rotationType == RotationType::Regular && body.dayLength == 0)
        Refuse(body, "dayLength", "a day cannot last 0 seconds");
    if (body.rotationType != RotationType::Regular && !body.hasOrbit)
        Refuse(body, "rotationType", "only a body with an orbit can turn with it");
}

// Null means the root has been reached, while a parent name that no body has throws.
const PlanetData* ParentOf(const PlanetData& body, const std::vector<PlanetData>& bodies) {
    if (!body.hasOrbit) return nullptr;
    for (const PlanetData& other : bodies)
        if (other.name == body.orbitData.parentBody) return &other;
    Refuse(body, "orbitData.parentBody",
           body.orbitData.parentBody.empty() ? body.name + " has no parent body"
                                             : "there is no body called " + body.orbitData.parentBody);
}

void CheckFirstMoon(const PlanetData& body, const std::vector<PlanetData>& bodies) {
    if (body.rotationType != RotationType::TidallyLockedToFirstMoon) return;
    const auto isMoon = [&](const PlanetData& other) {
        return other.hasOrbit && other.orbitData.parentBody == body.name;
    };
    if (std::none_of(bodies.begin(), bodies.end(), isMoon)) Refuse(body, "rotationType", "it has no moon to turn with");
}

// A way without repeats visits each body at most once. With two bodies that name each other, the
// third step exceeds the size of 2 and throws; a moon, planet and star make three steps and end at
// null.
void CheckWayToRoot(const PlanetData& body, const std::vector<PlanetData>& bodies) {
    const PlanetData* at = &body;
    for (std::size_t steps = 0; at; at = ParentOf(*at, bodies))
        if (++steps > bodies.size()) Refuse(body, "orbitData.parentBody", "the parents lead round in a circle");
}
}

void CheckPlanets(const std::vector<PlanetData>& bodies) {
    const PlanetData* root = nullptr;
    for (const PlanetData& body : bodies) {
        CheckNumbers(body);
        CheckWayToRoot(body, bodies);
        CheckFirstMoon(body, bodies);
        if (body.hasOrbit) continue;
        if (root) Refuse(body, "hasOrbit", "only one body can do without, and that is " + root->name);
        root = &body;
    }
}
