// The ground of one planet, or its clouds, as quads that are the finer the nearer they are: six faces of a cube and
// what they split into. All places are metres from the planet's middle, along the axes that turn with its ground.
#pragma once

#include <limits>
#include <unordered_map>

#include "game/space/terrain/quads/CheckQueues.h"
#include "game/space/terrain/quads/MeshBuildLimiter.h"
#include "game/space/terrain/quads/TerrainQuad.h"
#include "game/space/terrain/quads/drawing/QuadBatcher.h"
#include "game/space/terrain/quads/drawing/QuadObjectPool.h"
#include "game/space/terrain/quads/paint/TextureBakeBatcher.h"

class Planet;

class TerrainQuadTree {
public:
    TerrainQuadTree(const TerrainRenderer& terrain, const Planet& planet, bool isClouds = false);
    ~TerrainQuadTree();

    void BuildBaseQuads();
    bool IsDrawn() const { return isDrawn; }  // all six faces are there

    // Once a frame, or again and again while nothing is drawn: then there is no need to spare a frame's time.
    // Returns whether something is still to come from there.
    bool Update(const Double3& viewPosition, bool loading = false);
    // Does nothing else for so long. Returns whether something is still to come.
    bool Load(const Double3& viewPosition, double seconds = std::numeric_limits<double>::infinity());
    void ForEachQuad(const std::function<void(TerrainQuad&)>& action) const;
    void SetLayer(int layer);
    // What is seen from there on: half of the angle. Only matters to quads that are drawn together.
    void SetViewCone(const Double3& direction, double halfAngle);
    std::unique_ptr<IQuadRenderer> CreateQuadRenderer(int level);
    int QuadCount() const { return int(quadsById.size()); }
    const std::vector<std::unique_ptr<TerrainQuad>>& baseQuads() const { return quads; }

    // What quads ask for
    const TerrainRenderer& terrain;
    std::vector<double> splitDistances;  // of each level
    int closeLevel = 0;                  // the first one that only splits near the eye
    Double3 viewPosition, lodViewPosition, viewDirection;
    double viewAngle = 0;     // 0: all around
    double hiddenRadius = 0;  // what lies behind a ball of this size can't be seen
    bool hasChanged = false;  // something has split or merged
    bool isLoading = false;   // nothing is drawn: quads can go on to their quarters before they are painted
    SplitCheckQueue splitQueue;
    HorizonCheckQueue horizonQueue;
    MeshBuildLimiter buildLimiter;
    TextureBakeBatcher bakeBatcher;
    QuadBatcher batcher;
    QuadObjectPool objectPool;
    std::unordered_map<std::uint64_t, TerrainQuad*> quadsById;  // all that are drawn or split

private:
    void SetSplitDistances(double radius);
    void MoveView(const Double3& to);
    Double3 PulledToGround(const Double3& view) const;
    bool FinishBaseQuads();

    const Planet& planet;
    const bool isClouds;
    std::vector<std::unique_ptr<TerrainQuad>> quads;  // the six faces, in the order of PlaneBase::All()
    bool isDrawn = false, isViewLost = false;
};
