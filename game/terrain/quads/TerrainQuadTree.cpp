/*
 * Holds the six root quads of a planet and fits the tree to the view at each Update. The order
 * matters there: requests are gathered by CheckSplit, the limiter finishes and starts splits, and
 * only then are edges, visibility and combined meshes brought up to date. Nothing splits or is
 * shown before all six roots are ready, and BuildBaseQuads has to come first.
 */
#include "game/terrain/quads/TerrainQuadTree.h"

#include "game/planets/Planet.h"
#include "game/settings/Settings.h"
#include "game/terrain/quads/TerrainRenderer.h"
#include "game/terrain/quads/drawing/TerrainQuadRenderer.h"

namespace {
constexpr double finestCell = 15;        // metres, at the deepest level that still splits
constexpr double CloseThreshold = 2000;  // metres
constexpr double pulledToGround = 0.75;  // of the way down: what is seen from above is as fine as from nearby
// Goes by the order of PlaneBase::All(): one index picks both the face and its path.
const CubeFaceAdjacency::Path facePaths[] = {{0, 1}, {2, 1}, {0, 3}, {1, 3}, {0, 2}, {1, 2}};
}

TerrainQuadTree::TerrainQuadTree(const TerrainRenderer& terrain, const Planet& planet)
    : terrain(terrain), bakeBatcher(terrain), batcher(terrain), planet(planet) {
    SetSplitDistances();
    // The sphere that hides things must not stand above any ground: a lowest height of -500 on a
    // radius of 200000 gives 199500. With oceans the full radius holds.
    hiddenRadius = planet.radius + (planet.hasOceans ? 0 : std::min(terrain.ground()->minTerrainHeight, 0.0));
}

// Quads take themselves off the lists above.
TerrainQuadTree::~TerrainQuadTree() { quads.clear(); }

void TerrainQuadTree::SetSplitDistances() {
    constexpr double factors[] = {1.75, 2.75, 3.5, 5};  // by quality
    double distance = planet.radius * 0.8 * factors[std::size_t(Settings::graphicsSettings.terrainQuality)];
    // Each level halves the cells, hence the logarithm: a radius of 200000 gives log2(1309) =
    // 10.35, so levels 0 to 10 may split and level 11 is the finest.
    const int deepest = std::max(0, int(std::log2(planet.radius * pi / 32 / finestCell)));
    // Halves before it stores: radius 200000 at factor 3.5 starts from 560000, so level 0 gets
    // 280000 and level 1 gets 140000, before the two roughest are enlarged below.
    for (int level = 0; level <= deepest; ++level) splitDistances.push_back(distance /= 2);
    splitDistances[0] *= 16;
    if (deepest > 0) splitDistances[1] *= 2;
    const auto close =
        std::find_if(splitDistances.begin(), splitDistances.end(), [](double d) { return d < CloseThreshold; });
    // In the same example level 7 has 2187.5 and level 8 has 1093.75, so closeLevel becomes 8.
    if (close != splitDistances.end()) closeLevel = int(close - splitDistances.begin());
}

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
    return std::make_unique<TerrainQuadRenderer>(*this, level);
}

bool TerrainQuadTree::FinishBaseQuads() {
    isDrawn = !quads.empty() && std::all_of(quads.begin(), quads.end(), [](const auto& quad) {
        return quad->renderer->state() == IQuadRenderer::State::Ready;
    });
    if (isDrawn)
        for (const auto& quad : quads) quadsById[quad->id] = quad.get();
    return isDrawn;
}

// Also up, when the view is below the ground.
void TerrainQuadTree::PullViewToGround() {
    const double length = viewPosition.magnitude();
    // So near the middle there is no usable way up; the last lodViewPosition stays.
    if (length < 1) return;
    const Double3 up = viewPosition * (1 / length);
    // Over a sea its surface counts, not the floor; without one, -1e9 leaves the ground's height
    // as it is.
    const double ground = std::max(terrain.ground()->GetTerrainHeight(up), planet.hasOceans ? 0 : -1e9);
    // From 1000 metres above the ground the point moves down by 750, so distances count from 250.
    lodViewPosition = viewPosition - up * ((length - planet.radius - ground) * pulledToGround);
}

bool TerrainQuadTree::Update(const Double3& view, bool isLoading) {
    viewPosition = view;
    bakeBatcher.RunUpdate(isLoading);
    // True while the roots are still being made, so that a caller who loops goes on; false if
    // there are none.
    if (!isDrawn && !FinishBaseQuads()) return !quads.empty();
    PullViewToGround();
    // CheckSplit asks anew with today's distances; old requests would pile up as duplicates.
    buildLimiter.ClearWaiting();
    bool merged = false;
    for (const auto& quad : quads) merged |= quad->CheckSplit();
    const bool hasSplit = buildLimiter.Update();
    // Sides can only stop fitting when some quad has split or merged.
    if (hasSplit || merged) ForEachQuad([](TerrainQuad& quad) { quad.UpdateEdgeLods(); });
    ForEachQuad([](TerrainQuad& quad) { quad.UpdateShown(); });
    batcher.Update();
    return hasSplit || merged || !buildLimiter.IsIdle();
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
