// A square piece of a planet's surface in a tree: it is drawn itself, or its four quarters are. It changes from one to
// the other within a frame, when all that is needed is there: so there is never a hole.
#pragma once

#include <array>
#include <functional>
#include <memory>

#include "game/space/terrain/grid/QuadID.h"
#include "game/space/terrain/quads/CubeFaceAdjacency.h"
#include "game/space/terrain/quads/drawing/IQuadRenderer.h"

class TerrainQuadTree;

class TerrainQuad {
public:
    TerrainQuad(TerrainQuadTree& tree, const PlaneBase& face, const QuadCoords& place, std::uint64_t id, int level);
    ~TerrainQuad();  // with all below it, also while they are being made
    TerrainQuad(const TerrainQuad&) = delete;

    const std::uint64_t id;
    const int level;  // 0: a whole face
    const QuadCoords place;
    const std::unique_ptr<IQuadRenderer> renderer;

    bool isSplit() const { return state == State::Split; }
    bool isSplitting() const { return state == State::Splitting; }
    void ForEachShown(const std::function<void(TerrainQuad&)>& action);

    // Splitting and merging
    double DistanceToView() const;            // metres, from the nearest point of its box
    double DistanceToSplitThreshold() const;  // metres that the view may move until it should; negative: now
    double SplitDistance() const;             // metres from the view at which it should
    double SplitUrgency() const;
    void CheckSplit();  // merges at once, splits when there is a place
    void StartSplit();
    bool HasBuiltQuarters() const;  // or they can't be made
    void FinishSplit();

    // What is drawn
    void Appear();                          // it is drawn itself from now on
    void UpdateEdgeLods();                  // fits its sides to coarser neighbours
    double HeightOverHorizon() const;       // metres that the view may move until that changes; negative: it is hidden
    double DistanceToCloudShadows() const;  // metres that the view may move until some begin on it; negative: they do
    void CheckHorizon();
    bool isShown() const { return isDrawn; }
    void UpdateShown();  // nothing behind the horizon, and of combined meshes only what is in view

private:
    enum class State { Whole, Splitting, Split };
    std::unique_ptr<TerrainQuad> CreateChild(int quarter) const;
    void Merge();
    bool IsInViewCone() const;

    TerrainQuadTree& tree;
    const PlaneBase& face;
    const std::array<std::uint64_t, 4> neighbourIds;  // of the same size
    State state = State::Whole;
    std::array<std::unique_ptr<TerrainQuad>, 4> children;
    bool hasFailed = false;  // its quarters can't be made: it stays whole
    EdgeLods edgeLods;
    bool isInView = true, isDrawn = false;
};
