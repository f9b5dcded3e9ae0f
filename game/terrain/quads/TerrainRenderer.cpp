#include "game/terrain/quads/TerrainRenderer.h"

COMPONENT(TerrainRenderer)

void TerrainRenderer::Initialize(int on, Planet&, bool, std::shared_ptr<Material>) { layer = on; }
