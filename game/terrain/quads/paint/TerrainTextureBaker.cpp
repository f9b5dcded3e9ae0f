/*
 * Paints a quad's colours into a texture in one pass: the relief, the size of a texel and the
 * quad's place on the cube go into a property block, and the material chosen for the quad covers
 * the whole target.
 */
#include "game/terrain/quads/paint/TerrainTextureBaker.h"

#include "engine/graphics/DirectDrawing.h"
#include "engine/graphics/Material.h"
#include "game/planets/Planet.h"
#include "game/terrain/grid/GridSimplifier.h"
#include "game/terrain/quads/paint/TerrainGenMaterials.h"
#include "game/terrain/quads/meshes/TerrainQuadMeshData.h"

void TerrainTextureBaker::Bake(const QuadCoords& quad, const TerrainQuadMeshData& data,
                               const TerrainGenMaterials& materials, const Planet& planet, RenderTexture& diffuse) {
    PropertyBlock own;
    data.SetRelief(own);
    own.Set("_Texel", GridSimplifier::EdgeOf(quad, planet.radius) / textureSize);
    own.Set("_CubeMiddle", quad.trPosition);
    own.Set("_CubeAlong", quad.xDir * quad.size);
    own.Set("_CubeAcross", quad.zDir * quad.size);
    DirectDrawing({{diffuse}}).Cover(*materials.Get(quad, data), 0, own);
    // Only after drawing, as the smaller sizes are made from the full one.
    diffuse.MakeMipmaps();
    diffuse.anisotropy = anisotropy;
}
