// Lets quads share textures, a slice each, and be drawn together, as one mesh: both are switches for developers. The
// picture is the same with and without.
#pragma once

#include <array>
#include <memory>
#include <vector>

#include "game/terrain/quads/drawing/CombinedChunkMesh.h"

class RenderTexture;

class QuadBatcher {
public:
    static constexpr int BucketCount = 8, LevelsPerBucket = 2;  // so quads of a size lie together
    static constexpr int SlicesPerChunk = 50;

    explicit QuadBatcher(const TerrainRenderer& terrain);
    ~QuadBatcher();
    const bool packTextures, combineMeshes;

    struct Chunk {
        int bucket;
        bool far;
        std::shared_ptr<RenderTexture> diffuse, normal;
        std::array<bool, SlicesPerChunk> slotInUse{};
        std::unique_ptr<CombinedChunkMesh> terrainMesh, oceanMesh;  // the sea only where there is some
    };
    struct SlotRef {
        Chunk* chunk = nullptr;  // none: no slot
        int slice = 0;
    };
    SlotRef AllocateSlot(int level, bool far);
    void ReleaseSlot(const SlotRef& slot);  // chunks without quads go
    static void SetTextures(const SlotRef& slot, PropertyBlock& values);

    // In the combined meshes
    void Show(const SlotRef& slot, const TerrainQuadMeshData& quad);  // again when its triangles have changed
    static void Hide(const SlotRef& slot);
    void Update() const;  // once a frame
    void SetLayer(int layer) const;
    int ChunkCount() const { return int(chunks.size()); }

private:
    Chunk& AddChunk(int bucket, bool far);
    template <class F> void ForEachMesh(F action) const;

    const TerrainRenderer& terrain;
    std::vector<std::unique_ptr<Chunk>> chunks;
};
