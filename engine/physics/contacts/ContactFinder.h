// Decides which contact points the solver gets to see.
#pragma once

#include "engine/physics/contacts/ContactLog.h"

void FindContacts(btBroadphasePair& pair, btCollisionDispatcher& dispatcher, const btDispatcherInfo& info);

// Takes out the known points that the colliders' filters drop or that nobody is to feel any more.
void DropUnwanted(btPersistentManifold& points);
