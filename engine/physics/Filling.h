// How a solid's volume is spread: what its inertia follows from.
#pragma once

#include <glm/mat3x3.hpp>

#include "engine/math/Rotation.h"

struct Filling {
    double volume = 0;
    Double3 moment;        // volume times the place of its middle
    glm::dmat3 spread{0};  // sum of place times place, over the volume

    Double3 middle() const { return volume > 0 ? moment / volume : Double3::zero; }
    Filling Placed(const Double3& place, const Rotation& turn) const;
    Filling Scaled(const Double3& scale) const;
    void Add(const Filling& other);
    // About the three axes through a point, for a solid of this mass.
    Double3 InertiaAbout(const Double3& centre, double mass) const;

    static Filling Box(const Double3& size);
    static Filling Ball(double radius);
    static Filling Capsule(double radius, double length);  // between the middles of its round ends, along y
    static Filling Pyramid(const Double3& a, const Double3& b, const Double3& c);  // with its tip at the origin
};
