/*
 * Turns rows of points into quads, facing the eye unless they are flat, and gathers them in queued
 * until CompleteDrawn hands them to the mesh in one go. The eye must be set before DrawPoints,
 * because places are stored relative to it. Each piece has four corners of its own, with width,
 * colour and pattern coordinate worked out at its ends.
 */
#include "game/screens/map/lines/LineDrawer.h"

#include <utility>

#include "game/screens/map/MapEnvironment.h"

namespace {
constexpr double halfWidthInView = 0.0015;  // at distance 1

// How long a piece looks from the origin: the sum of its lengths, each over its distance. Cutting it up changes
// nothing, so patterns stand still while the line is drawn in more or fewer pieces.
double SeenLength(const Double3& a, const Double3& b) {
    const double length = Double3::Distance(a, b);
    if (length <= 0) return 0;
    const Double3 way = (b - a) / length;
    // Where the piece begins along its line, counted from the line's point nearest the origin.
    // From (-3, 4, 0) to (3, 4, 0) it is -3, aside is 4 and the result 2 asinh(0.75), about 1.39.
    const double from = Double3::Dot(a, way);
    // The floor avoids a division by zero when the line runs through the origin.
    const double aside = std::max((a - way * from).magnitude(), 1e-6 * (a.magnitude() + length));
    return std::asinh((from + length) / aside) - std::asinh(from / aside);
}
}

LineDrawer::LineDrawer() : mesh(std::make_shared<Mesh>()) { queued.subMeshes.resize(1); }

void LineDrawer::DrawPoints(std::span<const Double3> points, bool flat, const Colour& start, const Colour& end,
                            double halfWidth) {
    if (points.size() < 2) return;
    // Needed before the first corner, since colours blend by the share of the whole length.
    double whole = 0;
    for (std::size_t i = 1; i < points.size(); ++i) whole += Double3::Distance(points[i - 1], points[i]);
    const double inView = halfWidthInView * widthMultiplier * (flat ? 1 : MapEnvironment::InterfaceScale());
    const glm::vec4 first = start.Linear(), last = end.Linear();

    double length = 0, seen = 0;
    for (std::size_t i = 1; i < points.size(); ++i) {
        const Double3 a = points[i - 1] - eye, b = points[i] - eye;
        const Double3 side = Double3::Cross(b - a, flat ? Double3(0, 0, -1) : a).normalized();
        const double nextLength = length + Double3::Distance(a, b),
                     nextSeen = seen + (flat ? nextLength - length : SeenLength(a, b));
        const auto corner = std::uint32_t(queued.positions.size());
        const auto add = [&](const Double3& place, double sign, double at, double along) {
            // Grows with the distance, which cancels perspective: at 2000, with both multipliers
            // 1, it is 3 to either side.
            const double width = flat ? halfWidth : inView * place.magnitude();
            queued.positions.push_back((place + side * (sign * width)).ToVector3());
            queued.normals.push_back({0, 0, -1});
            queued.colours.push_back(glm::mix(first, last, whole > 0 ? float(at / whole) : 0.0f));
            queued.coordinates[0].push_back({float(along), sign > 0 ? 1 : 0, 0, 0});
        };
        add(a, -1, length, seen);
        add(b, -1, nextLength, nextSeen);
        add(b, 1, nextLength, nextSeen);
        add(a, 1, length, seen);
        queued.AddQuad(0, corner, corner + 3, corner + 2, corner + 1);
        length = nextLength;
        seen = nextSeen;
    }
}

void LineDrawer::CompleteDrawn() {
    mesh->SetData(std::exchange(queued, {}));
    // The exchange leaves queued without the one submesh that AddQuad fills.
    queued.subMeshes.resize(1);
}
