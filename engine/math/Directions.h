// Vectors that only say where something points.
#pragma once

#include "engine/math/Double3.h"

// Of length 1; zero when it is too short to point anywhere
inline Double3 Unit(const Double3& v) { return v.IsLongerThan(1e-5) ? v.normalized() : Double3::zero; }

// As in a mirror
inline Double3 Reflect(const Double3& v, const Double3& normal) { return v - normal * (2 * Double3::Dot(v, normal)); }
