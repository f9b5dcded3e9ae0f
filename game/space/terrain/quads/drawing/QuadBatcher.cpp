/*
 * Keeps lists of chunks with 50 slots each and lends the slots to quads. For the ground, a slot's
 * number is both its slice in the chunk's texture arrays and its place in the chunk's combined
 * meshes, which are made when first asked for. Ground chunks are sorted into buckets by level,
 * while clouds have a single list. A chunk's origin is that of the quad that took it while empty,
 * and stays until it is empty again, because written corners count from it. After its release a
 * slot must not be used, as its chunk may be gone.
 */
#include "game/space/terrain/quads/drawing/QuadBatcher.h"

#include <algorithm>

#include "engine/graphics/Material.h"
#include "engine/graphics/textures/RenderTexture.h"
#include "game/space/environment/sky/SkyMaterials.h"
#include "game/space/planets/Planet.h"
#include "game/space/terrain/quads/TerrainRenderer.h"
#include "game/space/terrain/quads/drawing/QuadObjectPool.h"
#include "game/space/terrain/quads/meshes/TerrainQuadMeshData.h"
#include "game/space/terrain/quads/paint/GroundMaterials.h"
#include "game/space/terrain/quads/paint/TerrainTextureBaker.h"
#include "game/tools/settings/DevToggles.h"

namespace {
// Room is for one slot. Its indices are for all sub-meshes together, so the three of clouds share
// 384, which is 128 triangles.
constexpr SlotMesh::Room terrainRoom{.slots = QuadBatcher::SlicesPerChunk, .corners = 357, .indices = 2304},
    waterRoom{.slots = QuadBatcher::SlicesPerChunk, .corners = 81, .indices = 384},
    cloudRoom{.slots = QuadBatcher::SlicesPerChunk, .corners = 81, .indices = 384, .subMeshes = 3};

// Of a quad's length. Farther away from where they count from, corners would be rounded so that one sees it.
constexpr double farthest = 200;

// The lowest free slot of the first that has one, and may take it.
template <class T, class F>
std::pair<T&, int> Take(std::vector<std::unique_ptr<T>>& list, const Double3& origin, F mayTake) {
    // An empty one will do wherever it was, since its origin can still move. One in use needs a
    // free slot and the consent of mayTake.
    auto found = std::ranges::find_if(list, [&](const std::unique_ptr<T>& one) {
        return one->UsedCount() == 0 || (one->UsedCount() < QuadBatcher::SlicesPerChunk && mayTake(*one));
    });
    // The list holds pointers, so growing it doesn't move the chunks whose addresses quads keep.
    if (found == list.end()) found = list.insert(found, std::make_unique<T>());
    T& taken = **found;
    if (taken.UsedCount() == 0) taken.origin = origin;
    bool* const slot = std::ranges::find(taken.inUse, false);
    *slot = true;
    return {taken, int(slot - taken.inUse.begin())};
}

// Deletes only from the end. An empty one in the middle stays until it is taken again or all
// behind it have gone.
template <class T> void Release(std::vector<std::unique_ptr<T>>& list, T& of, int slot) {
    of.inUse[std::size_t(slot)] = false;
    while (list.size() > 1 && list.back()->UsedCount() == 0) list.pop_back();
}

template <class F> void ForEachMesh(const QuadBatcher::Chunk& chunk, F action) {
    for (const auto* mesh : {&chunk.terrainNear, &chunk.terrainFar, &chunk.oceanMesh})
        if (*mesh) action(**mesh);
}

std::string Grouped(int number) {
    const std::string digits = std::to_string(number);
    std::string text;
    for (std::size_t i = 0; i < digits.size(); ++i) {
        // A comma goes where a multiple of three digits is left: 1234567 gets one before its 2 and
        // one before its 5, which gives 1,234,567.
        if (i > 0 && (digits.size() - i) % 3 == 0) text += ',';
        text += digits[i];
    }
    return text;
}
}

QuadBatcher::QuadBatcher(const TerrainRenderer& terrain)
    : packTextures(DevToggles::packVirtualTexture && !DevToggles::skipGenerateTex),
      combineMeshes(DevToggles::combineChunkMeshes && !terrain.isOfMap && !terrain.overrideMaterial),
      terrain(terrain) {
    const auto prepare = [this](Material& material) {
        material.SetKeyword("PACKED_QUAD_TEX", packTextures);
        // Needs both switches, as ground and sea go into combined meshes only with a slot for
        // their textures.
        material.SetKeyword("COMBINED_QUAD_TEX", packTextures && combineMeshes);
    };
    terrain.ForEachGroundMaterial(prepare);
    if (terrain.waterMaterials) terrain.waterMaterials->ForEachMaterial(prepare);
}

QuadBatcher::~QuadBatcher() = default;

int QuadBatcher::Slots::UsedCount() const { return int(std::ranges::count(inUse, true)); }

// Ground

QuadBatcher::SlotRef QuadBatcher::AllocateSlot(int level, const Double3& origin) {
    // Level 5 goes to bucket 2; from level 14 on, all go to bucket 7.
    const int bucket = std::clamp(level / LevelsPerBucket, 0, BucketCount - 1);
    // A quarter of the planet's girth, halved with each level, is a quad's length. With a radius
    // of 1,000,000 m, a quad of level 10 is about 1,534 m long and may join a chunk whose origin
    // is less than about 307 km away.
    const double reach = farthest * terrain.planet->radius * pi / 2 / std::exp2(level);
    const auto [chunk, slice] = Take(buckets[std::size_t(bucket)], origin, [&](const Chunk& known) {
        return Double3::Distance(known.origin, origin) < reach;
    });
    // The arrays are made on first use and kept as long as the chunk, even if it empties and is
    // taken again.
    if (!chunk.diffuse) Prepare(chunk, bucket);
    // One in use means that this quad has just taken an empty chunk. Meshes it has from earlier
    // still hang at the old origin, so they move now, before new corners are written.
    if (chunk.UsedCount() == 1) ForEachMesh(chunk, [&](CombinedChunkMesh& mesh) { mesh.SetPosition(origin); });
    return {&chunk, slice};
}

void QuadBatcher::Prepare(Chunk& chunk, int bucket) const {
    const auto makeArray = [](TextureLayout layout) {
        layout.shape = TextureShape::Array;
        layout.depth = SlicesPerChunk;
        auto array = std::make_shared<RenderTexture>(layout);
        array->anisotropy = TerrainTextureBaker::anisotropy;
        return array;
    };
    chunk.bucket = bucket;
    chunk.diffuse = makeArray(TerrainTextureBaker::Layout());
    chunk.normal = makeArray(TerrainQuadMeshData::normalLayout);
    chunk.hills = makeArray(TerrainQuadMeshData::hillsLayout);
}

void QuadBatcher::ReleaseSlot(const SlotRef& slot) {
    if (!slot.chunk) return;
    // Comes before the release, which may delete the chunk. It also keeps the old triangles from
    // being drawn when another quad gets the slot.
    ClearSlot(slot);
    Release(buckets[std::size_t(slot.chunk->bucket)], *slot.chunk, slot.slice);
}

void QuadBatcher::ClearSlot(const SlotRef& slot) {
    ForEachMesh(*slot.chunk, [&](CombinedChunkMesh& mesh) { mesh.ClearSlot(slot.slice); });
}

void QuadBatcher::SetTextures(const SlotRef& slot, PropertyBlock& values) {
    values.Set("_DiffuseArray", slot.chunk->diffuse);
    values.Set("_NormalArray", slot.chunk->normal);
    values.Set("_HillsArray", slot.chunk->hills);
    values.Set("_SliceIndex", double(slot.slice));
}

CombinedChunkMesh& QuadBatcher::GetTerrainMesh(Chunk& chunk, bool far) {
    // A bucket spans two levels, so near and far quads can share a chunk. They differ in material,
    // hence two meshes over the same slots.
    std::unique_ptr<CombinedChunkMesh>& mesh = far ? chunk.terrainFar : chunk.terrainNear;
    if (mesh) return *mesh;
    PropertyBlock values;
    // One block serves the whole mesh, so the slice in it is just 0. The true one is in each
    // corner, where TerrainQuadRenderer::WriteBatchSlot puts it.
    SetTextures({&chunk}, values);
    const std::string name = "CombinedTerrain B" + std::to_string(chunk.bucket) + (far ? " Far" : " Near");
    mesh = std::make_unique<CombinedChunkMesh>(terrain, name, terrainRoom, std::vector{terrain.GroundMaterial(far)},
                                               std::move(values), QuadOrder::Ground);
    // A mesh made only now wasn't there when AllocateSlot moved the others.
    mesh->SetPosition(chunk.origin);
    return *mesh;
}

CombinedChunkMesh& QuadBatcher::GetOceanMesh(Chunk& chunk) {
    // Ask only for quads with a water mesh: making it reads the terrain's waterMaterials.
    if (chunk.oceanMesh) return *chunk.oceanMesh;
    PropertyBlock values;
    SetTextures({&chunk}, values);
    chunk.oceanMesh = std::make_unique<CombinedChunkMesh>(terrain, "CombinedOcean B" + std::to_string(chunk.bucket),
                                                          waterRoom, std::vector{terrain.waterMaterials->material},
                                                          std::move(values), QuadOrder::Water);
    chunk.oceanMesh->SetPosition(chunk.origin);
    return *chunk.oceanMesh;
}

// Clouds

QuadBatcher::CloudSlotRef QuadBatcher::AllocateCloudSlot(const Double3& origin) {
    // Distance doesn't matter here, so another cloud mesh is begun only when all slots of the
    // others are taken.
    const auto [cloudMesh, slot] = Take(cloudMeshes, origin, [](const CloudMesh&) { return true; });
    // The first quad of an emptied mesh moves it. One that isn't made yet gets its place from
    // GetCloudsMesh.
    if (cloudMesh.mesh && cloudMesh.UsedCount() == 1) cloudMesh.mesh->SetPosition(origin);
    return {&cloudMesh, slot};
}

void QuadBatcher::ReleaseCloudSlot(const CloudSlotRef& slot) {
    if (!slot.cloudMesh) return;
    if (slot.cloudMesh->mesh) slot.cloudMesh->mesh->ClearSlot(slot.slot);
    Release(cloudMeshes, *slot.cloudMesh, slot.slot);
}

CombinedChunkMesh& QuadBatcher::GetCloudsMesh(CloudMesh& cloudMesh) {
    if (cloudMesh.mesh) return *cloudMesh.mesh;
    std::vector<std::shared_ptr<Material>> materials;
    // One material for each sub-mesh, in the same order as CloudQuadRenderer::SetShown lists them
    // for a single quad.
    for (const TerrainUvRegion region : {TerrainUvRegion::Center, TerrainUvRegion::Top, TerrainUvRegion::Transition})
        materials.push_back(terrain.cloudMaterials->GetMaterial(region));
    cloudMesh.mesh = std::make_unique<CombinedChunkMesh>(terrain, "CombinedClouds", cloudRoom, std::move(materials),
                                                         PropertyBlock(), QuadOrder::Clouds);
    cloudMesh.mesh->SetPosition(cloudMesh.origin);
    return *cloudMesh.mesh;
}

// Meshes made later take the terrain's layer in their constructor.
void QuadBatcher::SetLayer(int layer) const {
    const auto set = [layer](CombinedChunkMesh& mesh) { mesh.SetLayer(layer); };
    for (const auto& bucket : buckets)
        for (const auto& chunk : bucket) ForEachMesh(*chunk, set);
    for (const auto& clouds : cloudMeshes)
        if (clouds->mesh) set(*clouds->mesh);
}

// Takes a bucket from 0 to 7. Room counts for each mesh that exists, drawn or not: a lone chunk
// with only its near mesh has room for 17,850 vertices and 38,400 triangles.
std::string QuadBatcher::Stats(int bucket) const {
    const std::string name = "Bucket " + std::to_string(bucket) + ": ";
    if (buckets[std::size_t(bucket)].empty()) return name + "empty";
    CombinedChunkMesh::Counts used, room;
    const auto add = [](CombinedChunkMesh::Counts& sum, const CombinedChunkMesh::Counts& more) {
        sum.subMeshes += more.subMeshes;
        sum.vertices += more.vertices;
        sum.triangles += more.triangles;
    };
    for (const auto& chunk : buckets[std::size_t(bucket)])
        ForEachMesh(*chunk, [&](const CombinedChunkMesh& mesh) { add(used, mesh.used()), add(room, mesh.room()); });
    return name + std::to_string(used.subMeshes) + " draw calls   verts " + Grouped(used.vertices) + " / " +
           Grouped(room.vertices) + "   tris " + Grouped(used.triangles) + " / " + Grouped(room.triangles);
}
