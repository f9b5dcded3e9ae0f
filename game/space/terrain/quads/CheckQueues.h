// Quads wait here until the view has moved so far that an answer about them may have changed: a view that stands still
// costs nothing.
#pragma once

#include <optional>

#include "engine/math/Double3.h"
#include "game/tools/core/SortedQueue.h"

class TerrainQuad;

class CheckQueue {
public:
    void Remove(TerrainQuad& quad);  // if it is there

protected:
    void Schedule(TerrainQuad& quad, double distance);  // until the view has moved farther than that
    void Travel(const Double3& viewPosition);
    TerrainQuad* TakeDue();  // none: all others wait on

private:
    SortedQueue<TerrainQuad*, double> queue;  // by the length of the view's way
    std::optional<Double3> lastViewPosition;
    double travel = 0;
};

// Those that may split or merge. `viewPosition`: the one that levels of detail are measured from.
class SplitCheckQueue : public CheckQueue {
public:
    void Schedule(TerrainQuad& quad);
    void Update(const Double3& viewPosition);
};

// Those that are drawn, and may vanish behind the horizon or rise above it, or get among the shadows of clouds.
class HorizonCheckQueue : public CheckQueue {
public:
    void Schedule(TerrainQuad& quad);
    void CheckNow(TerrainQuad& quad) { CheckQueue::Schedule(quad, -1); }  // at the next update
    void Update(const Double3& viewPosition);
};
