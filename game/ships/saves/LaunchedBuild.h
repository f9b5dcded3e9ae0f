// The rocket of the last launch, as it was built, and where it stood. Kept beside the world as it was before.
#pragma once

#include "game/ships/blueprint/BuildSave.h"
#include "game/space/world/places/LaunchLocation.h"

struct LaunchedBuild {
    BuildSave build;
    LaunchLocationId launchLocationId = LaunchLocationId::LaunchPad_1;
    std::string name;  // of the rocket: others may have had that of the build
    FIELDS(LaunchedBuild, build, launchLocationId, name)
};
