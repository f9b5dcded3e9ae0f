// A square piece of a planet's surface in a tree: it is drawn itself, or its four quarters are. It changes from one to
// the other within a frame, when all that is needed is there: so there is never a hole.
#pragma once

#include <array>
#include <functional>
#include <memory>

#include "game/terrain/grid/QuadID.h"
#include "game/terrain/quads/CubeFaceAdjacency.h"
#include "game/terrain/quads/drawing/IQuadRenderer.h"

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

    // Splits or merges what should, below it too. Returns whether anything merged.
    bool CheckSplit();
    double DistanceToView() const;  // metres, from the nearest point of its box

    void StartSplit();
    bool TryFinishSplit();  // false: its quarters are still being made

    // What is drawn
    void UpdateEdgeLods();  // fits its sides to coarser neighbours
    void UpdateShown();     // nothing behind the horizon, and of combined meshes only what is in view
    bool IsBelowHorizon() const;

private:
    enum class State { Whole, Splitting, Split };
    std::unique_ptr<TerrainQuad> CreateChild(int quarter) const;
    void Merge();
    bool IsInViewCone() const;

    TerrainQuadTree& tree;
    const PlaneBase& face;
    State state = State::Whole;
    std::array<std::unique_ptr<TerrainQuad>, 4> children;
    bool hasFailed = false;  // its quarters can't be made: it stays whole
    EdgeLods edgeLods;
    bool isInView = true;
};
