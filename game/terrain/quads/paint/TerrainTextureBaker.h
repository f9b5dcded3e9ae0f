// Works out the colours of a quad once, so that no picture has to. Alpha: how much of each biome's second ground there
// is.
#pragma once

#include <vector>

#include "engine/graphics/textures/RenderTexture.h"

class Planet;
class TerrainGenMaterials;
struct QuadCoords;
struct TerrainQuadMeshData;

struct TerrainTextureBaker {
    static constexpr int textureSize = 256, anisotropy = 4;
    static constexpr TextureLayout layout{
        .format = PixelFormat::Colour8, .width = textureSize, .height = textureSize, .mipmaps = true};

    // Several side by side in one wide texture: their smaller sizes are made together, then each gets its own.
    struct Bin {
        const QuadCoords* quad;
        const TerrainQuadMeshData* data;
        RenderTexture* diffuse;
    };
    static void Bake(const std::vector<Bin>& bins, const TerrainGenMaterials& materials, const Planet& planet,
                     RenderTexture& wide);
    static TextureLayout WideLayout(std::size_t bins);
};
