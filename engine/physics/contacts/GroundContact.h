// Ground is made of triangles, but it should feel like one surface with an outside.
#pragma once

#include "engine/physics/solver/Bullet.h"

struct PointOfContact {
    btVector3 normal;  // from the second to the first side
    btVector3 place;   // on the second side
    double distance;
};

// Corrects a contact between a triangle of the ground and something convex.
// False: it is no contact at all, another triangle answers for it.
bool CorrectGroundContact(PointOfContact& contact, const btCollisionObjectWrapper& first, int firstIndex,
                          const btCollisionObjectWrapper& second, int secondIndex);
