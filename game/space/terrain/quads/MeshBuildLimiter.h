// Lets only so many quads split at once, the most urgent ones first.
#pragma once

#include <vector>

class TerrainQuad;

class MeshBuildLimiter {
public:
    static constexpr std::size_t QuadsSplittingSimultaneously = 30;

    void Add(TerrainQuad& quad) { waiting.push_back(&quad); }
    void Remove(const TerrainQuad& quad);  // it is going, or needs its quarters no longer
    // Once a frame. Quads that split only so near to the view are left waiting, in metres.
    void Update(double leftWaiting = 0);
    bool IsIdle() const { return waiting.empty() && building.empty(); }

private:
    std::vector<TerrainQuad*> waiting, building;
};
