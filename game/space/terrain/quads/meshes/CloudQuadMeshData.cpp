/*
 * Lays an even grid of corners on the ball of the clouds' height, sorts its triangles into
 * sub-meshes by region and finds its horizon point; the corners' regions are kept, so that new
 * triangles for other neighbours can be sorted the same way.
 */
#include "game/space/terrain/quads/meshes/CloudQuadMeshData.h"

#include "engine/graphics/Mesh.h"
#include "game/space/planets/Planet.h"
#include "game/space/terrain/heights/TerrainProjection.h"
#include "game/space/terrain/quads/meshes/HorizonPoint.h"
#include "game/space/terrain/quads/meshes/QuadTriangulation.h"
#include "game/space/terrain/quads/meshes/RegionTriangleSplitter.h"

CloudQuadMeshData::CloudQuadMeshData(const QuadCoords& quad, const Planet& planet, double hiddenRadius) {
    constexpr int last = QuadTriangulation::width - 1;
    const double radius = planet.radius + planet.clouds.height;
    origin = quad.trPosition.normalized() * radius;
    MeshData data;
    for (int y = 0; y <= last; ++y)
        for (int x = 0; x <= last; ++x) {
            const Double3 up = TerrainProjection::ToQuadSurfaceDirection(quad, double(x) / last, double(y) / last);
            // The large numbers cancel out in doubles before the result becomes a Vector3, so
            // corners keep their precision far from the planet's middle.
            data.positions.push_back(Vector3(up * radius - origin));
            data.normals.push_back(up);
            regions.push_back(
                RegionTriangleSplitter::GetRegion(data.normals.back(), planet.clouds.biPolarBlendSizeDegrees));
        }
    data.subMeshes = RegionTriangleSplitter::Split(regions, QuadTriangulation::GetTriangles({}));
    // Has to come before the mesh is made, as the move there takes the positions away.
    horizonPoint = HorizonPoint(quad.trPosition, origin, data.positions, hiddenRadius);
    mesh = std::make_shared<Mesh>(std::move(data));
}

void CloudQuadMeshData::ApplyTriangles(const EdgeLods& lods) const {
    mesh->SetTriangles(RegionTriangleSplitter::Split(regions, QuadTriangulation::GetTriangles(lods)));
}
