/*
 * Makes the mesh of one quad on a worker and shows it through a scene object that is created when
 * first needed. The Build is shared between renderer and job, so either may end first. Its atomic
 * state is the handover: meshData may be read only after Ready is seen, which bounds, CreateObject
 * and SetShown(true) rely on.
 */
#include "game/terrain/quads/TerrainQuadRenderer.h"

#include "engine/graphics/Renderer.h"
#include "engine/log/Log.h"
#include "engine/tasks/Task.h"
#include "game/environment/sky/SkyMaterials.h"
#include "game/planets/Planet.h"
#include "game/settings/DevToggles.h"
#include "game/terrain/heights/TerrainGlobalData.h"
#include "game/terrain/quads/GroundMaterials.h"
#include "game/terrain/quads/TerrainRenderer.h"

TerrainQuadRenderer::~TerrainQuadRenderer() {
    // A job that hasn't begun returns at once; one that is running finishes into the Build, which
    // its own pointer keeps alive.
    if (build) build->isUnwanted = true;
    if (sceneObject) sceneObject->Destroy();
}

void TerrainQuadRenderer::BuildMeshDataAsync(const QuadCoords& quad) {
    build = std::make_shared<Build>();
    const Planet& planet = *terrain.planet;
    const SeaLook sea = !planet.hasOceans ? SeaLook::None : far || terrain.isOfMap ? SeaLook::Painted : SeaLook::Water;
    // Captures copies and never `this`, because the renderer may be gone when the job runs.
    Tasks::OnWorker([build = build, quad, ground = terrain.ground(), sea,
                     strength = planet.terrainData->globalHeightNormalStrength] {
        if (build->isUnwanted) return;
        try {
            build->data.emplace(quad, *ground, sea, strength);
            // Set only after `data` is filled, so whoever sees Ready finds it complete.
            build->state = State::Ready;
        } catch (const std::exception& problem) {
            Log::Error(std::string("A piece of ground can't be made: ") + problem.what());
            build->state = State::Failed;
        }
    });
}

TerrainQuadRenderer::State TerrainQuadRenderer::state() const {
    // A finished mesh without its colours still counts as Building, unless textures are skipped
    // altogether.
    if (isBuilt()) return diffuseTexture || DevToggles::skipGenerateTex ? State::Ready : State::Building;
    return build ? build->state.load() : State::Failed;
}

const Bounds& TerrainQuadRenderer::bounds() const {
    // Worked out at the first call and kept. Needs a finished mesh, whose own bounds count from
    // `origin`.
    if (box.IsEmpty()) {
        const Bounds& mesh = meshData().terrainMesh->bounds();
        box.Add(meshData().origin + mesh.lowest);
        box.Add(meshData().origin + mesh.highest);
    }
    return box;
}

void TerrainQuadRenderer::CreateObject() {
    sceneObject = terrain.quadsHolder->AddChild("Quad");
    sceneObject->layer = terrain.layer;
    sceneObject->transform.SetLocalPosition(meshData().origin);
    sceneObject->Add<Renderer>([&](Renderer& renderer) {
        renderer.mesh = meshData().terrainMesh;
        renderer.castsShadows = false;
    });
    ApplyMaterials();
    if (meshData().waterMesh) CreateWater();
}

void TerrainQuadRenderer::CreateWater() {
    SceneObject& water = sceneObject->AddChild("Water");
    water.layer = terrain.layer;
    water.Add<Renderer>([&](Renderer& renderer) {
        renderer.mesh = meshData().waterMesh;
        renderer.materials = {terrain.waterMaterials->material};
        renderer.castsShadows = false;
        PropertyBlock block;
        meshData().SetRelief(block);
        renderer.SetBlock(std::move(block));
    });
}

void TerrainQuadRenderer::ApplyMaterials() {
    // Colours that arrive before the object exists aren't lost: CreateObject calls this again.
    if (!sceneObject) return;
    Renderer& renderer = *sceneObject->Get<Renderer>();
    // The second argument is true in just the cases where BuildMeshDataAsync chose
    // SeaLook::Painted, so the two conditions must change together.
    renderer.materials = {terrain.groundMaterials->Get(far, (far || terrain.isOfMap) && terrain.planet->hasOceans)};
    PropertyBlock block;
    meshData().SetRelief(block);
    if (diffuseTexture) block.Set("_Diffuse", diffuseTexture);
    renderer.SetBlock(std::move(block));
}

void TerrainQuadRenderer::SetShown(bool shown) {
    // Hiding a quad that was never shown creates nothing.
    if (!sceneObject && shown) CreateObject();
    if (sceneObject) sceneObject->SetActive(shown);
}

void TerrainQuadRenderer::SetLayer(int layer) {
    if (!sceneObject) return;
    sceneObject->layer = layer;
    for (SceneObject* water : sceneObject->children()) water->layer = layer;
}
