// A tunable curve: how fast one walks, jumps or swims, by the pull of the ground.
#pragma once

#include "engine/fields/CurveForm.h"
#include "engine/fields/Fields.h"

struct AnimationCurveMultiplier {
    float multiplier = 1;
    Curve curve;
    float Evaluate(float x) const { return curve.At(x) * multiplier; }
    FIELDS(AnimationCurveMultiplier, multiplier, curve)
};
