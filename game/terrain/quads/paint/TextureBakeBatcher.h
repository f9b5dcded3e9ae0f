// Paints new quads, a few a frame.
#pragma once

#include <vector>

#include "game/terrain/quads/paint/RenderTexturePool.h"

class TerrainQuadRenderer;
class TerrainRenderer;
struct QuadCoords;

class TextureBakeBatcher {
public:
    explicit TextureBakeBatcher(const TerrainRenderer& terrain) : terrain(terrain) {}

    static int GetBinCount();  // how many a frame
    void Enqueue(TerrainQuadRenderer& quad, const QuadCoords& place) { pending.push_back({&quad, &place}); }
    void Remove(const TerrainQuadRenderer& quad);  // it is going
    void RunUpdate(bool all);                      // or as many as the settings say

private:
    struct Request {
        TerrainQuadRenderer* quad;
        const QuadCoords* place;
    };
    void Bake(const Request& request);

    const TerrainRenderer& terrain;
    std::vector<Request> pending;  // the oldest first
    RenderTexturePool texturePool;
};
