/*
 * Paints waiting quads, the oldest first, once their heights are built. RunUpdate drops failed
 * ones, moves the built ones to the front and hands them to Bake in groups; Bake takes a picture
 * for each and one wide texture for all from the pool, then gives each quad its picture. Requests
 * hold bare pointers, so Remove has to be called before a waiting quad goes.
 */
#include "game/terrain/quads/paint/TextureBakeBatcher.h"

#include <algorithm>
#include <bit>

#include "game/planets/Planet.h"
#include "game/settings/Settings.h"
#include "game/terrain/heights/TerrainGlobalData.h"
#include "game/terrain/quads/TerrainRenderer.h"
#include "game/terrain/quads/drawing/TerrainQuadRenderer.h"
#include "game/terrain/quads/paint/TerrainTextureBaker.h"

namespace {
using Build = TerrainQuadRenderer::State;
constexpr std::size_t mostTogether = 8;
}

int TextureBakeBatcher::GetBinCount() {
    using Size = GraphicsSettings::TerrainBinSize;
    switch (Settings::graphicsSettings.terrainBinSize) {
        case Size::SuperLow: return 1;
        case Size::Low: return 2;
        case Size::High: return 8;
        default: return 4;
    }
}

void TextureBakeBatcher::Remove(const TerrainQuadRenderer& quad) {
    std::erase_if(pending, [&](const Request& request) { return request.quad == &quad; });
}

// Those whose heights aren't there yet are passed over.
void TextureBakeBatcher::RunUpdate(bool isLoading) {
    std::erase_if(pending, [](const Request& request) { return request.quad->state() == Build::Failed; });
    const auto isBuilt = [](const Request& request) { return request.quad->isBuilt(); };
    // Stable, so that both parts keep their order of age.
    const auto later = std::stable_partition(pending.begin(), pending.end(), isBuilt);
    const std::size_t ready = std::size_t(later - pending.begin()), most = std::size_t(GetBinCount());
    // While loading, it waits for a full group unless no quad is still being built: 5 ready and 3
    // building wait, 5 ready and none building are painted.
    if (isLoading && ready < mostTogether && later != pending.end()) return;
    const std::size_t count = isLoading ? ready : std::min(ready, most);
    for (std::size_t i = 0; i < count; i += mostTogether)
        Bake(std::span(pending).subspan(i, std::min(mostTogether, count - i)));
    // Only now, since the spans given to Bake point into this list.
    pending.erase(pending.begin(), pending.begin() + std::ptrdiff_t(count));
}

void TextureBakeBatcher::Bake(std::span<const Request> requests) {
    std::vector<std::shared_ptr<RenderTexture>> pictures;
    std::vector<TerrainTextureBaker::Bin> bins;
    for (const Request& request : requests) {
        pictures.push_back(texturePool.Get(TerrainTextureBaker::layout));
        bins.push_back({request.place, &request.quad->meshData(), pictures.back().get()});
    }
    // Rounded up to a power of two, so the pool meets only the widths for 1, 2, 4 and 8 bins: 5
    // quads take the one for 8.
    const auto wide = texturePool.Get(TerrainTextureBaker::WideLayout(std::bit_ceil(bins.size())));
    TerrainTextureBaker::Bake(bins, *terrain.terrainGenerationMaterials, *terrain.planet, *wide);
    for (std::size_t i = 0; i < requests.size(); ++i) requests[i].quad->TakePainting(pictures[i]);
}
