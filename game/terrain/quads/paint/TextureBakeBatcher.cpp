#include "game/terrain/quads/paint/TextureBakeBatcher.h"

#include "game/planets/Planet.h"
#include "game/settings/Settings.h"
#include "game/terrain/heights/TerrainGlobalData.h"
#include "game/terrain/quads/drawing/TerrainQuadRenderer.h"
#include "game/terrain/quads/TerrainRenderer.h"
#include "game/terrain/quads/paint/TerrainTextureBaker.h"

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
void TextureBakeBatcher::RunUpdate(bool all) {
    int left = all ? int(pending.size()) : GetBinCount();
    std::erase_if(pending, [&](const Request& request) {
        if (!request.quad->isBuilt()) return request.quad->state() == TerrainQuadRenderer::State::Failed;
        if (left == 0) return false;
        --left;
        Bake(request);
        return true;
    });
}

void TextureBakeBatcher::Bake(const Request& request) {
    const auto diffuse = texturePool.Get(TerrainTextureBaker::layout);
    TerrainTextureBaker::Bake(*request.place, request.quad->meshData(), *terrain.terrainGenerationMaterials,
                              *terrain.planet, *diffuse);
    request.quad->TakePainting(diffuse);
}
