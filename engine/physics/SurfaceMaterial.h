// How much a surface holds what stands or slides on it.
#pragma once

#include "engine/fields/Fields.h"

enum class FrictionCombine { Average, Multiply, Minimum, Maximum };

template <> struct FieldForm<FrictionCombine> : PlainForm<FrictionCombine> {
    static bool Write(FrictionCombine mode, Json& json) { return json::Write(json, std::int64_t(mode)), true; }
    static void Read(const Json& json, FrictionCombine& mode, RefFinder*) {
        mode = FrictionCombine(json::ReadInteger(json, 0, 3));
    }
};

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
