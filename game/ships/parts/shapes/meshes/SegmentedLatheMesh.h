// A surface of revolution: a profile swept over an arc. Between each two of its points lies a band with a piece of
// texture and normals of its own, so that seams and hard edges fall between bands.
// Degrees from -z over +x; lengths as the part counts them.
#pragma once

#include <span>
#include <vector>

#include "engine/math/Rect.h"

struct MeshData;
struct ShapeMaterial;

struct FloatRange {
    float start = 0, end = 1;
};

class SegmentedLatheMesh {
public:
    struct Point {
        float height = 0, width = 0;  // along and from the axis
        bool smoothNormals = false;   // the band that begins here goes over softly into its neighbours
        float distance = 0;           // along the profile; see CalculateDistance
    };
    std::vector<Point> points;         // the lowest first: then the outside looks away from the axis
    std::vector<FloatRange> segments;  // across the texture, one for each band; else each band shows all of it

    // What it covers, and of each of the two channels for patterns which part
    struct Settings {
        int radialSegments = 48;  // of a full turn
        float startAngle = 0, endAngle = 360;
        Rect uvRect[2] = {{0, 0, 1, 1}, {0, 0, 1, 1}};
    };
    void GenerateMesh(const Settings& settings, const ShapeMaterial& material, MeshData& mesh) const;  // adds to it

    // Texture by the length of the profile. Splits follow each other and end where the profile ends.
    void CalculateDistance();
    struct Split {
        FloatRange distance, uv;
    };
    void SplitPointsForUVs(std::span<const Split> splits);
    float Length() const { return points.empty() ? 0 : points.back().distance; }

    void Reverse();  // turns it inside out
};
