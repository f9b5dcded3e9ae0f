// A piece of a planet's layer of clouds: an even grid. Its shader works out where tiles lie from the way to each
// corner, so there are no seams.
#pragma once

#include <memory>
#include <vector>

#include "engine/math/Double3.h"

class Mesh;
class Planet;
enum class TerrainUvRegion;
struct EdgeLods;
struct QuadCoords;

struct CloudQuadMeshData {
    CloudQuadMeshData(const QuadCoords& quad, const Planet& planet, double hiddenRadius);
    void ApplyTriangles(const EdgeLods& lods) const;  // fits the sides to coarser neighbours

    Double3 origin;                        // what the corners count from: metres from the planet's middle
    std::shared_ptr<Mesh> mesh;            // normals point straight up; a sub-mesh for each region
    std::vector<TerrainUvRegion> regions;  // of each corner
    Double3 horizonPoint;                  // see HorizonPoint.h
};
