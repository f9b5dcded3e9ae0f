/*
 * Fills the buffers for a skirt by two kernels and draws them. The first kernel makes a vertex for
 * each pair of ring point and profile row, the second makes the indices of the quads between rows.
 * Both are told the same point count, which ties the indices to the layout of the vertices.
 */
#include "game/ships/aero/reentry/SkirtMeshGenerator.h"

std::vector<int> SkirtMeshGenerator::BuildSkipQuads(const std::vector<int>& ringLengths, int rows) {
    std::vector<int> flags;
    for (int row = 0; row < rows; ++row)
        for (const int length : ringLengths) {
            flags.resize(flags.size() + length, 0);
            // An empty ring has no last point; without the check, it would overwrite the flag of
            // the ring before it. Lengths 3 and 2 give 0 0 1 0 1 for each row.
            if (length > 0) flags.back() = 1;
        }
    return flags;
}

void SkirtMeshGenerator::Draw(ComputeShader& shader, int pointCount, const std::vector<int>& skipQuads,
                              const Profile& profile, const BufferPointer& meshPoints, ComputeBufferList& pool,
                              ExtraDrawing drawing) {
    std::vector<glm::vec4> rows;
    for (const auto& [outwards, down] : profile) rows.emplace_back(outwards, down, 0, 0);
    shader.Set("pointCount", pointCount);
    shader.Set("skirtPointCount", int(profile.size()));
    shader.Set("skirtPoints", rows);
    shader.Set("meshPoints", meshPoints);
    shader.Run("GenerateVertices", pointCount, int(profile.size()));

    static ComputeShader indexGenerator("SkirtIndices");
    const int quadCount = int(skipQuads.size());
    // Six corners for every quad, skipped ones included: 5 points and 3 profile rows make 10 quads
    // and 60 indices.
    const BufferPointer indices = pool.GetBuffer(quadCount * 6, sizeof(int));
    indexGenerator.Set("pointCount", pointCount);
    indexGenerator.Set("quadCount", quadCount);
    indexGenerator.Set("skipQuad", BufferPointer(pool.Fill(skipQuads)));
    indexGenerator.Set("indices", indices);
    indexGenerator.Run("GenerateIndices", quadCount);

    drawing.values.Set("MeshPoints", meshPoints);
    drawing.values.Set("Indices", indices);
    drawing.corners = quadCount * 6;
    ExtraDraw(std::move(drawing));
}

void SkirtMeshGenerator::DrawDefaultSkirt(const std::vector<std::vector<SkirtBasePoint>>& rings, const Profile& profile,
                                          ComputeBufferList& pool, ExtraDrawing drawing) {
    static ComputeShader shader("DefaultSkirt");
    DrawSkirt<SkirtMeshPoint>(shader, rings, profile, pool, std::move(drawing));
}
