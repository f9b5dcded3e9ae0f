/*
 * Deals out slices of shared texture arrays to quads and gathers their meshes into one for the
 * ground and one for the water of each chunk. AllocateSlot finds or makes a chunk that fits level
 * and distance, SetTextures binds its arrays, Show and Hide enter a quad in the combined meshes or
 * take it out, and Update passes such changes on. A slot's chunk pointer holds until ReleaseSlot
 * frees the last slice of that chunk.
 */
#include "game/terrain/quads/drawing/QuadBatcher.h"

#include <algorithm>

#include "engine/graphics/Material.h"
#include "engine/graphics/textures/RenderTexture.h"
#include "game/environment/sky/SkyMaterials.h"
#include "game/settings/DevToggles.h"
#include "game/terrain/quads/paint/GroundMaterials.h"
#include "game/terrain/quads/meshes/TerrainQuadMeshData.h"
#include "game/terrain/quads/TerrainRenderer.h"
#include "game/terrain/quads/paint/TerrainTextureBaker.h"

// A combined mesh has one set of textures for all its quads, so meshes are combined only where
// textures are packed. packTextures must stay declared before combineMeshes, which reads it.
QuadBatcher::QuadBatcher(const TerrainRenderer& terrain)
    : packTextures(DevToggles::packVirtualTexture && !DevToggles::skipGenerateTex),
      combineMeshes(packTextures && DevToggles::combineChunkMeshes && !terrain.isOfMap),
      terrain(terrain) {
    const auto prepare = [this](Material& material) {
        material.SetKeyword("PACKED_QUAD_TEX", packTextures);
        material.SetKeyword("COMBINED_QUAD_TEX", combineMeshes);
    };
    terrain.ForEachGroundMaterial(prepare);
    if (terrain.waterMaterials) terrain.waterMaterials->ForEachMaterial(prepare);
}

QuadBatcher::~QuadBatcher() = default;

// Textures

QuadBatcher::SlotRef QuadBatcher::AllocateSlot(int level, bool far) {
    // Two levels share a bucket: 4 and 5 give 2, and from 14 on all give the last, 7.
    const int bucket = std::clamp(level / LevelsPerBucket, 0, BucketCount - 1);
    const auto take = [](Chunk& chunk) {
        // Needs a free slice: without one, find would return the end and the write would go past
        // the array.
        bool* const slot = std::ranges::find(chunk.slotInUse, false);
        *slot = true;
        return SlotRef{&chunk, int(slot - chunk.slotInUse.begin())};
    };
    for (const auto& chunk : chunks)
        if (chunk->bucket == bucket && chunk->far == far && std::ranges::count(chunk->slotInUse, false) > 0)
            return take(*chunk);
    return take(AddChunk(bucket, far));
}

QuadBatcher::Chunk& QuadBatcher::AddChunk(int bucket, bool far) {
    const auto makeArray = [](TextureLayout layout) {
        layout.shape = TextureShape::Array;
        layout.depth = SlicesPerChunk;
        auto array = std::make_shared<RenderTexture>(layout);
        array->anisotropy = TerrainTextureBaker::anisotropy;
        return array;
    };
    // Held by pointer, so a chunk stays where it is when the vector grows, and the slots that
    // point to it stay valid.
    Chunk& chunk = *chunks.emplace_back(std::make_unique<Chunk>(Chunk{.bucket = bucket, .far = far}));
    chunk.diffuse = makeArray(TerrainTextureBaker::layout);
    chunk.normal = makeArray(TerrainQuadMeshData::normalLayout);
    return chunk;
}

void QuadBatcher::ReleaseSlot(const SlotRef& slot) {
    if (!slot.chunk) return;
    // Comes before the chunk may go. The combined mesh keeps only pointers to the quad's data, so
    // the quad must outlive this call.
    Hide(slot);
    slot.chunk->slotInUse[std::size_t(slot.slice)] = false;
    if (std::ranges::count(slot.chunk->slotInUse, true) == 0)
        std::erase_if(chunks, [&](const auto& chunk) { return chunk.get() == slot.chunk; });
}

void QuadBatcher::SetTextures(const SlotRef& slot, PropertyBlock& values) {
    values.Set("_DiffuseArray", slot.chunk->diffuse);
    values.Set("_NormalArray", slot.chunk->normal);
    values.Set("_SliceIndex", double(slot.slice));
}

// Meshes

void QuadBatcher::Show(const SlotRef& slot, const TerrainQuadMeshData& quad) {
    Chunk& chunk = *slot.chunk;
    const auto add = [&](std::unique_ptr<CombinedChunkMesh>& all, const Mesh& mesh, const auto& material) {
        if (!all) {
            PropertyBlock values;
            // Slice 0 is only a filler: the block serves all quads of the chunk, and each brings
            // its slot number in its corners.
            SetTextures({&chunk, 0}, values);
            all = std::make_unique<CombinedChunkMesh>(terrain, material, std::move(values));
        }
        all->SetSlot(slot.slice, mesh, quad);
    };
    add(chunk.terrainMesh, *quad.terrainMesh, terrain.GroundMaterial(chunk.far));
    if (quad.waterMesh) add(chunk.oceanMesh, *quad.waterMesh, terrain.waterMaterials->material);
}

void QuadBatcher::Hide(const SlotRef& slot) {
    for (const auto* mesh : {&slot.chunk->terrainMesh, &slot.chunk->oceanMesh})
        if (*mesh) (*mesh)->ClearSlot(slot.slice);
}

template <class F> void QuadBatcher::ForEachMesh(F action) const {
    for (const auto& chunk : chunks)
        for (const auto* mesh : {&chunk->terrainMesh, &chunk->oceanMesh})
            if (*mesh) action(**mesh);
}

void QuadBatcher::Update() const {
    ForEachMesh([](CombinedChunkMesh& mesh) { mesh.Update(); });
}
void QuadBatcher::SetLayer(int layer) const {
    ForEachMesh([layer](CombinedChunkMesh& mesh) { mesh.SetLayer(layer); });
}
