/*
 * Builds arched halls, bands of them and flat strips. The arches share one outline from Line,
 * drawn in x and y, which is extruded or swept along z and then turned by AlongX. Strip instead
 * joins two offset copies of one path.
 */
#include <algorithm>

#include "engine/shapes/Body.h"

namespace {
constexpr int flats = 24;

// From the right foot over the top to the left foot.
std::vector<CornerPath::Corner> Line(const Arch& arch, double radius) {
    std::vector<CornerPath::Corner> line;
    // Without a wall the arc's own ends are the feet, and another corner there would repeat them.
    if (arch.spring > arch.foot) line.push_back({{radius, arch.foot}});
    for (int i = 0; i <= flats; ++i) {
        // Steps of 7.5 degrees with corners on the circle, so flats lie a little inside: at radius
        // 3 their middles are at 2.994.
        const Double2 at = Double2(radius, 0).Rotate(pi * i / flats);
        line.push_back({at + Double2(0, arch.spring)});
    }
    if (arch.spring > arch.foot) line.push_back({{-radius, arch.foot}});
    return line;
}

// Drawn along z, turned to run along x.
Body AlongX(Body body) {
    // Swaps x and z, which is a mirroring; Body::Transform reorders the triangles to match.
    body.Transform(Matrix4(glm::dmat3(0, 0, 1, 0, 1, 0, 1, 0, 0)));
    return body;
}
}

Body Vault(const Arch& arch) { return AlongX(Extrude({Line(arch, arch.radius), arch.from, arch.to, 0, 1, 0})); }

Body Hoop(const Arch& arch, double innerRadius) {
    std::vector<CornerPath::Corner> line = Line(arch, arch.radius), inner = Line(arch, innerRadius);
    // Out along the outer line and back along the inner one makes a single outline round the band.
    line.insert(line.end(), inner.rbegin(), inner.rend());
    return AlongX(Extrude({line, arch.from, arch.to, 0, 1, 0}));
}

Body VaultWithin(const Arch& arch) {
    std::vector<CornerPath::Corner> line = Line(arch, arch.radius);
    // The other direction makes the surface face inwards. Nothing closes the floor or the ends.
    std::reverse(line.begin(), line.end());
    const Trace around = CornerPath(line, false, 1, 0).Draw();
    const Trace along = CornerPath({{{0, arch.from}}, {{0, arch.to}}}, false, 1).Draw();
    Body body;
    body.AddGrid(along, around, [&](std::uint32_t i, std::uint32_t j) {
        const auto& [at, normal] = around.vertices[j];
        return Body::Vertex{{at.x, at.y, along.vertices[i].at.y}, {normal.x, normal.y, 0}};
    });
    return AlongX(std::move(body));
}

Body Strip(double height, double width, const std::vector<Double2>& path) {
    std::vector<CornerPath::Corner> corners;
    for (const Double2& at : path) corners.push_back({at});
    const CornerPath middle(corners, false, 1, 180);
    // Both come from the same path, and AddGrid pairs their vertices by index, so they must have
    // equally many.
    const Trace sides[] = {middle.Draw(-width / 2), middle.Draw(width / 2)};  // right, left
    const Trace across{{{}, {}}, {{0, 1}}};
    Body body;
    body.AddGrid(sides[0], across, [&](std::uint32_t i, std::uint32_t side) {
        const Double2 at = sides[side].vertices[i].at;
        return Body::Vertex{{at.x, height, at.y}, Double3::up};
    });
    return body;
}
