// Writes all that a planet's terrain runtime knows into the materials that bake and draw its ground.
#pragma once

class Material;
struct TerrainGlobalData;

void SetTerrainProperties(Material& material, const TerrainGlobalData& definition, double planetRadius);
