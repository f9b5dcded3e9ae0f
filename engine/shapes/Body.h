// The bodies that recipes are made of. All are closed where they can be seen, with outward normals.
#pragma once

#include <optional>

#include <glm/vec4.hpp>

#include "engine/math/Rotation.h"
#include "engine/shapes/CornerPath.h"

struct Body {
    struct Vertex {
        Double3 position, normal;
        // On round bodies, for patterns. x, y: tiles, four round it and as high as wide; z, w: 0 to 1 round it and from
        // foot to top. All u are 1 more than that: 0 says that there are none. Bodies with rounded corners have z and
        // w.
        glm::vec4 coordinates{0};
    };
    std::vector<Vertex> vertices;
    std::vector<std::uint32_t> triangles;
    // That the skin is put together from: columns, rows, width and height of one. None: it is of one piece. Their seams
    // lie where z and w of the coordinates reach the next column or row.
    glm::vec4 sheets{0};

    void AddTriangle(std::uint32_t a, std::uint32_t b, std::uint32_t c);  // nothing when it has no area
    // Every span of one path swept along every span of the other. vertex(i, j) sits where both cross.
    template <class F> void AddGrid(const Trace& along, const Trace& around, F vertex);
    void Transform(const Matrix4& place);  // mirror images stay solid
};

// About the vertical axis; degrees from z towards x.
struct TurnedBody {
    std::vector<CornerPath::Corner> profile;  // radius, height
    Detail detail;
    double from = 0, to = 360;
    int sides = 0;                    // 0: round. Else corners lie on the circle...
    std::optional<double> roundness;  // ...or flats do, and corners are rounded by this share of the radius
    bool flat = false;                // facets
};
Body Turn(const TurnedBody& body);
Body Ball(double radius, double halfHeight, int sides, const Detail& detail);

// An outline in x and y, from one z to another, with rounded edges.
struct Prism {
    std::vector<CornerPath::Corner> outline;
    double from, to, edge;
    Detail detail;
    double edgeAngle = CornerPath::sharpest;
};
Body Extrude(Prism prism);

// A plate bent round a hull: its middle sits on the given radius and height, leaning in.
struct Panel {
    double width, height, thickness, corner;
    double radius, middle, lean;  // lean in degrees
    Detail detail;
};
Body Bend(const Panel& panel);

// Round pipes with round bends; square ones with mitred corners.
struct PathCorner {
    Double3 at;
    double radius = 0;
};
Body Pipe(double radius, const std::vector<PathCorner>& path, const Detail& detail);
Body Beam(double halfWidth, const std::vector<Double3>& path);

// A flat band on the ground along a path of x and z.
Body Strip(double height, double width, const std::vector<Double2>& path);

// Halls along x: straight walls from the foot up to the spring, above them a half circle in 18 flats.
struct Arch {
    double from, to, radius, spring, foot = 0;
};
Body Vault(const Arch& arch);
Body VaultWithin(const Arch& arch);               // only what is seen from inside
Body Hoop(const Arch& arch, double innerRadius);  // a band of it

template <class F> void Body::AddGrid(const Trace& along, const Trace& around, F vertex) {
    const auto base = std::uint32_t(vertices.size()), width = std::uint32_t(around.vertices.size());
    for (std::uint32_t i = 0; i < along.vertices.size(); ++i)
        for (std::uint32_t j = 0; j < width; ++j) vertices.push_back(vertex(i, j));
    for (const Trace::Span& a : along.spans)
        for (const Trace::Span& b : around.spans) {
            const std::uint32_t low = base + a.from * width, high = base + a.to * width;
            AddTriangle(low + b.from, low + b.to, high + b.to);
            AddTriangle(low + b.from, high + b.to, high + b.from);
        }
}
