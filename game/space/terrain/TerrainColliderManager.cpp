/*
 * Keeps a table of ground pieces by quad, counts how many objects claim each, and gives a claimed
 * piece a mesh collider from a pool. Heights come from the planet's generator or, without one,
 * from a smooth ball. Prepare has a worker make a piece ahead of time; ActivateCollidersForQuad
 * takes the finished result or, if it is not there yet, makes or awaits it within the step.
 * Position follows the view, starts over on another planet and, about once a second, drops old
 * pieces that nobody claims.
 */
#include "game/space/terrain/TerrainColliderManager.h"

#include <algorithm>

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

COMPONENT(TerrainColliderManager)

namespace {
constexpr double keepUnused = 10;  // seconds that a prepared piece waits for somebody

std::shared_ptr<const HeightSampler> SmoothBall(double radius, double height) {
    TerrainGlobalData nothing;
    nothing.biomeMaskActive = false;
    // Both ends of the range are the same and the large, medium and small layers are off, so the
    // ground has no relief.
    nothing.globalHeight = {height, height};
    nothing.maxTerrainHeight = std::max(height, 0.0);
    BiomeData& biome = nothing.biomeA;
    biome.layerLarge.enabled = biome.layerMedium.enabled = biome.layerSmall.enabled = false;
    TerrainRuntime runtime(radius, nothing);
    runtime.globalHeightmap = Heightmap::Placeholder(true);
    return std::make_shared<HeightSampler>(radius, nothing, std::move(runtime));
}
}

std::shared_ptr<const HeightSampler> TerrainColliderManager::Heights() {
    // This may be none for now, so callers check Heights before they use Wanted.
    if (const HeightGenerator* generator = HeightGenerator::Of(*ofPlanet)) return generator->sampler();
    if (!smooth) {
        const Double3& here = WorldView::main->viewLocation.pos;
        const double height = ofPlanet->heightGenerator ? ofPlanet->heightGenerator->GetTerrainHeight(here) : 0;
        // Made once per planet and then kept, so pieces fit together although the view moves on.
        smooth = SmoothBall(ofPlanet->radius, height);
    }
    return smooth;
}

// None without heights
TerrainColliderManager::Quad& TerrainColliderManager::Wanted(const QuadID& id) {
    // Makes an entry without owners if there is none yet.
    Quad& quad = quads[id];
    if (!quad.piece) quad.piece = std::make_shared<GroundPiece>(id, piecesAcross, Heights());
    quad.lastWanted = Clock::time;
    return quad;
}

MeshCollider& TerrainColliderManager::TakeCollider() {
    while (!pool.empty()) {
        // Its object may have been destroyed since it was put back.
        const Ref<MeshCollider> used = pool.back();
        pool.pop_back();
        if (used) return *used;
    }
    SceneObject& piece = object().AddChild("Piece");
    piece.layer = Layer::TerrainCollider;
    piece.SetActive(false);
    return piece.Add<MeshCollider>();
}

void TerrainColliderManager::Release(Quad& quad) {
    // Pieces that were merely prepared have none.
    if (!quad.collider) return;
    quad.collider->object().SetActive(false);
    quad.collider->mesh = nullptr;
    quad.collider->ground = nullptr;
    pool.push_back(quad.collider);
    quad.collider = nullptr;
}

void TerrainColliderManager::UpdateCollider(const Component& under, const Double3& from, const Double3& to) {
    if (!main) return;
    if (!main->ofPlanet) main->UpdatePlanet(*WorldView::main->viewLocation.planet);
    SceneObject& object = under.object();
    auto* tracker = object.Get<ObjectTerrainColliders>();
    if (!tracker) tracker = &object.Add<ObjectTerrainColliders>();
    // Seen from space, the ground turns away below.
    if (WorldView::main->viewLocation.surfaceRelative) tracker->UpdateCollider(*main, from, to);
    else tracker->Clear();
}

void TerrainColliderManager::UpdatePlanet(Planet& planet) {
    // Colliders go back to the pool before their entries vanish; the next planet uses them again.
    for (auto& [id, quad] : quads) Release(quad);
    quads.clear();
    nextTidying = 0;
    smooth = nullptr;
    ++timesCleared;
    // Must be set before Position, which calls back here when the planet in view is another one.
    ofPlanet = planet;
    piecesAcross = FinestGrid::QuadCount(planet.radius);
    Position();
}

void TerrainColliderManager::Position() {
    if (Planet& seen = *WorldView::main->viewLocation.planet; ofPlanet != &seen) return UpdatePlanet(seen);
    const Double3 middle = WorldView::FromPlanet_Pos({});
    if ((transform().position() - middle).IsLongerThan(1e-5)) transform().SetPosition(middle);
    if (Clock::time < nextTidying) return;
    nextTidying = Clock::time + 1;
    std::erase_if(quads, [](const auto& quad) {
        return quad.second.ownerCount == 0 && Clock::time > quad.second.lastWanted + keepUnused;
    });
}

bool TerrainColliderManager::ActivateCollidersForQuad(const QuadID& id) {
    if (!ofPlanet || !Heights()) return false;
    Quad& quad = Wanted(id);
    // The owner is counted even with colliders switched off, so that its Deactivate still has
    // something to match. Later owners share the collider of the first.
    if (quad.ownerCount++ > 0 || !DevToggles::generateColliders) return true;
    if (!quad.piece->IsReady()) ++builtWithinStep;
    const GroundPiece::Result& piece = quad.piece->Get();
    MeshCollider& collider = TakeCollider();
    collider.mesh = piece.mesh;
    collider.ground = piece.shape;
    collider.Reshape();
    // Place counts from the planet's middle, where this object stands, so it is a local position.
    collider.transform().SetLocalPosition(piece.place);
    collider.object().SetActive(true);
    quad.collider = collider;
    return true;
}

void TerrainColliderManager::DeactivateCollidersForQuad(const QuadID& id) {
    const auto found = quads.find(id);
    if (found == quads.end() || found->second.ownerCount == 0)
        return Log::Warning("Trying to remove a collider that doesn't exist!");
    if (--found->second.ownerCount == 0) Release(found->second);  // its shape waits for a while
}

void TerrainColliderManager::Prepare(const QuadID& id) {
    if (!ofPlanet || !Heights()) return;
    // Asked before Wanted, which adds the entry.
    const bool isNew = !quads.contains(id);
    const std::shared_ptr<GroundPiece> piece = Wanted(id).piece;
    // The task shares ownership, so the piece outlives its entry if the planet changes meanwhile.
    if (isNew) Tasks::OnWorker([piece] { piece->Get(); });
}

int TerrainColliderManager::Count() const {
    return int(std::ranges::count_if(quads, [](const auto& quad) { return quad.second.ownerCount > 0; }));
}
