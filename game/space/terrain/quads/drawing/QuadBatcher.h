// Hands out slots in which quads share textures and are drawn together, as one mesh: both are switches for developers.
// The picture is the same with and without.
#pragma once

#include <array>
#include <memory>
#include <vector>

#include "game/space/terrain/quads/drawing/CombinedChunkMesh.h"

class RenderTexture;

class QuadBatcher {
public:
    static constexpr int BucketCount = 8, LevelsPerBucket = 2;  // so quads of a size lie together
    static constexpr int SlicesPerChunk = 50;

    explicit QuadBatcher(const TerrainRenderer& terrain);
    ~QuadBatcher();
    const bool packTextures, combineMeshes;  // of the ground, only those that share textures

    // Taken from the lowest on, so that those at the end of a list empty and go. The first one stays.
    struct Slots {
        std::array<bool, SlicesPerChunk> inUse{};
        Double3 origin;  // what combined meshes count from: where the first quad is
        int UsedCount() const;
    };

    // For quads of the ground: textures in arrays, a slice each
    struct Chunk : Slots {
        int bucket = 0;
        std::shared_ptr<RenderTexture> diffuse, normal, hills;
        std::unique_ptr<CombinedChunkMesh> terrainNear, terrainFar, oceanMesh;  // none before they are needed
    };
    struct SlotRef {
        Chunk* chunk = nullptr;  // none: no slot
        int slice = 0;
    };
    SlotRef AllocateSlot(int level, const Double3& origin);
    void ReleaseSlot(const SlotRef& slot);
    static void ClearSlot(const SlotRef& slot);  // in the combined meshes: its quad is hidden
    static void SetTextures(const SlotRef& slot, PropertyBlock& values);
    CombinedChunkMesh& GetTerrainMesh(Chunk& chunk, bool far);
    CombinedChunkMesh& GetOceanMesh(Chunk& chunk);

    // For quads of clouds
    struct CloudMesh : Slots {
        std::unique_ptr<CombinedChunkMesh> mesh;
    };
    struct CloudSlotRef {
        CloudMesh* cloudMesh = nullptr;  // none: no slot
        int slot = 0;
    };
    CloudSlotRef AllocateCloudSlot(const Double3& origin);
    void ReleaseCloudSlot(const CloudSlotRef& slot);
    CombinedChunkMesh& GetCloudsMesh(CloudMesh& cloudMesh);

    void SetLayer(int layer) const;
    std::string Stats(int bucket) const;  // what its meshes draw, of what they have room for

private:
    template <class T> using List = std::vector<std::unique_ptr<T>>;
    void Prepare(Chunk& chunk, int bucket) const;

    const TerrainRenderer& terrain;
    std::array<List<Chunk>, BucketCount> buckets;
    List<CloudMesh> cloudMeshes;
};
