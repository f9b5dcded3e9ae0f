/*
 * Makes round bodies by leading a profile round the upright axis. Turn draws the profile as one
 * trace and the way round, for radius 1, as another; the grid of both is the surface, with each
 * direction multiplied by the profile's distance from the axis. Round makes circles, arcs and
 * facets, Polygon makes rounded corners, and AddEnds closes solids that stop short of a full
 * circle. Ball makes its own half-circle profile and shares Round.
 */
#include <algorithm>

#include "engine/shapes/Body.h"

namespace {
using Corners = std::vector<CornerPath::Corner>;

bool OnAxis(const CornerPath::Corner& corner) { return corner.at.x < 1e-9; }

double WidestRadius(const Corners& profile) {
    double widest = 0;
    for (const auto& corner : profile) widest = std::max(widest, corner.at.x);
    return widest;
}

// A path that comes back round a solid is closed; one that only lines another body stays a surface.
bool Encloses(const Corners& profile) {
    if (profile.size() < 3 || CornerPath::TwiceArea(profile) <= 0) return false;
    // With both ends on the axis, the axis closes the solid; with both beside it, the path closes
    // itself to a ring, like a tube. One of each encloses nothing.
    return OnAxis(profile.front()) == OnAxis(profile.back());
}

// From afar, corners of round things that lie on each other meet: none pokes through another.
int SidesOf(double radius, const Detail& detail) {
    const int needed = ArcSteps(2 * pi, radius, detail);
    // Rounded up to a multiple of four: 21 needed give 24.
    if (!detail.isAfar) return std::max(16, (needed + 3) / 4 * 4);
    // Doubling from 8 puts the corners of each count among those of the next: 21 needed give 32,
    // which include those of 16.
    int sides = 8;
    while (sides < needed) sides *= 2;
    return sides;
}

// The way round, for radius 1. x and y of the trace are the body's x and z.
Trace Round(const TurnedBody& body, double widest) {
    const double turn = (body.to - body.from) * degrees;
    const int full = body.sides ? body.sides : SidesOf(widest, body.detail);
    // sides counts for the full circle, and an arc gets its part: 24 sides over 90 degrees make 6
    // steps.
    const int steps = std::max(1, int(std::lround(full * turn / (2 * pi))));
    const bool facets = body.flat || (body.sides && turn / steps > CornerPath::sharpest * degrees);
    const auto direction = [&](double step) {
        const double angle = body.from * degrees + turn * step / steps;
        return Double2(std::sin(angle), std::cos(angle));
    };
    Trace trace;
    for (int i = 0; i < steps; ++i) {
        const auto next = std::uint32_t(trace.vertices.size());
        // Facets need two vertices each, with the normal of their middle; smooth steps share
        // vertices with their neighbours.
        if (facets) {
            const Double2 normal = direction(i + 0.5);
            trace.vertices.push_back({direction(i), normal});
            trace.vertices.push_back({direction(i + 1), normal});
            trace.spans.push_back({next, next + 1});
        } else {
            trace.vertices.push_back({direction(i), direction(i)});
            trace.spans.push_back({next, next + 1});
        }
    }
    // Ends the last span. On a full circle it lies on the first vertex but has its own place in
    // the list, so that coordinates can run on to the end of the turn.
    if (!facets) trace.vertices.push_back({direction(steps), direction(steps)});
    return trace;
}

Trace Polygon(const TurnedBody& body, double widest) {
    Corners corners;
    for (int i = 0; i < body.sides; ++i) {
        // Pushes the corners out so that the flat sides, not the corners, touch radius 1: with
        // four sides the corners lie at 1.414.
        const double angle = (i + 0.5) * 2 * pi / body.sides, distance = 1 / std::cos(pi / body.sides);
        corners.push_back({{std::sin(angle) * distance, std::cos(angle) * distance}, *body.roundness});
    }
    std::reverse(corners.begin(), corners.end());  // anticlockwise
    // The trace is drawn for radius 1 and widened later, so the allowance shrinks by the same
    // factor.
    Trace trace = CornerPath(corners, true, body.detail / widest).Draw();
    for (Trace::Span& span : trace.spans) {
        if (span.to == 0) {  // ends where it began, with coordinates of its own
            span.to = std::uint32_t(trace.vertices.size());
            trace.vertices.push_back(trace.vertices[0]);
        }
        std::swap(span.from, span.to);  // from z towards x, as Round
    }
    return trace;
}

// Where patterns and sheets lie on a body.
class SkinCoordinates {
public:
    SkinCoordinates(const TurnedBody& body, double widest, const Trace& profile, const Trace& around)
        : radius(widest), sides(body.roundness ? body.sides : 0) {
        for (const Trace::Vertex& vertex : profile.vertices) {
            lowest = std::min(lowest, vertex.at.y);
            highest = std::max(highest, vertex.at.y);
        }
        const double start = std::atan2(around.vertices[0].at.x, around.vertices[0].at.y);
        double angle = start;
        for (const Trace::Vertex& vertex : around.vertices) {
            // Adds the shortest way to the next vertex, so the angle runs on where atan2 jumps:
            // from 170 to -170 degrees it goes to 190. Neighbours must be less than half a turn
            // apart.
            angle += std::remainder(std::atan2(vertex.at.x, vertex.at.y) - angle, 2 * pi);
            turns.push_back((sides ? angle : angle - start) / (2 * pi));
        }
    }
    glm::vec4 At(double y, std::uint32_t around) const {
        const double u = turns[around], v = y - lowest, share = v / std::max(height(), 1e-9);
        // Sides are centred on whole multiples of 1/sides; half a side more puts their corners
        // there instead.
        if (sides) return {0, 0, 2 + u + 0.5 / sides, share};
        // A pattern unit is a quarter of the way round. Height is divided by that same length, so
        // patterns aren't stretched at the widest radius.
        return {1 + 4 * u, v / (radius * pi / 2), 1 + u, share};
    }
    // Upright ones, about a metre wide. Small bodies are of one piece.
    glm::vec4 Sheets() const {
        if (radius < 0.45) return glm::vec4(0);
        // Radius 1 gives round(1.57) = 2 for each quarter, so 8 columns, each 0.785 wide. The last
        // two numbers returned are the width and height of one sheet.
        const double columns = sides ? sides : 4 * std::max(1.0, std::round(radius * pi / 2));
        const double rows = std::max(1.0, std::round(height() / 1.6));
        return {columns, rows, 2 * pi * radius / columns, height() / rows};
    }

private:
    double height() const { return highest - lowest; }
    const double radius;
    const int sides;            // of a body with rounded corners
    std::vector<double> turns;  // round it, for each vertex of the way
    double lowest = 1e9, highest = -1e9;
};

// The cut faces of a part circle.
void AddEnds(Body& made, const TurnedBody& body, const Trace& profile) {
    std::vector<Double2> polygon;
    for (const Trace::Vertex& vertex : profile.vertices) polygon.push_back(vertex.at);
    const auto triangles = Triangulate(polygon);
    for (const bool last : {false, true}) {
        const double angle = (last ? body.to : body.from) * degrees;
        const Double3 out(std::sin(angle), 0, std::cos(angle));
        // Points away from the solid: backwards at the start, onwards at the end. The two faces
        // look opposite ways, so the corner order below is swapped for one of them.
        const Double3 normal = Double3(std::cos(angle), 0, -std::sin(angle)) * (last ? 1 : -1);
        const auto base = std::uint32_t(made.vertices.size());
        for (const Double2& at : polygon) made.vertices.push_back({out * at.x + Double3::up * at.y, normal});
        for (std::size_t i = 0; i < triangles.size(); i += 3)
            made.AddTriangle(base + triangles[i], base + triangles[i + (last ? 2 : 1)],
                             base + triangles[i + (last ? 1 : 2)]);
    }
}
}

Body Turn(const TurnedBody& body) {
    const double widest = WidestRadius(body.profile);
    const bool solid = Encloses(body.profile), ring = solid && !OnAxis(body.profile.front());
    // Only a ring is drawn closed; a line along the axis would add faces without area.
    const Trace profile = CornerPath(body.profile, ring, body.detail).Draw();
    const Trace around = body.roundness ? Polygon(body, widest) : Round(body, widest);

    const SkinCoordinates coordinates(body, widest, profile, around);

    Body made;
    made.sheets = coordinates.Sheets();
    made.AddGrid(profile, around, [&](std::uint32_t i, std::uint32_t j) {
        const Trace::Vertex &p = profile.vertices[i], &a = around.vertices[j];
        // How far out the surface lies along its normal: 1 on a smooth circle, less on facets,
        // whose middles are nearer the axis and therefore steeper. With four facets it is 0.707,
        // and a profile normal of (0.707, 0.707) becomes (1, 0.707) before it is normalized.
        const double bulge = a.normal.x * a.at.x + a.normal.y * a.at.y;
        const Double3 normal(a.normal.x * p.normal.x / bulge, p.normal.y, a.normal.y * p.normal.x / bulge);
        return Body::Vertex{{a.at.x * p.at.x, p.at.y, a.at.y * p.at.x}, normal.normalized(), coordinates.At(p.at.y, j)};
    });
    if (solid && body.to - body.from < 360) AddEnds(made, body, profile);
    return made;
}

Body Ball(double radius, double halfHeight, int sides, const Detail& detail) {
    // Half as many steps from pole to pole as go round, so that both ways have about the same
    // angle.
    const int steps = sides ? (sides + 1) / 2 : std::max(6, ArcSteps(pi, std::max(radius, halfHeight), detail));
    Trace profile;
    for (int i = 0; i <= steps; ++i) {
        const double angle = (double(i) / steps - 0.5) * pi, out = std::cos(angle), up = std::sin(angle);
        // The cosine isn't exactly 0 at the poles, so they are set onto the axis.
        const double beside = i == 0 || i == steps ? 0 : radius * out;
        // The normal of an ellipse: dividing by the half axes tilts it towards the shorter one.
        profile.vertices.push_back({{beside, halfHeight * up}, Double2(out / radius, up / halfHeight).normalized()});
        if (i) profile.spans.push_back({std::uint32_t(i - 1), std::uint32_t(i)});
    }
    const Trace around = Round({{}, detail, 0, 360, sides ? sides : 2 * steps}, radius);
    Body made;
    made.AddGrid(profile, around, [&](std::uint32_t i, std::uint32_t j) {
        const Trace::Vertex &p = profile.vertices[i], &a = around.vertices[j];
        return Body::Vertex{{a.at.x * p.at.x, p.at.y, a.at.y * p.at.x},
                            {a.normal.x * p.normal.x, p.normal.y, a.normal.y * p.normal.x}};
    });
    return made;
}
