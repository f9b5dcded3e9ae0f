// A pair of colliders has places for four contact points. A tower stands still only while they stay the same.
#pragma once

#include "engine/physics/contacts/GroundContact.h"

// Whether the new point deserves a place; if so, there is room for it afterwards.
bool MakeRoom(btPersistentManifold& known, const PointOfContact& next);
