/*
 * Drives the quads of one sphere from the making of its six faces until they are dropped.
 * BuildBaseQuads has to come first; Update then waits until all six are ready, enters them in
 * quadsById and lets them appear together. After that it runs the split queue, sets the limit on
 * building, fits edges, runs the horizon queue and paints, in this order. Two view positions are
 * kept: splitting goes by one pulled towards the ground, the horizon by the real one. Load repeats
 * Update until nothing is left to come or its time is up.
 */
#include "game/space/terrain/quads/TerrainQuadTree.h"

#include <bit>
#include <chrono>
#include <thread>
#include <utility>

#include "engine/log/Log.h"
#include "game/space/planets/Planet.h"
#include "game/space/terrain/grid/FinestGrid.h"
#include "game/space/terrain/quads/TerrainRenderer.h"
#include "game/space/terrain/quads/drawing/CloudQuadRenderer.h"
#include "game/space/terrain/quads/drawing/TerrainQuadRenderer.h"
#include "game/space/time/WorldClock.h"
#include "game/tools/settings/Settings.h"

namespace {
constexpr double CloseThreshold = 2000;  // metres
constexpr int CloudLevelReduction = 8;   // the layer is smooth
constexpr double framesToBuild = 60;     // in time warp, ground that the view leaves sooner isn't begun
constexpr double pulledToGround = 0.75;  // of the way down: what is seen from above is as fine as from nearby
const CubeFaceAdjacency::Path facePaths[] = {{0, 1}, {2, 1}, {0, 3}, {1, 3}, {0, 2}, {1, 2}};

// Where one face can't be made there will never be any ground: loading has to end all the same.
bool HasFailed(const std::vector<std::unique_ptr<TerrainQuad>>& faces) {
    return std::ranges::any_of(
        faces, [](const auto& face) { return face->renderer->state() == IQuadRenderer::State::Failed; });
}
}

TerrainQuadTree::TerrainQuadTree(const TerrainRenderer& terrain, const Planet& planet, bool isClouds)
    : terrain(terrain), bakeBatcher(terrain), batcher(terrain), planet(planet), isClouds(isClouds) {
    SetSplitDistances(planet.radius + (isClouds ? planet.clouds.height : 0));
    const double lowest = terrain.ground() && !planet.hasOceans ? terrain.ground()->minTerrainHeight : 0;
    // Only ground below the nominal radius shrinks the ball: with a lowest height of -3000 m on a
    // radius of 600 km it is 597 km. Higher ground, an ocean or a tree without heights leaves it
    // at the radius.
    hiddenRadius = planet.radius + std::min(lowest, 0.0);
}

// Quads take themselves off the lists above.
TerrainQuadTree::~TerrainQuadTree() { quads.clear(); }

void TerrainQuadTree::SetSplitDistances(double radius) {
    constexpr double factors[] = {1.75, 2.75, 3.5, 5};  // by quality
    const std::size_t quality = isClouds ? 0 : std::size_t(Settings::graphicsSettings.terrainQuality);
    // Halved once before its first use. A radius of 1000 km with factor 1.75 starts at 1400 km and
    // gives 700, 350 and 175 km; raising the two coarsest levels turns that into 11200, 700 and
    // 175 km.
    double distance = radius * 0.8 * factors[quality];
    const int finest = std::countr_zero(unsigned(FinestGrid::QuadCount(radius))) - (isClouds ? CloudLevelReduction : 0);
    // A count of 1024 makes 10 the finest level, so 9 is the last that needs a distance. Never
    // below 0, so splitDistances[0] exists even on the smallest body.
    const int deepest = std::max(0, finest - 1);  // that still splits
    for (int level = 0; level <= deepest; ++level) splitDistances.push_back(distance /= 2);
    splitDistances[0] *= 16;
    if (deepest > 0) splitDistances[1] *= 2;
    // The distances still fall from level to level after the raising, so the first match also
    // marks all deeper levels as close.
    const auto close =
        std::find_if(splitDistances.begin(), splitDistances.end(), [](double d) { return d < CloseThreshold; });
    if (close != splitDistances.end()) closeLevel = int(close - splitDistances.begin());
}

// RunUpdate calls this every frame, so it does nothing once the faces exist.
void TerrainQuadTree::BuildBaseQuads() {
    if (!quads.empty()) return;
    for (std::size_t i = 0; i < 6; ++i) {
        const PlaneBase& face = PlaneBase::All()[i];
        const QuadCoords whole{face.yDir, face.xDir, face.yDir, face.zDir, 1};
        quads.push_back(
            std::make_unique<TerrainQuad>(*this, face, whole, CubeFaceAdjacency::PathToId(facePaths[i]), 0));
    }
}

std::unique_ptr<IQuadRenderer> TerrainQuadTree::CreateQuadRenderer(int level) {
    if (isClouds) return std::make_unique<CloudQuadRenderer>(*this);
    return std::make_unique<TerrainQuadRenderer>(*this, level);
}

bool TerrainQuadTree::FinishBaseQuads() {
    // One face that is late or failed holds back all six.
    isDrawn = !quads.empty() && std::all_of(quads.begin(), quads.end(), [](const auto& quad) {
        return quad->renderer->state() == IQuadRenderer::State::Ready;
    });
    if (!isDrawn) return false;
    for (const auto& quad : quads) {
        quadsById[quad->id] = quad.get();
        quad->Appear();
    }
    return true;
}

// Also up, when the view is below the ground.
Double3 TerrainQuadTree::PulledToGround(const Double3& view) const {
    const double length = view.magnitude();
    // So near the middle there is no usable direction to call up.
    if (length < 1) return view;
    const Double3 up = view * (1 / length);
    // The height has to be the first argument: std::max then hands a NaN on, and MoveView can
    // notice it. At 10 km above the sea the result lies 2.5 km above it.
    const double ground = std::max(terrain.ground()->GetTerrainHeight(up), planet.hasOceans ? 0 : -1e9);
    return view - up * ((length - planet.radius - ground) * pulledToGround);
}

// One place that is none would end all measuring of ways.
void TerrainQuadTree::MoveView(const Double3& to) {
    // Clouds skip the pull, as their tree may exist without any heights to ask. On a bad place
    // both positions keep their last good values, and the warning comes once until a good one
    // returns.
    const Double3 pulled = isClouds || !std::isfinite(to.sqrMagnitude()) ? to : PulledToGround(to);
    const bool isPlace = std::isfinite(pulled.sqrMagnitude());
    if (isPlace) viewPosition = to, lodViewPosition = pulled;
    else if (!isViewLost) Log::Warning("TerrainHeight is NaN. NewViewPosition:" + to.ToString());
    isViewLost = !isPlace;
}

bool TerrainQuadTree::Update(const Double3& view, bool loading) {
    isLoading = loading;
    const Double3 before = lodViewPosition;
    MoveView(view);
    bakeBatcher.RunUpdate(isLoading);
    // Without faces, or with a failed one, this says that nothing is to come, which ends Load.
    if (!isDrawn && !FinishBaseQuads()) return !quads.empty() && !HasFailed(quads);
    splitQueue.Update(lodViewPosition);
    const bool isWarping = !isLoading && !WorldClock::IsRealtime();
    // A view that moved 500 m since the last call passes on 30000 m. Hence the old position is
    // saved before MoveView.
    buildLimiter.Update(isWarping ? framesToBuild * Double3::Distance(before, lodViewPosition) : 0);
    if (isLoading && !buildLimiter.IsIdle()) return true;  // only what is seen in the end needs sides and colours
    // Taken only after the early return above, so splits made during loading stay noted until the
    // edges are fitted. A change also makes Update ask for another round.
    const bool changed = std::exchange(hasChanged, false);
    if (changed) ForEachQuad([](TerrainQuad& quad) { quad.UpdateEdgeLods(); });
    horizonQueue.Update(viewPosition);
    if (batcher.combineMeshes) ForEachQuad([](TerrainQuad& quad) { quad.UpdateShown(); });  // the view turns
    const bool isPainted = bakeBatcher.PaintAwaited(isLoading);
    return changed || !isPainted || !buildLimiter.IsIdle();
}

bool TerrainQuadTree::Load(const Double3& view, double seconds) {
    const auto start = std::chrono::steady_clock::now();
    while (Update(view, true)) {
        const std::chrono::duration<double> spent = std::chrono::steady_clock::now() - start;
        // Looked at only after an Update, so at least one runs and the last may exceed the limit.
        if (spent.count() > seconds) return true;
        std::this_thread::sleep_for(std::chrono::microseconds(200));
    }
    return false;
}

void TerrainQuadTree::SetLayer(int layer) {
    for (const auto& [id, quad] : quadsById) quad->renderer->SetLayer(layer);
    batcher.SetLayer(layer);
}

void TerrainQuadTree::SetViewCone(const Double3& direction, double halfAngle) {
    viewDirection = direction;
    viewAngle = halfAngle;
}

void TerrainQuadTree::ForEachQuad(const std::function<void(TerrainQuad&)>& action) const {
    if (!isDrawn) return;
    for (const auto& quad : quads) quad->ForEachShown(action);
}
