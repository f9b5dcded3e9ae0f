#include <algorithm>

#include "engine/shapes/Rim.h"

namespace {
constexpr double thin = 0.015;  // plates below it have no edge to round

// Half the outline's height above each x from left to right, dense enough to bend.
std::vector<Double2> Columns(const Panel& panel) {
    // Opposite points never quite meet, so that every column keeps both.
    const double half = panel.width / 2, corner = std::min({panel.corner, half - 1e-4, panel.height / 2 - 1e-4});
    const int steps = corner > 0 ? ArcSteps(pi / 2, corner, panel.detail) : 0;
    std::vector<Double2> columns;
    for (int i = 0; i <= steps; ++i) {
        const double angle = steps ? pi / 2 * i / steps : 0;
        columns.push_back({-half + corner * (1 - std::cos(angle)), panel.height / 2 - corner * (1 - std::sin(angle))});
    }
    const double straight = panel.width - 2 * corner;
    const int cuts = ArcSteps(straight / panel.radius, panel.radius, panel.detail / 4);
    for (int i = 1; i < cuts; ++i) columns.push_back({-half + corner + straight * i / cuts, panel.height / 2});
    for (int i = steps; i >= 0; --i) columns.push_back({-columns[i].x, columns[i].y});
    return columns;
}

// From the flat plate to the hull: x runs round it, y up along it, z outwards.
class Hull {
public:
    explicit Hull(const Panel& panel) : panel(panel), lean(panel.lean * degrees) {}

    Body::Vertex Place(const Double3& at, const Double3& normal) const {
        const double radius = panel.radius - at.y * std::sin(lean), angle = at.x / radius;
        const Double3 beside(std::cos(angle), 0, -std::sin(angle)), out(std::sin(angle), 0, std::cos(angle));
        const Double3 along = Double3::up * std::cos(lean) - out * std::sin(lean);
        const Double3 away = out * std::cos(lean) + Double3::up * std::sin(lean);
        const Double3 foot = out * radius + Double3::up * (panel.middle + at.y * std::cos(lean));
        return {foot + away * at.z, beside * normal.x + along * normal.y + away * normal.z};
    }

private:
    const Panel& panel;
    double lean;
};

// The rim runs along the lower ends of all columns and back along the upper ones.
void AddFace(Body& body, const Hull& hull, const Trace& rim, double z, bool front) {
    const auto count = std::uint32_t(rim.vertices.size());
    Trace across;
    for (std::uint32_t i = 0; i < count / 2; ++i) {
        across.vertices.emplace_back();
        if (i) across.spans.push_back(front ? Trace::Span{i, i - 1} : Trace::Span{i - 1, i});
    }
    const Trace ends{{{}, {}}, {{0, 1}}};
    body.AddGrid(across, ends, [&](std::uint32_t i, std::uint32_t upper) {
        const Double2 at = rim.vertices[upper ? count - 1 - i : i].at;
        return hull.Place({at.x, at.y, z}, {0, 0, front ? 1.0 : -1.0});
    });
}
}

Body Bend(const Panel& panel) {
    const Hull hull(panel);
    const std::vector<Double2> columns = Columns(panel);
    std::vector<CornerPath::Corner> corners;
    for (const Double2& column : columns) corners.push_back({{column.x, -column.y}});
    for (std::size_t i = columns.size(); i--;) corners.push_back({columns[i]});
    const CornerPath rim(corners, true, panel.detail, 180);

    const double depth = panel.thickness, edge = depth > thin ? std::min(depth / 3, panel.corner / 2) : 0;
    const Trace profile = CornerPath({{{0, 0}}, {{0, depth}, edge}, {{-edge, depth}}}, false, panel.detail).Draw();

    Body body;
    AddRim(body, rim, profile, [&](const Double3& at, const Double3& normal) { return hull.Place(at, normal); });
    AddFace(body, hull, rim.Draw(), 0, false);
    AddFace(body, hull, rim.Draw(edge), depth, true);
    return body;
}
