// The solver's types, and the way between them and ours. For the .cpp files of this folder only.
#pragma once

#include <btBulletDynamicsCommon.h>

#include "engine/math/Rotation.h"

inline btVector3 ToBullet(const Double3& v) { return {v.x, v.y, v.z}; }
inline btQuaternion ToBullet(const Rotation& r) { return {r.x, r.y, r.z, r.w}; }
inline btTransform ToBullet(const Double3& place, const Rotation& turn) {
    return btTransform(ToBullet(turn), ToBullet(place));
}
inline Double3 FromBullet(const btVector3& v) { return {v.x(), v.y(), v.z()}; }
inline Rotation FromBullet(const btQuaternion& q) { return {q.w(), q.x(), q.y(), q.z()}; }
