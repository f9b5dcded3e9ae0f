/*
 * Keeps a queue of quads that want painting and bakes them in groups once their heights are built.
 * RunUpdate spends a budget for each call, first on quads that somebody waits for, while
 * PaintAwaited goes for those to be seen at once. Both go through Paint, which picks from the
 * queue, and Bake, which borrows textures from the pool and hands each quad its picture.
 */
#include "game/space/terrain/quads/paint/TextureBakeBatcher.h"

#include <algorithm>
#include <bit>

#include "game/space/terrain/heights/TerrainGlobalData.h"
#include "game/space/terrain/quads/TerrainRenderer.h"
#include "game/space/terrain/quads/drawing/TerrainQuadRenderer.h"
#include "game/space/terrain/quads/paint/TerrainTextureBaker.h"
#include "game/tools/settings/Settings.h"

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

// Requests hold bare pointers, so a quad has to be taken out before it or its place is destroyed.
void TextureBakeBatcher::Remove(const TerrainQuadRenderer& quad) {
    std::erase_if(pending, [&](const Request& request) { return request.quad == &quad; });
}

// Those whose heights aren't there yet are passed over.
template <class F> std::size_t TextureBakeBatcher::Paint(F isWanted, std::size_t most) {
    const auto isReady = [&](const Request& request) { return request.quad->isBuilt() && isWanted(request); };
    // Stable, so that both groups stay in order of age. Wanted ones beyond the limit are left at
    // the front of the queue.
    const auto rest = std::stable_partition(pending.begin(), pending.end(), isReady);
    const std::size_t count = std::min(std::size_t(rest - pending.begin()), most);
    // Nineteen requests go as 8, 8 and 3.
    for (std::size_t i = 0; i < count; i += mostTogether)
        Bake(std::span(pending).subspan(i, std::min(mostTogether, count - i)));
    pending.erase(pending.begin(), pending.begin() + std::ptrdiff_t(count));
    return count;
}

void TextureBakeBatcher::RunUpdate(bool isLoading) {
    std::erase_if(pending, [](const Request& request) { return request.quad->state() == Build::Failed; });
    if (isLoading) {
        // No limit here: each whole face that is built gets painted.
        Paint([](const Request& request) { return request.place->size == 1; }, pending.size());
        return;
    }
    const std::size_t most = std::size_t(GetBinCount());
    const std::size_t urgent = Paint([](const Request& request) { return !request.hasTime; }, most);
    // What the urgent ones left of the budget: with 4 allowed and 3 urgent, one more.
    Paint([](const Request&) { return true; }, most - urgent);
}

bool TextureBakeBatcher::PaintAwaited(bool isLoading) {
    const auto isAwaited = [](const Request& request) { return request.quad->isAwaited(); };
    if (std::ranges::any_of(pending, isAwaited)) Paint(isAwaited, isLoading ? 4 * mostTogether : pending.size());
    // Some may be left because their heights aren't built or the limit was reached; the caller has
    // to come again.
    if (std::ranges::any_of(pending, isAwaited)) return false;
    // Reached only when no awaited quad is left, so what still lies in the queue can yield to
    // later requests.
    if (isLoading)
        for (Request& request : pending) request.hasTime = true;
    return true;
}

void TextureBakeBatcher::Bake(std::span<const Request> requests) {
    std::vector<std::shared_ptr<RenderTexture>> pictures;
    std::vector<TerrainTextureBaker::Bin> bins;
    for (const Request& request : requests) {
        pictures.push_back(texturePool.Get(TerrainTextureBaker::Layout()));
        bins.push_back({request.place, &request.quad->meshData(), pictures.back().get()});
    }
    // Rounded up to a power of two, five bins to eight, so that the pool sees only four widths and
    // can lend the same textures again.
    const auto wide = texturePool.Get(TerrainTextureBaker::WideLayout(std::bit_ceil(bins.size())));
    TerrainTextureBaker::Bake(bins, *terrain.terrainGenerationMaterials, *terrain.planet, *wide);
    for (std::size_t i = 0; i < requests.size(); ++i) requests[i].quad->TakePainting(pictures[i]);
}
