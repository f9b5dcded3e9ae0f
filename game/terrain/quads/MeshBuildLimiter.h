// Lets only so many quads split at once, the most urgent ones first.
#pragma once

#include <vector>

class TerrainQuad;

class MeshBuildLimiter {
public:
    static constexpr std::size_t QuadsSplittingSimultaneously = 30;

    void Add(TerrainQuad& quad, double urgency) { waiting.push_back({urgency, &quad}); }
    void Remove(const TerrainQuad& quad);  // it is going
    bool Update();                         // once a frame; true when a quad has split
    bool IsIdle() const { return waiting.empty() && building.empty(); }
    void ClearWaiting() { waiting.clear(); }  // whoever still wants to says so in each frame

private:
    struct Request {
        double urgency;
        TerrainQuad* quad;
    };
    std::vector<Request> waiting;
    std::vector<TerrainQuad*> building;
};
