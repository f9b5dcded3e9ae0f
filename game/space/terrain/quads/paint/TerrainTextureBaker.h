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
    static constexpr int anisotropy = 4;
    static int TextureSize();  // a side, as the player wants textures
    static TextureLayout Layout();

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
