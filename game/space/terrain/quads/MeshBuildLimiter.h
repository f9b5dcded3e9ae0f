// Lets only so many quads split at once, the most urgent ones first.
#pragma once

#include <vector>

class TerrainQuad;

class MeshBuildLimiter {
public:
    static constexpr std::size_t QuadsSplittingSimultaneously = 30;

    void Add(TerrainQuad& quad) { waiting.push_back(&quad); }
    void Remove(const TerrainQuad& quad);  // it is going, or needs its quarters no longer
    void Update();                         // once a frame
    bool IsIdle() const { return waiting.empty() && building.empty(); }

private:
    std::vector<TerrainQuad*> waiting, building;
};
