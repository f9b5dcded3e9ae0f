// What a collider's measures come to at its object's present size. Axes are those of the object; metres.
#pragma once

#include <memory>

#include "engine/graphics/MeshData.h"
#include "engine/physics/Filling.h"
#include "engine/physics/solver/Bullet.h"

// Turning an object leaves rounding errors in its size.
inline bool IsSameSize(const Double3& a, const Double3& b) { return !(a - b).IsLongerThan(1e-9 * b.magnitude()); }

struct Solid {
    std::unique_ptr<btConvexShape> shape;  // none for a bare surface
    Double3 centre;                        // of the shape, from the object's place
    Filling filling;                       // about the object's place

    // The outside as triangles: still ground is felt through them. None for round shapes.
    std::shared_ptr<const MeshData> surface;
    Double3 surfaceScale = Double3::one, surfaceCentre;
    std::shared_ptr<const class GroundShape>
        ground;  // the same, ready to be stood on; none: it is made when first needed
};
