/*
 * Ties the materials of a planet's ground, sea and clouds to its quad tree. Initialize makes the
 * tree only if there are heights, terrain data and running graphics; without it RunUpdate and
 * SyncLoad do nothing. RunUpdate normally takes the tree one step further, while SyncLoad drives
 * it through LoadOn over several frames and holds RunUpdate off by `isLoading`. Both work from the
 * same `viewPosition`.
 */
#include "game/terrain/quads/TerrainRenderer.h"

#include <chrono>
#include <limits>

#include "engine/frame/Frame.h"
#include "engine/graphics/Graphics.h"
#include "engine/graphics/Renderer.h"
#include "engine/window/Window.h"
#include "game/environment/sky/AtmosphereSettings.h"
#include "game/environment/sky/SkyMaterials.h"
#include "game/environment/sky/SkyMeshes.h"
#include "game/planets/Planet.h"
#include "game/terrain/heights/HeightGenerator.h"
#include "game/terrain/heights/TerrainGlobalData.h"
#include "game/terrain/quads/TerrainQuadTree.h"
#include "game/terrain/textures/TerrainProperties.h"

COMPONENT(TerrainRenderer)

namespace {
constexpr double longestStep = 0.05;  // seconds that a blocking load takes from each frame

// Of each biome: both tints of its first material, both of its second.
std::vector<glm::vec4> TintsOf(const TerrainGlobalData& definition) {
    std::vector<glm::vec4> tints;
    for (const BiomeData* biome : definition.GetBiomes()) {
        const BiomeGroundData& ground = biome->ground;
        // A biome without a second layer repeats its first, so each fills four entries: the biome
        // at index 2 starts at entry 8.
        for (const GroundLayerRef& layer : {ground.layerA, ground.UsesLayerB() ? ground.layerB : ground.layerA}) {
            // A negative index becomes huge through the cast, fails the test below and gets the
            // default textures.
            const std::size_t index = std::size_t(layer.IndexIn(definition));
            const GroundTexData textures =
                index < definition.groundLayers.size() ? definition.groundLayers[index].closeTex : GroundTexData();
            tints.push_back(textures.tintA.Linear());
            tints.push_back(textures.tintB.Linear());
        }
    }
    return tints;
}

std::shared_ptr<Material> MakeGround(Planet& planet) {
    const auto material = std::make_shared<Material>("TerrainGround");
    material->name = planet.name + " Ground";
    SetTerrainProperties(*material, *planet.terrainData, planet.radius);
    material->Set("_Radius", planet.radius);
    material->Set("_BiomeTints", TintsOf(*planet.terrainData));
    material->Set("_LightColorGradient", AtmosphereSettings::LightFor(planet, false, false));
    material->SetKeyword("WATER", planet.hasOceans);
    if (planet.hasOceans) WaterMaterials::ApplyOceanProperties(*material, planet, false);
    return material;
}
}

// Both are defined here, where TerrainQuadTree is a complete type, as destroying the tree needs
// it.
TerrainRenderer::TerrainRenderer() = default;
TerrainRenderer::~TerrainRenderer() = default;

void TerrainRenderer::Initialize(int on, Planet& of, bool map, std::shared_ptr<Material>) {
    layer = on;
    planet = &of;
    // On the map only the layer and the planet are set: no materials and no tree.
    if (map) return;
    if (of.hasOceans) waterMaterials = std::make_shared<WaterMaterials>(of, false);
    if (of.hasClouds) cloudMaterials = std::make_shared<CloudMaterials>(of);
    const HeightGenerator* generator = of.hasTerrain ? HeightGenerator::Of(of) : nullptr;
    // Comes after the sea and cloud materials, so a planet without usable heights still has those.
    if (!generator || !generator->sampler() || !of.terrainData || !Graphics::IsRunning()) return;
    heights = generator->sampler();
    groundMaterial = MakeGround(of);
    terrainTree = std::make_unique<TerrainQuadTree>(*this, of);
}

void TerrainRenderer::InstantiateBaseQuads(CancelToken) {
    if (terrainTree && Frame::drawing) terrainTree->BuildBaseQuads();
}

bool TerrainRenderer::IsDrawn() const { return terrainTree && terrainTree->IsDrawn(); }
int TerrainRenderer::QuadCount() const { return terrainTree ? terrainTree->QuadCount() : 0; }

// Needs cloudMaterials, and is meant to run once: RunUpdate calls it only while `clouds` is empty.
void TerrainRenderer::AddClouds() {
    const auto look = [&](TerrainUvRegion region) { return cloudMaterials->GetMaterial(region); };
    clouds = SkyMeshes::AddDrawing(
        *quadsHolder, "Clouds", SkyMeshes::Ball(planet->clouds.biPolarBlendSizeDegrees),
        {look(TerrainUvRegion::Center), look(TerrainUvRegion::Top), look(TerrainUvRegion::Transition)},
        planet->radius + planet->clouds.height);
    clouds->object().layer = layer;
}

void TerrainRenderer::SetLayer(int on) {
    // Kept as well as passed on, because clouds that are added later take their layer from here.
    layer = on;
    if (clouds) clouds->object().layer = on;
    if (terrainTree)
        for (const auto& [id, quad] : terrainTree->quadsById) quad->renderer.SetLayer(on);
}

void TerrainRenderer::ForEachGroundMaterial(const std::function<void(Material&)>& action) const {
    if (groundMaterial) action(*groundMaterial);
}

void TerrainRenderer::RunUpdate(const Double3& position, const Double3&, double) {
    // While SyncLoad is at work it alone moves the tree on.
    if (!terrainTree || !Frame::drawing || isLoading) return;
    // Has to be set before LoadOn, which takes the view from this member.
    viewPosition = position;
    terrainTree->BuildBaseQuads();
    // No time exceeds infinity, so this returns only when the tree has nothing left to do.
    if (Window::IsHidden()) LoadOn(std::numeric_limits<double>::infinity());  // a script wants its picture now
    else terrainTree->Update(position);
    // Clouds wait for the ground, so they don't appear before the root quads are ready.
    if (IsDrawn() && cloudMaterials && !clouds) AddClouds();
}

bool TerrainRenderer::LoadOn(double seconds) {
    using Clock = std::chrono::steady_clock;
    const auto start = Clock::now();
    // The time is checked only after a round, so at least one Update runs and a long round may
    // overstep the limit. True means that work is left. Without root quads Update returns false
    // and this ends at once.
    while (terrainTree->Update(viewPosition)) {
        Tasks::FinishWork();
        if (std::chrono::duration<double>(Clock::now() - start).count() > seconds) return true;
    }
    return false;
}

Task<> TerrainRenderer::SyncLoad() {
    const Ref<TerrainRenderer> self = *this;  // the planet may be unloaded meanwhile
    if (!terrainTree || !Frame::drawing) co_return;
    // The loop tests `self` and the tree again after each frame it waits for, since either may
    // have gone in between. With 0.05 seconds a frame, 0.2 seconds of work spread over about four
    // frames.
    isLoading = true;
    while (self && self->terrainTree && self->LoadOn(longestStep)) co_await NextFrame();
    if (self) self->isLoading = false;
}

void TerrainRenderer::DestroyTerrain() {
    // Without the tree RunUpdate returns early, so neither ground nor clouds are made again by it.
    terrainTree = nullptr;
    if (clouds) clouds->object().Destroy();
}
