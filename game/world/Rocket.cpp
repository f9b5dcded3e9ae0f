/*
 * Answers whether the player flies this rocket, and which of its joined parts share both symmetry
 * index and name with a given part.
 */
#include "game/world/Rocket.h"

#include "game/flight/PlayerController.h"
#include "game/parts/Part.h"

COMPONENT(Rocket)

bool Rocket::IsPlayer() const { return PlayerController::player == this; }

std::vector<Part*> Rocket::GetSymmetryGroup(const Part& part) const {
    std::vector<Part*> group;
    // A negative index means no symmetry; without this test such parts would all match each other.
    if (part.symmetryIndex >= 0)
        for (Part* other : jointGroup.parts)
            if (other->symmetryIndex == part.symmetryIndex && other->object().name == part.object().name)
                group.push_back(other);
    return group;
}
