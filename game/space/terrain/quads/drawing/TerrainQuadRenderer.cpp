/*
 * Takes a piece of ground from building to drawing. A worker makes the mesh data, and the bake
 * batcher is asked for the colours, which arrive through TakePainting. The quad is then drawn with
 * objects from the pool or in the combined meshes of its chunk. If it is to be shown before its
 * colours are there, that is only noted and done when they come. A texture slot, once taken, is
 * kept until the renderer is destroyed, even while the quad is hidden.
 */
#include "game/space/terrain/quads/drawing/TerrainQuadRenderer.h"

#include "engine/graphics/Renderer.h"
#include "engine/graphics/textures/CopyPixels.h"
#include "engine/graphics/textures/RenderTexture.h"
#include "engine/log/Log.h"
#include "engine/tasks/Task.h"
#include "game/space/environment/sky/SkyMaterials.h"
#include "game/space/planets/Planet.h"
#include "game/space/terrain/heights/TerrainGlobalData.h"
#include "game/space/terrain/quads/TerrainQuadTree.h"
#include "game/space/terrain/quads/TerrainRenderer.h"
#include "game/space/terrain/quads/paint/GroundMaterials.h"
#include "game/tools/settings/DevToggles.h"

TerrainQuadRenderer::TerrainQuadRenderer(TerrainQuadTree& tree, int level)
    : tree(tree), terrain(tree.terrain), level(level), far(level < tree.closeLevel) {}

TerrainQuadRenderer::~TerrainQuadRenderer() {
    // The worker shares the Build, so it can finish without us. The flag only spares it work that
    // it hasn't begun.
    if (build) build->isUnwanted = true;
    tree.bakeBatcher.Remove(*this);
    // Has to come before ReleaseSlot, which may delete the chunk whose meshes are cleared here.
    TerrainQuadRenderer::ReleaseObject();
    tree.batcher.ReleaseSlot(textureSlot);
}

const TerrainQuadRenderer& TerrainQuadRenderer::Of(const TerrainQuad& quad) {
    return static_cast<const TerrainQuadRenderer&>(*quad.renderer);
}

void TerrainQuadRenderer::BuildMeshDataAsync(const QuadCoords& quad) {
    build = std::make_shared<Build>();
    const Planet& planet = *terrain.planet;
    const SeaLook sea = !planet.hasOceans ? SeaLook::None : far || terrain.isOfMap ? SeaLook::Painted : SeaLook::Water;
    // The task captures no pointer to this renderer, which may be gone before it runs.
    Tasks::OnWorker([build = build, quad, ground = terrain.ground(), sea,
                     strength = planet.terrainData->globalHeightNormalStrength] {
        if (build->isUnwanted) return;
        try {
            build->data.emplace(quad, *ground, sea, strength);
            // Set after the data is complete: whoever sees Ready may read it without a lock.
            build->state = State::Ready;
        } catch (const std::exception& problem) {
            Log::Error(std::string("A piece of ground can't be made: ") + problem.what());
            build->state = State::Failed;
        }
    });
    needsPainting = !DevToggles::skipGenerateTex;
    if (needsPainting) tree.bakeBatcher.Enqueue(*this, quad);
}

TerrainQuadRenderer::State TerrainQuadRenderer::state() const {
    // While the tree loads, built quads count as ready without colours, except at level 0. After
    // that, each waits for its painting.
    if (isBuilt()) return needsPainting && (!tree.isLoading || level == 0) ? State::Building : State::Ready;
    return build ? build->state.load() : State::Failed;
}

const Bounds& TerrainQuadRenderer::bounds() const {
    // Worked out at the first call, which must wait until the data is built, and then kept.
    if (box.IsEmpty()) {
        const Bounds& mesh = meshData().terrainMesh->bounds();
        box.Add(meshData().origin + mesh.lowest);
        box.Add(meshData().origin + mesh.highest);
    }
    return box;
}

void TerrainQuadRenderer::ApplyTriangles(const EdgeLods& lods) {
    // The number is 1 at closeLevel and 0 one level above it: with a closeLevel of 8, level 10
    // gives 3.
    meshData().ApplyTriangles(lods, level - tree.closeLevel + 1);
    // If the quad isn't in the batch now, this stays set until it is next written there.
    hasNewCorners = true;
    if (isInBatch) WriteBatchSlot();
}

void TerrainQuadRenderer::TakePainting(std::shared_ptr<const Texture> diffuse) {
    diffuseTexture = std::move(diffuse);
    // Has to be cleared before SetShown, which would otherwise put the showing off again.
    needsPainting = false;
    // Reads the mesh data, so the ground must be built by now. It also comes before SetShown,
    // which goes by the slot to choose how to draw.
    if (tree.batcher.packTextures) MoveToSlot();
    if (isShownWhenPainted) SetShown(true);
}

void TerrainQuadRenderer::MoveToSlot() {
    textureSlot = tree.batcher.AllocateSlot(level, meshData().origin);
    const auto& [chunk, slice] = textureSlot;
    CopySlice(*diffuseTexture, 0, *chunk->diffuse, slice);
    CopySlice(*meshData().normalTexture, 0, *chunk->normal, slice);
    CopySlice(*meshData().hillsTexture, 0, *chunk->hills, slice);
    // The quad's own textures are let go, as the arrays now hold copies. From here on the picture
    // is found only with its slice.
    diffuseTexture = chunk->diffuse;
    build->data->normalTexture = build->data->hillsTexture = nullptr;
}

TerrainPicture TerrainQuadRenderer::picture() const { return {diffuseTexture, textureSlot.slice}; }

// Drawn by itself

const std::shared_ptr<Material>& TerrainQuadRenderer::GroundMaterial() const {
    // The first that fits wins. Deep sea therefore comes before cloudless, and far quads take no
    // notice of isUnderClouds.
    if (terrain.overrideMaterial) return terrain.overrideMaterial;
    const GroundMaterials& known = *terrain.groundMaterials;
    if (meshData().isDeepSea && !terrain.isOfMap) return known.DeepSea(far);
    if (!far && !isUnderClouds && !terrain.isOfMap) return known.cloudless();
    return meshData().isDry ? known.Get({.far = far}) : terrain.GroundMaterial(far);
}
const std::shared_ptr<Material>& TerrainQuadRenderer::WaterMaterial() const {
    return isUnderClouds ? terrain.waterMaterials->material : terrain.waterMaterials->cloudless;
}

void TerrainQuadRenderer::CreateObject() {
    ground = Present(meshData().terrainMesh, GroundMaterial(), QuadOrder::Ground);
    if (meshData().waterMesh) water = Present(meshData().waterMesh, WaterMaterial(), QuadOrder::Water);
}

void TerrainQuadRenderer::SetUnderClouds(bool isUnder) {
    if (std::exchange(isUnderClouds, isUnder) == isUnder) return;
    // Objects that aren't made yet get the right material in CreateObject.
    if (ground) ground->Get<Renderer>()->materials = {GroundMaterial()};
    if (water) water->Get<Renderer>()->materials = {WaterMaterial()};
}

Ref<SceneObject> TerrainQuadRenderer::Present(const std::shared_ptr<Mesh>& mesh,
                                              const std::shared_ptr<Material>& material, QuadOrder order) {
    PropertyBlock values;
    meshData().SetRelief(values);
    if (textureSlot.chunk) QuadBatcher::SetTextures(textureSlot, values);
    else if (diffuseTexture) values.Set("_Diffuse", diffuseTexture);
    return tree.objectPool.Get(terrain, meshData().origin, mesh, {material}, std::move(values), order);
}

void TerrainQuadRenderer::SetShown(bool shown) {
    // Hiding also calls off a showing that still waits for the colours.
    isShownWhenPainted = shown && needsPainting;
    if (isShownWhenPainted) return;
    // Without a texture slot the quad is drawn by objects of its own, even if combineMeshes is on.
    if (tree.batcher.combineMeshes && textureSlot.chunk) return ShowInBatch(shown);
    if (!ground && shown) CreateObject();
    for (const Ref<SceneObject>& object : {ground, water})
        if (object) object->SetActive(shown);
}

void TerrainQuadRenderer::ReleaseObject() {
    isShownWhenPainted = false;
    if (isInBatch) ShowInBatch(false);
    for (Ref<SceneObject>* object : {&ground, &water}) {
        if (*object) tree.objectPool.Release(**object);
        *object = {};
    }
}

void TerrainQuadRenderer::SetLayer(int layer) {
    for (const Ref<SceneObject>& object : {ground, water})
        if (object) object->layer = layer;
}

// Drawn with others

void TerrainQuadRenderer::ShowInBatch(bool shown) {
    if (std::exchange(isInBatch, shown) == shown) return;
    if (shown) WriteBatchSlot();
    else QuadBatcher::ClearSlot(textureSlot);
}

void TerrainQuadRenderer::WriteBatchSlot() {
    const auto& [chunk, slice] = textureSlot;
    const auto write = [&](CombinedChunkMesh& all, const Mesh& mesh) {
        // Corners written earlier still hold, because the chunk's origin can't move while this
        // quad has a slot in it.
        if (hasNewCorners) {
            MeshData quad = mesh.data();  // with what is the quad's own
            // All quads of the mesh share one property block, so what differs between them goes
            // into each corner: two directions of the frame and, as the last number, the slice.
            quad.colours.assign(quad.positions.size(), glm::vec4(meshData().frame.along.ToVector3(), 0));
            quad.coordinates[3].assign(quad.positions.size(), glm::vec4(meshData().frame.across.ToVector3(), slice));
            all.SetSlotVertices(slice, std::move(quad), meshData().origin);
        }
        all.SetSlotIndices(slice, mesh.data().subMeshes);
    };
    write(tree.batcher.GetTerrainMesh(*chunk, far), *meshData().terrainMesh);
    if (meshData().waterMesh) write(tree.batcher.GetOceanMesh(*chunk), *meshData().waterMesh);
    // Reset only after both meshes are written; if it were done after the ground, the sea would
    // miss its corners.
    hasNewCorners = false;
}
