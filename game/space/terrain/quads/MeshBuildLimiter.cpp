/*
 * Moves quads from waiting to building as places come free. Update first finishes those whose
 * quarters are built, then asks the waiting ones again, and starts the most urgent of them.
 */
#include "game/space/terrain/quads/MeshBuildLimiter.h"

#include <algorithm>
#include <functional>
#include <utility>

#include "game/space/terrain/quads/TerrainQuad.h"

void MeshBuildLimiter::Remove(const TerrainQuad& quad) {
    std::erase(building, &quad);
    std::erase(waiting, &quad);
}

void MeshBuildLimiter::Update(double leftWaiting) {
    const auto built = std::ranges::stable_partition(building, std::logical_not(), &TerrainQuad::HasBuiltQuarters);
    // Copied and erased before the calls: a failed split destroys its quarters, whose destructors
    // call Remove on these very lists.
    const std::vector<TerrainQuad*> finished(built.begin(), built.end());
    building.erase(built.begin(), built.end());
    for (TerrainQuad* quad : finished) quad->FinishSplit();

    // Emptied first, since CheckSplit may Add to `waiting` while the loop runs.
    for (TerrainQuad* quad : std::exchange(waiting, {})) quad->CheckSplit();  // whoever still wants to comes back
    const auto later =
        std::ranges::partition(waiting, [&](const TerrainQuad* quad) { return quad->SplitDistance() >= leftWaiting; });
    std::ranges::sort(waiting.begin(), later.begin(), std::greater(), &TerrainQuad::SplitUrgency);
    const auto wanted = std::size_t(later.begin() - waiting.begin());
    // `building` never exceeds the limit, so this can't wrap below zero. With 26 building and 10
    // wanted, 4 start.
    const auto places = std::min(wanted, QuadsSplittingSimultaneously - building.size());
    const auto last = waiting.begin() + std::ptrdiff_t(places);
    for (auto quad = waiting.begin(); quad != last; ++quad) (*quad)->StartSplit();
    building.insert(building.end(), waiting.begin(), last);
    waiting.erase(waiting.begin(), last);
}
