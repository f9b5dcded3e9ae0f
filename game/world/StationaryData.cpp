/*
 * Makes a record stamped with the terrain texture setting in force at that moment.
 */
#include "game/world/StationaryData.h"

#include "game/settings/Settings.h"

StationaryData StationaryData::New() { return {.terrainMip = Settings::graphicsSettings.terrainTextures}; }
