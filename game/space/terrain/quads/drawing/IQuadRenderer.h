// What a quad of a tree is drawn by: ground or clouds. The quad decides when, its renderer what.
#pragma once

struct Bounds;
struct Double3;
struct EdgeLods;
struct QuadCoords;

class IQuadRenderer {
public:
    virtual ~IQuadRenderer() = default;

    virtual void BuildMeshDataAsync(const QuadCoords& quad) = 0;  // on a worker; `quad` lives as long as we do
    enum class State { Building, Ready, Failed };
    virtual State state() const = 0;  // ready: all that is needed to draw it is there

    // Once it is ready
    virtual const Bounds& bounds() const = 0;               // metres from the planet's middle
    virtual const Double3& horizonPoint() const = 0;        // while this point is hidden by the planet, all of it is
    virtual void ApplyTriangles(const EdgeLods& lods) = 0;  // fits its sides to coarser neighbours
    virtual void SetShown(bool shown) = 0;
    virtual void SetUnderClouds(bool) {}  // false: so near that none throws a shadow on it
    virtual void SetLayer(int layer) = 0;
    virtual void ReleaseObject() = 0;  // its quarters are drawn now
};
