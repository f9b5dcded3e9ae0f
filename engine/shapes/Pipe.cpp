/*
 * Builds round pipes and square beams along a path of points. Pipe turns the path into rings,
 * several to a bend, and spans one grid over them that also closes both ends. Beam keeps its
 * corners sharp: each straight piece gets its own flat faces and is cut at an angle to meet the
 * next. Both carry a sideways direction from piece to piece, so each frame depends on the one
 * before it. A path needs at least two points, and neighbours must differ to have a direction
 * between them.
 */
#include <algorithm>

#include "engine/shapes/Body.h"

namespace {
struct Ring {
    Double3 centre, along;
};

// Entry i leads from point i to point i + 1, so there is one fewer than there are points.
std::vector<Double3> Directions(const std::vector<PathCorner>& path) {
    std::vector<Double3> directions;
    for (std::size_t i = 1; i < path.size(); ++i) directions.push_back((path[i].at - path[i - 1].at).normalized());
    return directions;
}

void AddBend(std::vector<Ring>& rings, const std::vector<PathCorner>& path, std::size_t i, const Double3& in,
             const Double3& out, double pipe, const Detail& detail) {
    const double angle = AngleBetween(in, out) * degrees;
    // A straight corner needs no rings, and its cross product would give no axis to turn about.
    if (angle < 1e-4) return;
    const auto room = [&](std::size_t end) {
        const double side = Double3::Distance(path[i].at, path[end].at);
        // The side to an end of the path belongs to this bend alone; any other is shared half and
        // half with the next bend.
        return end == 0 || end + 1 == path.size() ? side : side / 2;
    };
    // The arc starts and ends this far from the corner. With radius 1, a right angle and 0.5 of
    // room the reach is 0.5, and so is the radius that is left.
    const double reach = std::min({path[i].radius * std::tan(angle / 2), room(i - 1), room(i + 1)});
    const double radius = reach / std::tan(angle / 2);
    const Double3 start = path[i].at - in * reach, axis = Double3::Cross(in, out).normalized();
    // Points from the start of the arc to its centre, at right angles to the way in.
    const Double3 inwards = Double3::Cross(axis, in);
    // The outside of the bend has the widest arc, so it decides how many steps are needed.
    const int steps = ArcSteps(angle, radius + pipe, detail);
    for (int step = 0; step <= steps; ++step) {
        const double at = angle * step / steps;
        rings.push_back({start + in * (radius * std::sin(at)) + inwards * (radius * (1 - std::cos(at))),
                         in * std::cos(at) + inwards * std::sin(at)});
    }
}

std::vector<Ring> CentreLine(const std::vector<PathCorner>& path, double pipe, const Detail& detail) {
    const auto directions = Directions(path);
    std::vector<Ring> rings{{path.front().at, directions.front()}};
    for (std::size_t i = 1; i + 1 < path.size(); ++i)
        AddBend(rings, path, i, directions[i - 1], directions[i], pipe, detail);
    rings.push_back({path.back().at, directions.back()});
    return rings;
}

// Any direction across the pipe will do to begin with. Up has no useful cross product with a pipe
// that runs almost straight up or down, so right stands in there.
Double3 Beside(const Double3& along) {
    const Double3 side = Double3::Cross(Double3::up, along);
    return side.magnitude() > 1e-3 ? side.normalized() : Double3::right;
}

Trace Circle(double radius, const Detail& detail) {
    // The radius only sets the number of sides; the circle itself has radius 1. Radius 0.05 with
    // stray 0.01 would need 5 sides and gets 6.
    const int sides = std::max(6, ArcSteps(2 * pi, radius, detail));
    Trace circle;
    // The last vertex lies on the first, so the grid closes without wrapping its indices.
    for (int i = 0; i <= sides; ++i) {
        const Double2 at = Double2::right.Rotate(2 * pi * i / sides);
        circle.vertices.push_back({at, at});
        if (i) circle.spans.push_back({std::uint32_t(i - 1), std::uint32_t(i)});
    }
    return circle;
}
}

Body Pipe(double radius, const std::vector<PathCorner>& path, const Detail& detail) {
    const std::vector<Ring> rings = CentreLine(path, radius, detail);
    const Trace circle = Circle(radius, detail);
    // Along the pipe and over its ends: x is the distance from the centre line, y from the ring it belongs to.
    const double edge = radius * 0.3;
    Trace along;
    std::vector<std::size_t> ringOf;
    // Keeps ringOf in step with the vertices, so that each knows the ring it is placed from.
    const auto add = [&](std::size_t ring, Double2 at, Double2 normal) {
        along.vertices.push_back({at, normal});
        ringOf.push_back(ring);
        const auto last = std::uint32_t(along.vertices.size() - 1);
        if (last) along.spans.push_back({last - 1, last});
    };
    add(0, {0, 0}, {0, -1});
    add(0, {radius - edge, 0}, {0, -1});
    // A slanted step between cap and wall, shaded round by the normals at its two ends. With
    // radius 0.1 it runs from (0.07, 0) to (0.1, 0.03); at the far end y is negative, so the pipe
    // doesn't grow longer.
    add(0, {radius, edge}, {1, 0});
    for (std::size_t i = 1; i + 1 < rings.size(); ++i) add(i, {radius, 0}, {1, 0});
    add(rings.size() - 1, {radius, -edge}, {1, 0});
    add(rings.size() - 1, {radius - edge, 0}, {0, 1});
    add(rings.size() - 1, {0, 0}, {0, 1});

    // The frame turns with the pipe, never about it.
    std::vector<Double3> beside{Beside(rings[0].along)};
    for (std::size_t i = 1; i < rings.size(); ++i)
        beside.push_back(FromTo(rings[i - 1].along, rings[i].along) * beside[i - 1]);

    Body body;
    body.AddGrid(along, circle, [&](std::uint32_t i, std::uint32_t j) {
        const Ring& ring = rings[ringOf[i]];
        const Double3 side = beside[ringOf[i]], up = Double3::Cross(ring.along, side);
        const auto& [at, normal] = along.vertices[i];
        const Double3 out = side * circle.vertices[j].at.x + up * circle.vertices[j].at.y;
        return Body::Vertex{ring.centre + out * at.x + ring.along * at.y, out * normal.x + ring.along * normal.y};
    });
    return body;
}

Body Beam(double halfWidth, const std::vector<Double3>& path) {
    std::vector<PathCorner> corners;
    for (const Double3& at : path) corners.push_back({at});
    const auto directions = Directions(corners);
    const Double2 square[] = {{1, 1}, {-1, 1}, {-1, -1}, {1, -1}};

    Body body;
    Double3 beside = Beside(directions[0]);
    for (std::size_t i = 0; i < directions.size(); ++i) {
        const Double3 along = directions[i];
        if (i) beside = FromTo(directions[i - 1], along) * beside;
        const Double3 up = Double3::Cross(along, beside);
        // The sum of two directions is the normal of the plane that halves the bend. Both pieces
        // get the same plane there, while the ends of the path are cut square.
        const Double3 mitres[] = {i ? along + directions[i - 1] : along,
                                  i + 1 < directions.size() ? along + directions[i + 1] : along};
        const auto corner = [&](int side, int end) {
            const Double3 out = (beside * square[side % 4].x + up * square[side % 4].y) * halfWidth;
            // Slides the corner along the piece until it lies in the cutting plane. Where a path
            // along x turns to y, a corner 0.1 towards y moves back by 0.1.
            return path[i + end] + out - along * (Double3::Dot(out, mitres[end]) / Double3::Dot(along, mitres[end]));
        };
        // Each face has four vertices of its own, because shared ones would need one normal for
        // several faces.
        const auto addFace = [&](std::initializer_list<Double3> face, const Double3& normal) {
            const auto base = std::uint32_t(body.vertices.size());
            for (const Double3& at : face) body.vertices.push_back({at, normal});
            body.AddTriangle(base, base + 1, base + 2);
            body.AddTriangle(base, base + 2, base + 3);
        };
        for (int side = 0; side < 4; ++side) {
            const Double2 middle = (square[side] + square[(side + 1) % 4]) * 0.5;
            addFace({corner(side, 0), corner(side + 1, 0), corner(side + 1, 1), corner(side, 1)},
                    beside * middle.x + up * middle.y);
        }
        // The near cap lists its corners the other way round from the far one, as it faces
        // backwards.
        if (i == 0) addFace({corner(3, 0), corner(2, 0), corner(1, 0), corner(0, 0)}, -along);
        if (i + 1 == directions.size()) addFace({corner(0, 1), corner(1, 1), corner(2, 1), corner(3, 1)}, along);
    }
    return body;
}
