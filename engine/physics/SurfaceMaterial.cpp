/*
 * Works out the friction of a touching pair from the materials of both sides, either of which may
 * be null.
 */
#include "engine/physics/SurfaceMaterial.h"

#include <cassert>

namespace {
double Combine(double a, double b, FrictionCombine mode) {
    switch (mode) {
        case FrictionCombine::Average: return (a + b) * 0.5;
        case FrictionCombine::Multiply: return a * b;
        case FrictionCombine::Minimum: return std::min(a, b);
        case FrictionCombine::Maximum: return std::max(a, b);
    }
    assert(!"no such way to combine frictions");
    return 1;
}
}

Friction Friction::Between(const SurfaceMaterial* a, const SurfaceMaterial* b) {
    if (!a && !b) return {};
    if (!a || !b) {
        const SurfaceMaterial& only = a ? *a : *b;
        return {only.staticFriction, only.dynamicFriction};
    }
    // The enum's order ranks the modes: Average wins over Maximum, so 0.6 with Average against 0.2
    // with Maximum gives 0.4.
    const FrictionCombine mode = std::min(a->combine, b->combine);
    return {Combine(a->staticFriction, b->staticFriction, mode), Combine(a->dynamicFriction, b->dynamicFriction, mode)};
}
