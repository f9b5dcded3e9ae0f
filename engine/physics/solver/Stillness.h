// Lets what stands come to rest: takes the last bit of rocking out of bodies that press on something,
// and holds them once they are still. Sliding and lifting off are not braked.
#pragma once

#include "engine/physics/solver/BodyState.h"

void ComeToRest(btDispatcher& dispatcher, const btAlignedObjectArray<btRigidBody*>& bodies);
