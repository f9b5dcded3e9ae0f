/*
 * Rounds the corners of a path in a plane and draws it as points with normals. The constructor
 * drops repeated corners, turns each one left into a bend that holds the normals of its two sides,
 * and then fits the radii and picks the arc steps. Draw only reads these bends, so every inset
 * gives the same vertices and spans in the same order, which lets AddRim join several of them into
 * a grid.
 */
#include "engine/shapes/CornerPath.h"

#include <algorithm>

#include "engine/math/Rotation.h"

namespace {
double Dot(const Double2& a, const Double2& b) { return a.x * b.x + a.y * b.y; }
double Cross(const Double2& a, const Double2& b) { return a.x * b.y - a.y * b.x; }
Double2 Right(const Double2& a) { return {a.y, -a.x}; }

// Corners closer than 1e-6 count as one, and the first keeps its radius. A side without length
// would have no direction to take a normal from.
std::vector<CornerPath::Corner> WithoutRepeats(std::vector<CornerPath::Corner> corners, bool closed) {
    const auto same = [](const CornerPath::Corner& a, const CornerPath::Corner& b) {
        return (a.at - b.at).sqrMagnitude() < 1e-12;
    };
    corners.erase(std::unique(corners.begin(), corners.end(), same), corners.end());
    if (closed && corners.size() > 1 && same(corners.front(), corners.back())) corners.pop_back();
    return corners;
}
}

// A chord over the angle s strays radius * (1 - cos(s / 2)) from its arc, solved for s here. A
// quarter turn of radius 1 with stray 0.01 allows 0.283 per step, which makes 5.55 and so 6 steps.
int ArcSteps(double angle, double radius, const Detail& detail) {
    const double step = 2 * std::acos(std::clamp(1 - detail.stray / std::max(radius, 1e-9), 0.0, 1.0));
    return std::max(1, int(std::ceil(std::abs(angle) / step - 1e-6)));
}

CornerPath::CornerPath(const std::vector<Corner>& given, bool closed, const Detail& detail, double edgeAngle)
    : closed(closed), edgeAngle(edgeAngle * degrees) {
    const std::vector<Corner> corners = WithoutRepeats(given, closed);
    const std::size_t count = corners.size();
    for (std::size_t i = 0; i < count; ++i) {
        // An end of an open path has one side only. Taking its normal twice makes the angle 0, so
        // the end is never rounded.
        const bool first = !closed && i == 0, last = !closed && i + 1 == count;
        const Double2 here = corners[i].at;
        const Double2 in = (here - corners[(i + count - 1) % count].at).normalized();
        const Double2 out = (corners[(i + 1) % count].at - here).normalized();
        Bend bend{here, Right(first ? out : in), Right(last ? in : out)};
        bend.angle = std::atan2(Cross(bend.before, bend.after), Dot(bend.before, bend.after));
        bend.radius = corners[i].radius;
        bend.isEdge = std::abs(bend.angle) > this->edgeAngle;
        bends.push_back(bend);
    }
    FitRadii(detail);
}

// Two arcs may share the side between them, no more.
void CornerPath::FitRadii(const Detail& detail) {
    const auto reach = [](const Bend& bend) { return bend.radius * std::tan(std::abs(bend.angle) / 2); };
    std::vector<double> fit(bends.size(), 1);
    for (std::size_t i = closed ? 0 : 1; i < bends.size(); ++i) {
        const std::size_t before = (i + bends.size() - 1) % bends.size();
        const double room = (bends[i].at - bends[before].at).magnitude();
        // An arc takes radius * tan(angle / 2) from each side. Two square corners of radius 0.8 on
        // a side of length 1 want 1.6, so the share is 0.625 and both radii become 0.5.
        const double share = room / std::max(reach(bends[i]) + reach(bends[before]), room);
        fit[i] = std::min(fit[i], share);
        fit[before] = std::min(fit[before], share);
    }
    for (std::size_t i = 0; i < bends.size(); ++i) {
        Bend& bend = bends[i];
        bend.radius *= fit[i];
        if (bend.radius <= 1e-6 || std::abs(bend.angle) <= 1e-6) continue;
        if (detail.isAfar && reach(bend) < detail.stray) bend.isEdge = true;
        else bend.steps = ArcSteps(bend.angle, bend.radius, 1.5 * detail.stray);  // their shading is exact
    }
}

Trace CornerPath::Draw(double inset) const {
    Trace trace;
    std::vector<Trace::Span> joints;  // first and last vertex of each bend
    for (const Bend& bend : bends) {
        const auto first = std::uint32_t(trace.vertices.size());
        // A step along the mitre moves both sides by the same distance: for the normals (0,-1) and
        // (1,0) it is (1,-1). The lower bound keeps it finite where the path doubles back.
        const Double2 mitre = (bend.before + bend.after) * (1 / std::max(1 + Dot(bend.before, bend.after), 1e-3));
        const Double2 corner = bend.at - mitre * inset;
        if (bend.steps) {
            const double side = bend.angle > 0 ? 1 : -1;
            // Moving inwards shrinks the arc of a left turn and widens that of a right turn. At
            // radius 0 the points fall together but are still all there.
            const double radius = std::max(bend.radius - side * inset, 0.0) * side;
            for (int i = 0; i <= bend.steps; ++i) {
                const Double2 normal = bend.before.Rotate(bend.angle * i / bend.steps);
                trace.vertices.push_back({corner + (normal - mitre) * radius, normal});
                if (i) trace.spans.push_back({first + i - 1, first + i});
            }
        } else if (bend.isEdge) {
            trace.vertices.push_back({corner, bend.before});
            trace.vertices.push_back({corner, bend.after});
        } else {
            trace.vertices.push_back({corner, mitre.normalized()});
        }
        joints.push_back({first, std::uint32_t(trace.vertices.size() - 1)});
    }
    for (std::size_t i = closed ? 0 : 1; i < joints.size(); ++i)
        trace.spans.push_back({joints[(i + joints.size() - 1) % joints.size()].to, joints[i].from});
    return trace;
}

double CornerPath::TwiceArea(const std::vector<Corner>& corners) {
    double area = 0;
    for (std::size_t i = 0; i < corners.size(); ++i) area += Cross(corners[i].at, corners[(i + 1) % corners.size()].at);
    return area;
}
