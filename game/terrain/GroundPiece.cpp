#include "game/terrain/GroundPiece.h"

#include "engine/graphics/MeshData.h"
#include "engine/math/Triangulation.h"
#include "engine/physics/contacts/GroundShape.h"
#include "game/terrain/grid/GridSimplifier.h"

const GroundPiece::Result& GroundPiece::Get() {
    std::call_once(once, [this] {
        result = Make(id.GetCoords(quadCount), *ground);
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
    const double edge = GridSimplifier::EdgeOf(quad, ground.radius);
    const auto points = GridSimplifier::SimplifyGrid(
        edge, QuadHeightSampler::View(cells),
        [&](int, int, const TerrainBuildVertex& sample) { mesh->positions.push_back(sample.position); });
    mesh->subMeshes.push_back(Triangulate(points));
    piece.mesh = mesh;
    piece.shape = std::make_shared<GroundShape>(piece.mesh);
    return piece;
}
