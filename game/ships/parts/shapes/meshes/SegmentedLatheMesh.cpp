/*
 * Turns a profile round the y axis into a textured surface, over a full circle or an arc, and
 * appends it to a mesh. SplitPointsForUVs relies on the distances from CalculateDistance, cuts the
 * profile where the texture changes and leaves one v range for each band; GenerateMesh reads both
 * lists. Each band has two rows of corners to itself, so that texture and normals can break at a
 * point.
 */
#include "game/ships/parts/shapes/meshes/SegmentedLatheMesh.h"

#include <algorithm>
#include <cmath>
#include <stdexcept>

#include "engine/graphics/MeshData.h"
#include "engine/math/Rotation.h"
#include "engine/shapes/ShapeObject.h"
#include "game/ships/parts/shapes/meshes/MeshHelper.h"

namespace {
using Point = SegmentedLatheMesh::Point;

// A full circle keeps its last direction though it repeats the first, because u is 0 at one and 1
// at the other.
std::vector<Vector2> Directions(float startAngle, float endAngle, int steps) {
    std::vector<Vector2> directions;
    for (int i = 0; i <= steps; ++i) {
        const double angle = (startAngle - 90 + (endAngle - startAngle) * double(i) / steps) * degrees;
        directions.emplace_back(std::cos(angle), std::sin(angle));
    }
    return directions;
}

// From the axis, and up
Vector2 FlatNormal(const Point& from, const Point& to) {
    // An upright wall gives (1, 0); one that narrows by 1 over a height of 1 gives about (0.71,
    // 0.71). A profile that runs down faces the axis.
    return Normalized(Vector2(to.height - from.height, from.width - to.width));
}

bool AreOne(const Point& a, const Point& b) {
    return std::abs(a.height - b.height) < 1e-5f && std::abs(a.width - b.width) < 1e-5f;
}

struct Row {
    Point point;
    Vector2 normal;
    float v;
};

class Lathe {
public:
    // Steps are rounded up: 72 degrees with 12 radialSegments give 2.4, so 3; the 1e-3 keeps a
    // tiny float excess from adding a step. The room is made only here, so AddBand may be called
    // no more than bands times.
    Lathe(const SegmentedLatheMesh::Settings& settings, std::size_t bands, float widest, MeshData& mesh)
        : settings(settings),
          steps(int(std::ceil((settings.endAngle - settings.startAngle) / 360 * settings.radialSegments - 1e-3f))),
          directions(Directions(settings.startAngle, settings.endAngle, steps)),
          widest(widest),
          mesh(mesh),
          next(mesh.positions.size()) {
        const std::size_t all = next + bands * 2 * directions.size();
        mesh.positions.resize(all);
        mesh.normals.resize(all);
        mesh.coordinates[0].resize(all);
        mesh.coordinates[1].resize(all);
        mesh.subMeshes.resize(std::max<std::size_t>(mesh.subMeshes.size(), 1));
    }

    void AddBand(const Row& low, const Row& high) {
        const auto first = std::uint32_t(next);
        const glm::vec4 sheets = Sheets(low, high);
        AddRow(low, sheets);
        AddRow(high, sheets);
        // Two points in one place still take up their rows, but get no triangles.
        if (!AreOne(low.point, high.point)) AddTriangles(first, low.point.width > 0, high.point.width > 0);
    }

private:
    // The outside is put together from sheets that go on from band to band, as those of Turn.cpp.
    glm::vec4 Sheets(const Row& low, const Row& high) const {
        const float length = std::hypot(high.point.height - low.point.height, high.point.width - low.point.width);
        if (high.point.height <= low.point.height || length <= 0.3f || high.v <= low.v) return glm::vec4(0);
        // The v range tells how tall the whole texture is: a length of 1 over v from 0 to 0.5
        // stands for 2, or 2.5 after metre, which makes round(1.5625) = 2 rows of 1.25. A widest
        // of 1.2 gives a radius of 1.5 and 4 * round(2.36) = 8 columns.
        const float height = length / (high.v - low.v) / MeshHelper::metre, radius = widest / MeshHelper::metre;
        const float columns = 4 * std::max(1.0f, std::round(radius * float(pi) / 2));
        const float rows = std::max(1.0f, std::round(height / 1.6f));
        return {columns, rows, 2 * float(pi) * radius / columns, height / rows};
    }
    void AddRow(const Row& row, const glm::vec4& sheets) {
        const Rect &a = settings.uvRect[0], &b = settings.uvRect[1];
        const float va = a.y + a.height * row.v, vb = b.y + b.height * row.v;
        for (std::size_t i = 0; i < directions.size(); ++i, ++next) {
            const Vector2 way = directions[i];
            const float u = float(i) / float(steps);
            mesh.positions[next] = {way.x * row.point.width, row.point.height, way.y * row.point.width};
            mesh.normals[next] = {way.x * row.normal.x, row.normal.y, way.y * row.normal.x};
            mesh.coordinates[0][next] = {1 + a.x + a.width * u, va, 1 + b.x + b.width * u, vb};
            mesh.coordinates[1][next] = sheets;
        }
    }
    // At the axis, one of both triangles has no area.
    void AddTriangles(std::uint32_t low, bool lowIsWide, bool highIsWide) {
        // Holds because AddBand writes the high row straight after the low one.
        const auto high = low + std::uint32_t(directions.size());
        std::vector<std::uint32_t>& triangles = mesh.subMeshes[0];
        for (std::uint32_t i = 0; i < std::uint32_t(steps); ++i) {
            if (lowIsWide)
                for (const std::uint32_t corner : {low + i, high + i, low + i + 1}) triangles.push_back(corner);
            if (highIsWide)
                for (const std::uint32_t corner : {low + i + 1, high + i, high + i + 1}) triangles.push_back(corner);
        }
    }

    const SegmentedLatheMesh::Settings& settings;
    // Has to be declared before directions, whose initializer reads it.
    const int steps;
    const std::vector<Vector2> directions;
    const float widest;
    MeshData& mesh;
    std::size_t next;
};
}

void SegmentedLatheMesh::GenerateMesh(const Settings& settings, const ShapeMaterial& material, MeshData& mesh) const {
    if (points.size() < 2) return;
    // Taken before the Lathe enlarges the mesh, so that Cover gets the first of the new corners.
    const std::size_t first = mesh.positions.size(), bands = points.size() - 1;
    std::vector<Vector2> normals;
    for (std::size_t i = 0; i < bands; ++i) normals.push_back(FlatNormal(points[i], points[i + 1]));

    // One radius for the whole profile keeps the columns from changing in number between bands.
    const float widest = std::ranges::max(points, {}, &Point::width).width;
    Lathe lathe(settings, bands, widest, mesh);
    for (std::size_t i = 0; i < bands; ++i) {
        const FloatRange uv = i < segments.size() ? segments[i] : FloatRange{};
        const bool smooth = points[i].smoothNormals;
        // The lower point's flag decides for both ends of the band. Normals (1, 0) and (0.71,
        // 0.71) average to about (0.92, 0.38); the ends of the profile have no neighbour and keep
        // their own.
        const Vector2 low = smooth && i > 0 ? Normalized(normals[i - 1] + normals[i]) : normals[i];
        const Vector2 high = smooth && i + 1 < bands ? Normalized(normals[i] + normals[i + 1]) : normals[i];
        lathe.AddBand({points[i], low, uv.start}, {points[i + 1], high, uv.end});
    }
    Cover(mesh, material, first);
}

void SegmentedLatheMesh::CalculateDistance() {
    for (std::size_t i = 1; i < points.size(); ++i)
        points[i].distance = points[i - 1].distance +
                             std::hypot(points[i].height - points[i - 1].height, points[i].width - points[i - 1].width);
}

// Walks along profile and splits at once: whatever ends first ends the next band.
void SegmentedLatheMesh::SplitPointsForUVs(std::span<const Split> splits) {
    if (points.size() < 2) return;
    std::vector<Point> cut{points.front()};
    std::vector<FloatRange> bands;
    std::size_t next = 1, split = 0;
    // Points at 0, 2 and 3 with splits ending at 1 and 3 give the bands 0 to 1, 1 to 2 and 2 to 3;
    // the second takes the first half of its split's uv.
    while (next < points.size()) {
        const Point &from = points[next - 1], &to = points[next];
        const float before = cut.back().distance;
        if (split == splits.size() && to.distance > before)
            throw std::out_of_range("the texture of a profile ends before the profile does");
        // Once the splits are used up, only points that add no distance get here, and they use the
        // last split again.
        const auto& [distance, uv] = splits[std::min(split, splits.size() - 1)];
        const float end = std::min(to.distance, distance.end);
        const auto share = [](float at, float start, float end) {
            return end > start ? std::clamp((at - start) / (end - start), 0.0f, 1.0f) : 0;
        };
        const auto uvAt = [&](float at) {
            return std::lerp(uv.start, uv.end, share(at, distance.start, distance.end));
        };
        const float t = share(end, from.distance, to.distance);
        cut.push_back(
            {std::lerp(from.height, to.height, t), std::lerp(from.width, to.width, t), to.smoothNormals, end});
        bands.push_back({uvAt(before), uvAt(end)});
        // end is a copy of one of the two limits, so the exact comparison works. Where both limits
        // meet, both move on in one pass.
        if (end == to.distance) ++next;
        if (end == distance.end && split < splits.size()) ++split;
    }
    // Only now, since from and to refer into points; a throw above leaves both lists as they were.
    points = std::move(cut);
    segments = std::move(bands);
}

// Makes the surface face the other side, as normals and triangles follow the direction of the
// profile. Distances then fall along it, so splitting has to come before.
void SegmentedLatheMesh::Reverse() {
    std::ranges::reverse(points);
    std::ranges::reverse(segments);
}
