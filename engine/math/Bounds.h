// The box, along the axes, that something fits in.
#pragma once

#include <algorithm>
#include <limits>

#include "engine/math/Rotation.h"

struct Bounds {
    static constexpr double far = std::numeric_limits<double>::infinity();
    // Reversed infinities let the first Add set both corners without a special case.
    Double3 lowest{far, far, far}, highest{-far, -far, -far};  // holds nothing yet

    // One axis is enough, since Add sets all three together. A single point is not empty, only of
    // size 0.
    bool IsEmpty() const { return lowest.x > highest.x; }
    // Ask IsEmpty first: for an empty box the infinities cancel to NaN.
    Double3 centre() const { return (lowest + highest) * 0.5; }
    Double3 size() const { return highest - lowest; }
    // Half the diagonal, so the ball around the centre encloses the box: sides 3, 4, 12 give 13 /
    // 2 = 6.5.
    double radius() const { return size().magnitude() / 2; }

    void Add(const Double3& point) {
        lowest = {std::min(lowest.x, point.x), std::min(lowest.y, point.y), std::min(lowest.z, point.z)};
        highest = {std::max(highest.x, point.x), std::max(highest.y, point.y), std::max(highest.z, point.z)};
    }
    void Add(const Bounds& other) {
        // The corners of an empty box are infinite and would stretch this one without end.
        if (other.IsEmpty()) return;
        Add(other.lowest);
        Add(other.highest);
    }
    // Points on the faces count as inside.
    bool Holds(const Double3& point) const {
        return point.x >= lowest.x && point.x <= highest.x && point.y >= lowest.y && point.y <= highest.y &&
               point.z >= lowest.z && point.z <= highest.z;
    }
    // Boxes that only touch don't meet, unlike points on a face in Holds. An empty box meets none.
    bool Meets(const Bounds& other) const {
        return lowest.x < other.highest.x && highest.x > other.lowest.x && lowest.y < other.highest.y &&
               highest.y > other.lowest.y && lowest.z < other.highest.z && highest.z > other.lowest.z;
    }
    Bounds MovedBy(const Double3& way) const { return {lowest + way, highest + way}; }
    Bounds MovedBy(const Matrix4& matrix) const;  // the box around the moved box
};
