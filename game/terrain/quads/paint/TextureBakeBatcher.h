// Paints new quads, a few a frame.
#pragma once

#include <span>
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
    // As many as the settings say. While nothing else is done: all that are ready, as soon as it is worth it.
    void RunUpdate(bool isLoading);

private:
    struct Request {
        TerrainQuadRenderer* quad;
        const QuadCoords* place;
    };
    void Bake(std::span<const Request> requests);

    const TerrainRenderer& terrain;
    std::vector<Request> pending;  // the oldest first
    RenderTexturePool texturePool;
};
