// Paths in a plane with rounded corners: profiles of turned bodies and outlines of plates.
// Their outside lies right of the path, so a closed outline runs anticlockwise.
#pragma once

#include <cstdint>
#include <vector>

#include "engine/math/Double3.h"

// A path as it is drawn: points with their normals. An edge has two vertices in one place.
struct Trace {
    struct Vertex {
        Double2 at, normal;
    };
    struct Span {
        std::uint32_t from, to;
    };
    std::vector<Vertex> vertices;
    std::vector<Span> spans;
};

// How finely curves are drawn
struct Detail {
    double stray;         // how far they may lie beside the true ones
    bool isAfar = false;  // round edges that are smaller than that become sharp
    Detail(double stray, bool isAfar = false) : stray(stray), isAfar(isAfar) {}
    Detail operator/(double size) const { return {stray / size, isAfar}; }
};

class CornerPath {
public:
    struct Corner {
        Double2 at;
        double radius = 0;
    };
    static constexpr double sharpest = 44;  // degrees: corners above it are edges, gentler ones smooth

    // Radii shrink where they don't fit.
    CornerPath(const std::vector<Corner>& corners, bool closed, const Detail& detail, double edgeAngle = sharpest);

    // Moved inwards, always with the same number of vertices and spans.
    Trace Draw(double inset = 0) const;

    // Twice the area is positive when the corners run anticlockwise.
    static double TwiceArea(const std::vector<Corner>& corners);

private:
    struct Bend {
        Double2 at, before, after;  // normals of the sides that meet here
        double angle = 0;           // radians, positive to the left
        double radius = 0;
        int steps = 0;
        bool isEdge = false;
    };
    void FitRadii(const Detail& detail);

    std::vector<Bend> bends;
    bool closed;
    double edgeAngle;
};

int ArcSteps(double angle, double radius, const Detail& detail);

// Triangles of a simple polygon that runs anticlockwise, as indices into it.
std::vector<std::uint32_t> Triangulate(const std::vector<Double2>& polygon);
