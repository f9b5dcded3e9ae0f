/*
 * Samples the heights of one quad and turns them into a mesh and a shape for collisions, once per
 * piece: threads that call Get meanwhile wait for the same result.
 */
#include "game/space/terrain/GroundPiece.h"

#include "engine/graphics/MeshData.h"
#include "engine/physics/contacts/GroundShape.h"
#include "game/space/terrain/grid/QuadGrid.h"
#include "game/space/terrain/quads/meshes/QuadTriangulation.h"

const GroundPiece::Result& GroundPiece::Get() {
    std::call_once(once, [this] {
        result = Make(id.GetCoords(quadCount), *ground);
        // The sampler is needed no more. Ready comes last, after the result is whole.
        ground = nullptr;
        ready = true;
    });
    return result;
}

GroundPiece::Result GroundPiece::Make(const QuadCoords& quad, const HeightSampler& ground) {
    QuadHeightSampler::Cells cells;
    Result piece;
    piece.place = QuadHeightSampler::SampleGrid(quad, ground, false, cells);
    const auto mesh = std::make_shared<MeshData>();
    for (const TerrainBuildVertex& sample : cells) mesh->positions.push_back(sample.position);
    mesh->subMeshes.push_back(QuadTriangulation::Make(QuadHeightSampler::width, {}));
    piece.mesh = mesh;
    piece.shape = std::make_shared<GroundShape>(piece.mesh);
    return piece;
}
