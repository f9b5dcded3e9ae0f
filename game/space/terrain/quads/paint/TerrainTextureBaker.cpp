/*
 * Paints the colours of several quads side by side into one wide texture, makes its mipmaps once,
 * then copies each square, size by size, into the quad's own texture. The wide texture must be at
 * least as wide as the bins together, and each target needs the layout that Layout gives, or the
 * copied squares don't fit.
 */
#include "game/space/terrain/quads/paint/TerrainTextureBaker.h"

#include "engine/graphics/DirectDrawing.h"
#include "engine/graphics/Quality.h"
#include "engine/graphics/textures/CopyPixels.h"
#include "game/space/planets/Planet.h"
#include "game/space/terrain/grid/GridSimplifier.h"
#include "game/space/terrain/quads/meshes/TerrainQuadMeshData.h"
#include "game/space/terrain/quads/paint/TerrainGenMaterials.h"

namespace {
void Paint(DirectDrawing& drawing, const QuadCoords& quad, const TerrainQuadMeshData& data,
           const TerrainGenMaterials& materials, const Planet& planet) {
    PropertyBlock own;
    data.SetRelief(own);
    own.Set("_Steeper", data.steeper);
    // The length of a quad's edge on the ground, shared out among the texels of one side.
    own.Set("_Texel", GridSimplifier::EdgeOf(quad, planet.radius) / TerrainTextureBaker::TextureSize());
    own.Set("_CubeMiddle", quad.trPosition);
    own.Set("_CubeAlong", quad.xDir * quad.size);
    own.Set("_CubeAcross", quad.zDir * quad.size);
    drawing.Cover(*materials.Get(quad, data), 0, own);
}
}

// Each skipped size halves the side: one leaves 128, two leave 64.
int TerrainTextureBaker::TextureSize() { return 256 >> Quality::skippedMips; }

TextureLayout TerrainTextureBaker::Layout() {
    return {.format = PixelFormat::Colour8, .width = TextureSize(), .height = TextureSize(), .mipmaps = true};
}

TextureLayout TerrainTextureBaker::WideLayout(std::size_t bins) {
    TextureLayout wide = Layout();
    wide.width *= int(bins);
    return wide;
}

void TerrainTextureBaker::Bake(const std::vector<Bin>& bins, const TerrainGenMaterials& materials, const Planet& planet,
                               RenderTexture& wide) {
    const int textureSize = TextureSize();
    {
        // Its block ends the drawing before the mipmaps are made from what was drawn.
        DirectDrawing drawing({{wide}});
        for (std::size_t i = 0; i < bins.size(); ++i) {
            drawing.Into(int(i) * textureSize, 0, textureSize, textureSize);
            Paint(drawing, *bins[i].quad, *bins[i].data, materials, planet);
        }
    }
    wide.MakeMipmaps();
    for (std::size_t i = 0; i < bins.size(); ++i) {
        // Offsets shrink with the size: at 256, bin 3 starts at 768, in the next mip at 384. The
        // loop ends after the 1 by 1 mip.
        for (int mip = 0, size = textureSize; size > 0; ++mip, size /= 2)
            CopyPixels({wide, {0, mip}, int(i) * size, 0}, {*bins[i].diffuse, {0, mip}}, size, size);
        bins[i].diffuse->anisotropy = anisotropy;
    }
}
