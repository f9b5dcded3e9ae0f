// How much a surface holds what stands or slides on it.
#pragma once

#include "engine/fields/Fields.h"

enum class FrictionCombine { Average, Multiply, Minimum, Maximum };

struct SurfaceMaterial {
    double staticFriction = 0.6, dynamicFriction = 0.6;
    FrictionCombine combine = FrictionCombine::Average;
    FIELDS(SurfaceMaterial, staticFriction, dynamicFriction, combine)
};

// What two surfaces make of it together: the lower of both combine modes counts,
// one surface alone gives its own values, none gives 1.
struct Friction {
    double atRest = 1, sliding = 1;
    static Friction Between(const SurfaceMaterial* a, const SurfaceMaterial* b);
};
