/*
 * Ties one planet's ground and cloud trees to their materials, the frame loop and loading.
 * Initialize makes what the planet needs, and the trees get their faces from InstantiateBaseQuads
 * or RunUpdate. Each frame RunUpdate moves the view through both trees, and PrepareDrawing then
 * hands light, clouds and detail offsets to the shared materials. SyncLoad instead works in steps
 * between frames, from the stored viewPosition; while it runs, isLoading keeps RunUpdate away from
 * the trees.
 */
#include "game/space/terrain/quads/TerrainRenderer.h"

#include <algorithm>
#include <chrono>

#include <nlohmann/json.hpp>

#include "engine/frame/Frame.h"
#include "engine/graphics/Graphics.h"
#include "engine/graphics/Material.h"
#include "engine/scene/AtStart.h"
#include "engine/window/Window.h"
#include "game/space/environment/sky/AtmosphereSettings.h"
#include "game/space/environment/sky/PlanetSky.h"
#include "game/space/environment/sky/SkyMaterials.h"
#include "game/space/planets/Planet.h"
#include "game/space/terrain/heights/HeightGenerator.h"
#include "game/space/terrain/heights/TerrainGlobalData.h"
#include "game/space/terrain/quads/TerrainQuadTree.h"
#include "game/space/terrain/quads/drawing/TerrainQuadRenderer.h"
#include "game/space/terrain/quads/paint/GroundMaterials.h"
#include "game/space/terrain/quads/paint/TerrainGenMaterials.h"
#include "game/space/terrain/textures/GroundRuntime.h"
#include "game/tools/driving/GameState.h"

COMPONENT(TerrainRenderer)

namespace {
constexpr double shortestStep = 0.05, longestStep = 0.5;  // seconds that a blocking load takes from each frame

constexpr int hidesClouds = 3040;             // the sea, seen from below: it is drawn after them
constexpr double wavesRepeat = 7 * 23 * 110;  // metres: whole tiles of all three
// Holds each living renderer: the constructor enters it and the destructor takes it out, so the
// pointers never outlive their objects.
std::vector<TerrainRenderer*> instances;

// For scripts: how much ground is drawn of each planet, and how.
AT_START {
    GameState::Add("ground", [](Json& answer) {
        answer = Json::object();
        for (const TerrainRenderer* terrain : instances)
            if (terrain->groundMaterials && !terrain->isOfMap)
                answer[terrain->planet->name] = {{"quads", terrain->QuadCount()},
                                                 {"mode", int(terrain->planet->terrainData->viewMode)},
                                                 {"batches", terrain->BatchStats()}};
    });
};
}

TerrainRenderer::TerrainRenderer() { instances.push_back(this); }
TerrainRenderer::~TerrainRenderer() { std::erase(instances, this); }

TerrainRenderer& TerrainRenderer::AddTo(SceneObject& owner, SceneObject& holder, int layer, Planet& planet, bool map) {
    TerrainRenderer& terrain = owner.AddChild("Terrain Loader").Add<TerrainRenderer>();
    terrain.quadsHolder = holder;
    terrain.Initialize(layer, planet, map, nullptr);
    return terrain;
}

// Water and cloud materials are made even without graphics, but trees are not. A planet that
// should have terrain but lacks its sampler or data gets no tree at all, not even for clouds.
void TerrainRenderer::Initialize(int on, Planet& of, bool map, std::shared_ptr<Material> material) {
    layer = on;
    planet = &of;
    isOfMap = map;
    overrideMaterial = std::move(material);
    if (of.hasOceans && !map) waterMaterials = std::make_shared<WaterMaterials>(of, false);
    if (of.hasClouds && !map) cloudMaterials = std::make_shared<CloudMaterials>(of);
    if (!Graphics::IsRunning()) return;
    const HeightGenerator* generator = of.hasTerrain ? HeightGenerator::Of(of) : nullptr;
    if (generator && generator->sampler() && of.terrainData) {
        // Has to be set before the tree is made, whose constructor reads the lowest height through
        // ground().
        heights = generator->sampler();
        terrainGenerationMaterials = std::make_shared<TerrainGenMaterials>(of, map);
        groundMaterials = std::make_shared<GroundMaterials>(of, map);
        terrainTree = std::make_unique<TerrainQuadTree>(*this, of);
    } else if (of.hasTerrain) return;
    if (cloudMaterials) cloudTree = std::make_unique<TerrainQuadTree>(*this, of, true);
}

// Ground comes before clouds, which LoadOn relies on. The pointers hold only until DestroyTerrain.
std::vector<TerrainQuadTree*> TerrainRenderer::Trees() const {
    std::vector<TerrainQuadTree*> trees;
    for (const auto* tree : {&terrainTree, &cloudTree})
        if (*tree) trees.push_back(tree->get());
    return trees;
}

void TerrainRenderer::InstantiateBaseQuads(CancelToken) {
    if (!Frame::drawing) return;
    for (TerrainQuadTree* tree : Trees()) tree->BuildBaseQuads();
}

bool TerrainRenderer::IsDrawn() const {
    const auto trees = Trees();
    // With no trees all_of would be true, so that case is ruled out first.
    return !trees.empty() && std::ranges::all_of(trees, &TerrainQuadTree::IsDrawn);
}
int TerrainRenderer::QuadCount() const { return terrainTree ? terrainTree->QuadCount() : 0; }

std::vector<std::string> TerrainRenderer::BatchStats() const {
    std::vector<std::string> lines;
    for (int i = 0; terrainTree && terrainTree->batcher.combineMeshes && i < QuadBatcher::BucketCount; ++i)
        lines.push_back(terrainTree->batcher.Stats(i));
    return lines;
}

void TerrainRenderer::SetLayer(int on) {
    layer = on;
    for (TerrainQuadTree* tree : Trees()) tree->SetLayer(on);
}

// The first case that fits wins: the override, the deep floor, then the cloudless material for
// near quads outside the map. Otherwise the sea is painted on if the planet has oceans and the
// quad is far or on the map. Without an override, groundMaterials has to exist.
const std::shared_ptr<Material>& TerrainRenderer::GroundMaterial(bool far, bool isDeep, bool isUnderClouds) const {
    if (overrideMaterial) return overrideMaterial;
    if (isDeep) return groundMaterials->deepFloor();
    if (!far && !isUnderClouds && !isOfMap) return groundMaterials->cloudless();
    return groundMaterials->Get({far, (far || isOfMap) && planet->hasOceans});
}

void TerrainRenderer::ForEachGroundMaterial(const std::function<void(Material&)>& action) const {
    if (groundMaterials) groundMaterials->ForEachMaterial(action);
}

void TerrainRenderer::SetDebugView(const Planet& planet, ViewMode mode) {
    // Kept with the planet's data as well as set in the materials, as the script answer above
    // reads it from there.
    if (planet.terrainData) planet.terrainData->viewMode = mode;
    for (const TerrainRenderer* terrain : instances)
        if (terrain->planet == &planet && terrain->groundMaterials) terrain->groundMaterials->SetDebugView(mode);
}

std::array<TerrainPicture, 6> TerrainRenderer::RootPictures() const {
    std::array<TerrainPicture, 6> pictures;
    // Before the faces are drawn baseQuads() may be empty, so the pictures stay without texture
    // until then.
    if (terrainTree && terrainTree->IsDrawn())
        for (std::size_t i = 0; i < 6; ++i)
            pictures[i] = TerrainQuadRenderer::Of(*terrainTree->baseQuads()[i]).picture();
    return pictures;
}

void TerrainRenderer::PrepareDrawing(const SkyView& view, const Rotation& turn) {
    if (Trees().empty()) return;
    Planet& body = *planet;
    const auto light = [&](Material& material) {
        AtmosphereSettings::SetPropertiesOf(body, material, view);
        // One direction in two frames: undoing the planet's turn gives it along the ground's axes,
        // the other stays along the scene's.
        material.Set("_LightDir", Inverse(turn) * view.dirToSun);
        material.Set("_LightDir_World", view.dirToSun);
        view.SetLight(material);
    };
    ForEachGroundMaterial(light);
    if (waterMaterials) waterMaterials->ForEachMaterial(light);
    if (cloudMaterials) {
        // Comes before the shading below, which reads from the same cloud materials.
        PlanetSky::UpdateClouds(body, *cloudMaterials, view, turn);
        const auto shade = [&](Material& material) { cloudMaterials->Shade(material); };
        ForEachGroundMaterial(shade);
        if (waterMaterials) waterMaterials->ForEachMaterial(shade);
    }
    // The scene may show the planet at another size, so the eye is scaled to true metres: drawn
    // with radius 6000 for a real 600000, a camera 6100 from the centre counts as 610000.
    if (terrainTree && !isOfMap)
        PlaceDetails(Inverse(turn) * (view.camera - view.planetCentre) * (body.radius / view.planetRadius), turn);
}

// Shaders count from the eye, and get what is left over whole tiles: small numbers, so nothing blurs on long ways.
void TerrainRenderer::PlaceDetails(const Double3& eye, const Rotation& turn) {
    // The frame has to follow the eye before its place and directions are read, or they would
    // belong to different frames.
    details.MoveTo(eye, planet->radius);
    const Double2 place = details.PlaceOf(eye);
    std::vector<glm::vec4> rest;
    for (const double scale : GroundRuntime::LodScales()) {
        const Double2 tiles = place * scale;
        // Rounding down keeps the rest from 0 up to 1 on both sides of the origin: 123.45 tiles
        // leave 0.45, and -2.25 leave 0.75.
        rest.emplace_back(tiles.x - std::floor(tiles.x), tiles.y - std::floor(tiles.y), 0, 0);
    }
    const Double3 right = turn * details.right(), forward = turn * details.forward();
    ForEachGroundMaterial([&](Material& material) {
        material.Set("_Right", right);
        material.Set("_Forward", forward);
        material.Set("_Offset", rest);
    });
    if (!waterMaterials) return;
    const bool fromBelow = eye.magnitude() < planet->radius + HeightSource::seaLevel;
    if (groundMaterials) groundMaterials->ShowDeepFloor(fromBelow);
    // Reduced while still double, as a float would lose the fine digits of a long way. The result
    // lies within 8855 m of zero: 10000 becomes -7710, which is the same point of the pattern.
    const Vector2 waves(float(std::remainder(place.x, wavesRepeat)), float(std::remainder(place.y, wavesRepeat)));
    waterMaterials->ForEachMaterial([&](Material& water) {
        // Set on each call, so the material's usual queue returns once the eye is above the sea.
        water.ownQueue = fromBelow ? std::optional(hidesClouds) : std::nullopt;
        water.Set("_Right", right);
        water.Set("_Forward", forward);
        water.Set("_Offset", waves);
    });
}

void TerrainRenderer::RunUpdate(const Double3& position, const Double3& direction, double halfAngle) {
    if (!Frame::drawing || isLoading) return;
    viewPosition = position;
    // With the window hidden, the trees only get their faces and view cone in the loop; LoadOn
    // then blocks until all is there.
    const bool waits = Window::IsHidden() && waitsWithoutWindow;
    for (TerrainQuadTree* tree : Trees()) {
        tree->BuildBaseQuads();
        tree->SetViewCone(direction, halfAngle);
        if (!waits) tree->Update(position);
    }
    if (waits) LoadOn(std::numeric_limits<double>::infinity());
}

bool TerrainRenderer::LoadOn(double seconds) {
    // any_of stops at the first tree with something left, so clouds get no time until the ground
    // is done. The limit counts for each tree, not for both together.
    return std::ranges::any_of(Trees(), [&](TerrainQuadTree* tree) { return tree->Load(viewPosition, seconds); });
}

// Where frames are slow to draw, it takes twice their time, so that most of the wait is spent on loading.
Task<> TerrainRenderer::SyncLoad() {
    const Ref<TerrainRenderer> self = *this;  // the planet may be unloaded meanwhile
    if (!Frame::drawing) co_return;
    isLoading = true;
    // After each wait, self is tested before anything of this object is touched.
    for (double step = shortestStep; self && self->LoadOn(step);) {
        const auto from = std::chrono::steady_clock::now();
        co_await NextFrame();
        const std::chrono::duration<double> frame = std::chrono::steady_clock::now() - from;
        // Only the wait for the frame is measured, not the loading. A frame of 0.1 s gives a step
        // of 0.2 s, one of 0.01 s the shortest, and one of 1 s the longest.
        step = std::clamp(2 * frame.count(), shortestStep, longestStep);
    }
    if (self) self->isLoading = false;
}

// Heights and materials stay, but only Initialize makes new trees. Until then Trees() is empty, so
// IsDrawn is false and updates do nothing.
void TerrainRenderer::DestroyTerrain() {
    terrainTree = nullptr;
    cloudTree = nullptr;
}
