/*
 * Each frame, splits whose quarters are done leave `building` first, which frees places for the
 * most urgent of `waiting`. Started requests stay in `waiting` until ClearWaiting.
 */
#include "game/terrain/quads/MeshBuildLimiter.h"

#include <algorithm>

#include "game/terrain/quads/TerrainQuad.h"

void MeshBuildLimiter::Remove(const TerrainQuad& quad) {
    std::erase(building, &quad);
    std::erase_if(waiting, [&](const Request& request) { return request.quad == &quad; });
}

bool MeshBuildLimiter::Update() {
    const std::size_t before = building.size();
    // A split that failed leaves too, since TryFinishSplit then also returns true.
    std::erase_if(building, [](TerrainQuad* quad) { return quad->TryFinishSplit(); });
    const bool hasSplit = building.size() < before;
    std::sort(waiting.begin(), waiting.end(), [](const auto& a, const auto& b) { return a.urgency > b.urgency; });
    for (const Request& request : waiting) {
        if (building.size() >= QuadsSplittingSimultaneously) break;
        request.quad->StartSplit();
        building.push_back(request.quad);
    }
    return hasSplit;
}
