// Bodies that hold each other still are left out of the solver until something concerns one of them. Meanwhile they
// go on touching what they touch.
#pragma once

#include "engine/physics/solver/BodyState.h"

// Right before a step: wakes whoever is pushed in another way than when he fell asleep.
void WakePushed(const btAlignedObjectArray<btRigidBody*>& bodies, double seconds);

// After it: who has been held for a while may sleep, as soon as all around him may.
void LetSleep(btRigidBody& body);

// Before something moves, changes or goes: whoever may lean on it has to feel it.
void WakeAround(const btCollisionObject& object, btBroadphaseInterface& broadphase);
