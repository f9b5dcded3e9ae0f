// Sheets that stand on rings of points and exist on the graphics card alone: a kernel sweeps every ring along
// a profile, another one joins neighbours to triangles, and the result is drawn without a mesh.
#pragma once

#include <array>

#include "engine/graphics/ExtraDraw.h"
#include "engine/graphics/shaders/ComputeShader.h"
#include "game/ships/aero/reentry/ComputeBufferList.h"

class SkirtMeshGenerator {
public:
    using Profile = std::vector<std::array<float, 2>>;  // outwards, and down

    // Quads by row, and in a row by point. The last point of a ring has no next one: its quads are skipped.
    static std::vector<int> BuildSkipQuads(const std::vector<int>& ringLengths, int rows);

    // The kernel "GenerateVertices" of the shader reads "basePoints" and "skirtPoints" and fills "meshPoints".
    // The drawing gets "MeshPoints" and "Indices". Nothing is drawn without a ring.
    template <class MeshPoint, class BasePoint>
    static void DrawSkirt(ComputeShader& shader, const std::vector<std::vector<BasePoint>>& rings,
                          const Profile& profile, ComputeBufferList& pool, ExtraDrawing drawing) {
        std::vector<BasePoint> points;
        std::vector<int> lengths;
        for (const auto& ring : rings) {
            points.insert(points.end(), ring.begin(), ring.end());
            lengths.push_back(int(ring.size()));
        }
        if (points.empty() || profile.size() < 2) return;
        shader.Set("basePoints", BufferPointer(pool.Fill(points)));
        const auto meshPoints = pool.GetBuffer(int(points.size() * profile.size()), sizeof(MeshPoint));
        Draw(shader, int(points.size()), BuildSkipQuads(lengths, int(profile.size()) - 1), profile, meshPoints, pool,
             std::move(drawing));
    }

    // The plain one, for effects without a kernel of their own
    struct SkirtBasePoint {
        Vector3 position{0}, sideDirection{0}, offset{0}, auxVector{0};
        Vector2 auxPair{0}, auxPair2{0};
        float distance = 0, auxValue = 0, auxValue2 = 0;
    };
    struct SkirtMeshPoint {
        Vector3 position{0}, offset{0};
        Vector2 auxPair{0};
        glm::vec4 uv{0};  // along the ring, down the profile from 0 to 1, and auxPair2
    };
    static_assert(sizeof(SkirtBasePoint) == 76 && sizeof(SkirtMeshPoint) == 48);
    static void DrawDefaultSkirt(const std::vector<std::vector<SkirtBasePoint>>& rings, const Profile& profile,
                                 ComputeBufferList& pool, ExtraDrawing drawing);

private:
    static void Draw(ComputeShader& shader, int pointCount, const std::vector<int>& skipQuads, const Profile& profile,
                     const BufferPointer& meshPoints, ComputeBufferList& pool, ExtraDrawing drawing);
};
