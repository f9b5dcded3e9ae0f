#include "game/space/terrain/quads/MeshBuildLimiter.h"

#include <algorithm>
#include <functional>
#include <utility>

#include "game/space/terrain/quads/TerrainQuad.h"

void MeshBuildLimiter::Remove(const TerrainQuad& quad) {
    std::erase(building, &quad);
    std::erase(waiting, &quad);
}

void MeshBuildLimiter::Update() {
    const auto built = std::ranges::stable_partition(building, std::logical_not(), &TerrainQuad::HasBuiltQuarters);
    const std::vector<TerrainQuad*> finished(built.begin(), built.end());
    building.erase(built.begin(), built.end());
    for (TerrainQuad* quad : finished) quad->FinishSplit();

    for (TerrainQuad* quad : std::exchange(waiting, {})) quad->CheckSplit();  // whoever still wants to comes back
    std::ranges::sort(waiting, std::greater(), &TerrainQuad::SplitUrgency);
    const auto places = std::min(waiting.size(), QuadsSplittingSimultaneously - building.size());
    const auto last = waiting.begin() + std::ptrdiff_t(places);
    for (auto quad = waiting.begin(); quad != last; ++quad) (*quad)->StartSplit();
    building.insert(building.end(), waiting.begin(), last);
    waiting.erase(waiting.begin(), last);
}
