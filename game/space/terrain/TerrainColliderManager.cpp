#include "game/space/terrain/TerrainColliderManager.h"

#include <cmath>
#include <unordered_map>

#include "engine/frame/Clock.h"
#include "engine/log/Log.h"
#include "engine/physics/Collider.h"
#include "engine/scene/Layers.h"
#include "engine/scene/Scene.h"
#include "engine/tasks/Task.h"
#include "game/space/planets/Planet.h"
#include "game/space/terrain/GroundPiece.h"
#include "game/space/terrain/ObjectTerrainColliders.h"
#include "game/space/terrain/grid/FinestGrid.h"
#include "game/space/terrain/heights/HeightGenerator.h"
#include "game/space/world/WorldView.h"
#include "game/tools/settings/DevToggles.h"

namespace {
constexpr double keepUnused = 10;  // seconds that a prepared piece waits for somebody

struct Quad {
    int ownerCount = 0;
    std::shared_ptr<GroundPiece> piece;
    Ref<MeshCollider> collider;
    double lastWanted = 0;
};

struct Ground {
    Ref<Planet> planet;
    int quadCount = 0, generation = 1;
    std::unordered_map<QuadID, Quad> quads;
    double nextTidying = 0;   // when pieces that nobody came for go
    Ref<SceneObject> holder;  // in the middle of the planet
    std::vector<Ref<MeshCollider>> pool;
    std::shared_ptr<const HeightSampler> smooth;  // for a planet without maps: as high everywhere as below the view

    std::shared_ptr<const HeightSampler> Heights();
    Quad& Wanted(const QuadID& id);
    MeshCollider& TakeCollider();
    void Release(Quad& quad);
    void Clear();
};
Ground ground;

std::shared_ptr<const HeightSampler> SmoothBall(double radius, double height) {
    TerrainGlobalData nothing;
    nothing.biomeMaskActive = false;
    nothing.globalHeight = {height, height};
    nothing.maxTerrainHeight = std::max(height, 0.0);
    for (BiomeData* biome : {&nothing.biomeA})
        biome->layerLarge.enabled = biome->layerMedium.enabled = biome->layerSmall.enabled = false;
    TerrainRuntime runtime(radius, nothing);
    runtime.globalHeightmap = Heightmap::Placeholder(true);
    return std::make_shared<HeightSampler>(radius, nothing, std::move(runtime));
}

std::shared_ptr<const HeightSampler> Ground::Heights() {
    if (const HeightGenerator* generator = HeightGenerator::Of(*planet)) return generator->sampler();
    if (!smooth) {
        const Double3& here = WorldView::main->viewLocation.pos;
        const double height = planet->heightGenerator ? planet->heightGenerator->GetTerrainHeight(here) : 0;
        smooth = SmoothBall(planet->radius, height);
    }
    return smooth;
}

// None without heights
Quad& Ground::Wanted(const QuadID& id) {
    Quad& quad = quads[id];
    if (!quad.piece) quad.piece = std::make_shared<GroundPiece>(id, quadCount, Heights());
    quad.lastWanted = Clock::time;
    return quad;
}

MeshCollider& Ground::TakeCollider() {
    while (!pool.empty()) {
        const Ref<MeshCollider> used = pool.back();
        pool.pop_back();
        if (used) return *used;
    }
    SceneObject& object = holder->AddChild("Piece");
    object.layer = Layer::TerrainCollider;
    object.SetActive(false);
    return object.Add<MeshCollider>();
}

void Ground::Release(Quad& quad) {
    if (!quad.collider) return;
    quad.collider->object().SetActive(false);
    quad.collider->mesh = nullptr;
    quad.collider->ground = nullptr;
    pool.push_back(quad.collider);
    quad.collider = nullptr;
}

void Ground::Clear() {
    for (auto& [id, quad] : quads) Release(quad);
    quads.clear();
    nextTidying = 0;
    smooth = nullptr;
    ++generation;
}
}

void TerrainColliderManager::UpdateCollider(const Component& under, const Double3& from, const Double3& to) {
    if (!ground.holder) {  // the first of this scene
        ground.pool.clear();
        ground.Clear();
        ground.holder = under.object().scene().Add("Ground");
        UpdatePlanet(*WorldView::main->viewLocation.planet);
    }
    SceneObject& object = under.object();
    auto* tracker = object.Get<ObjectTerrainColliders>();
    if (!tracker) tracker = &object.Add<ObjectTerrainColliders>();
    // Seen from space, the ground turns away below.
    if (WorldView::main->viewLocation.surfaceRelative) tracker->UpdateCollider(from, to);
    else tracker->Clear();
}

void TerrainColliderManager::UpdatePlanet(Planet& planet) {
    ground.Clear();
    ground.planet = planet;
    ground.quadCount = FinestGrid::QuadCount(planet.radius);
    Position();
}

void TerrainColliderManager::Position() {
    if (!ground.holder) return;
    if (Planet& seen = *WorldView::main->viewLocation.planet; ground.planet != &seen) return UpdatePlanet(seen);
    const Double3 middle = WorldView::FromPlanet_Pos({});
    if ((ground.holder->transform.position() - middle).IsLongerThan(1e-5)) ground.holder->transform.SetPosition(middle);
    if (Clock::time < ground.nextTidying) return;
    ground.nextTidying = Clock::time + 1;
    std::erase_if(ground.quads, [](const auto& quad) {
        return quad.second.ownerCount == 0 && Clock::time > quad.second.lastWanted + keepUnused;
    });
}

bool TerrainColliderManager::ActivateCollidersForQuad(const QuadID& id) {
    if (!ground.planet || !ground.Heights()) return false;
    Quad& quad = ground.Wanted(id);
    if (quad.ownerCount++ > 0 || !DevToggles::generateColliders) return true;
    if (!quad.piece->IsReady()) ++builtWithinStep;
    const GroundPiece::Result& piece = quad.piece->Get();
    MeshCollider& collider = ground.TakeCollider();
    collider.mesh = piece.mesh;
    collider.ground = piece.shape;
    collider.Reshape();
    collider.transform().SetLocalPosition(piece.place);
    collider.object().SetActive(true);
    quad.collider = collider;
    return true;
}

void TerrainColliderManager::DeactivateCollidersForQuad(const QuadID& id) {
    const auto found = ground.quads.find(id);
    if (found == ground.quads.end() || found->second.ownerCount == 0)
        return Log::Warning("Trying to remove a collider that doesn't exist!");
    if (--found->second.ownerCount == 0) ground.Release(found->second);  // its shape waits for a while
}

void TerrainColliderManager::Prepare(const QuadID& id) {
    if (!ground.planet || !ground.Heights()) return;
    const bool isNew = !ground.quads.contains(id);
    const std::shared_ptr<GroundPiece> piece = ground.Wanted(id).piece;
    if (isNew) Tasks::OnWorker([piece] { piece->Get(); });
}

const Planet* TerrainColliderManager::planet() { return ground.planet.get(); }
int TerrainColliderManager::quadCount() { return ground.quadCount; }
int TerrainColliderManager::generation() { return ground.generation; }
int TerrainColliderManager::Count() {
    return int(std::count_if(ground.quads.begin(), ground.quads.end(),
                             [](const auto& quad) { return quad.second.ownerCount > 0; }));
}
