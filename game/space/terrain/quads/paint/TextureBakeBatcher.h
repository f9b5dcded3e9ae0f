// Paints new quads, a few a frame.
#pragma once

#include <span>
#include <vector>

#include "game/space/terrain/quads/paint/RenderTexturePool.h"

class TerrainQuadRenderer;
class TerrainRenderer;
struct QuadCoords;

class TextureBakeBatcher {
public:
    explicit TextureBakeBatcher(const TerrainRenderer& terrain) : terrain(terrain) {}

    static int GetBinCount();  // how many a frame
    void Enqueue(TerrainQuadRenderer& quad, const QuadCoords& place) { pending.push_back({&quad, &place}); }
    void Remove(const TerrainQuadRenderer& quad);  // it is going
    void RunUpdate(bool isLoading);  // as many as the settings say; while the tree loads, only whole faces
    // Those that are to be seen now. All of them, or as many as a load does between two looks at the clock.
    // Returns whether none is left.
    bool PaintAwaited(bool isLoading);

private:
    struct Request {
        TerrainQuadRenderer* quad;
        const QuadCoords* place;
        bool hasTime = false;  // nobody waits for it: it lay hidden when its tree was loaded
    };
    template <class F> std::size_t Paint(F isWanted, std::size_t most);  // how many it were
    void Bake(std::span<const Request> requests);

    const TerrainRenderer& terrain;
    std::vector<Request> pending;  // the oldest first
    RenderTexturePool texturePool;
};
