/*
 * Extrudes a flat outline into a plate with optionally rounded edges. Extrude first settles the
 * direction of the outline and the size of the edge, then leads a profile round it for the rim and
 * closes it with two faces. Rim and faces are drawn from the same path and edge, which is what
 * makes them meet.
 */
#include <algorithm>

#include "engine/shapes/Rim.h"

namespace {
// From back to front: x is how far outside the inmost rim, y how far along.
Trace EdgeProfile(double from, double to, double edge, const Detail& detail) {
    if (edge <= 0) return CornerPath({{{0, from}}, {{0, to}}}, false, detail).Draw();
    // The ends lie inwards by the edge, just where the faces begin.
    return CornerPath({{{-edge, from}}, {{0, from}, edge}, {{0, to}, edge}, {{-edge, to}}}, false, detail).Draw();
}

void AddFace(Body& body, const std::vector<Double2>& polygon, const std::vector<std::uint32_t>& triangles, double z,
             bool front) {
    const auto base = std::uint32_t(body.vertices.size());
    for (const Double2& at : polygon) body.vertices.push_back({{at.x, at.y, z}, {0, 0, front ? 1.0 : -1.0}});
    // Swapping two corners turns the triangles of the back face round.
    for (std::size_t i = 0; i < triangles.size(); i += 3)
        body.AddTriangle(base + triangles[i], base + triangles[i + (front ? 1 : 2)],
                         base + triangles[i + (front ? 2 : 1)]);
}

}

Body Extrude(Prism prism) {
    // Normals lie right of the path, so a clockwise outline would have them pointing inwards.
    if (CornerPath::TwiceArea(prism.outline) < 0) std::reverse(prism.outline.begin(), prism.outline.end());
    const CornerPath outline(prism.outline, true, prism.detail, prism.edgeAngle);
    const bool isSharp = prism.detail.isAfar && prism.edge < prism.detail.stray;
    // Both edges must fit into the thickness: 0.08 on a plate of 0.1 becomes 0.05.
    const double edge = isSharp ? 0 : std::min(prism.edge, (prism.to - prism.from) / 2);
    const Trace profile = EdgeProfile(prism.from, prism.to, edge, prism.detail);

    Body body;
    AddRim(body, outline, profile, [](const Double3& at, const Double3& normal) { return Body::Vertex{at, normal}; });

    std::vector<Double2> face;
    for (const Trace::Vertex& vertex : outline.Draw(edge).vertices) face.push_back(vertex.at);
    const auto triangles = Triangulate(face);
    AddFace(body, face, triangles, prism.from, false);
    AddFace(body, face, triangles, prism.to, true);
    return body;
}
