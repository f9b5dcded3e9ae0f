#include "game/space/world/StationaryData.h"

#include "game/tools/settings/Settings.h"

StationaryData StationaryData::New() { return {.terrainMip = Settings::graphicsSettings.terrainTextures}; }
