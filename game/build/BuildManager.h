// The building bay: the order of its frame, its tools and modes, and the ways out of it.
#pragma once

#include <optional>
#include <string>
#include <vector>

#include "engine/scene/ComponentType.h"
#include "game/blueprint/BuildSave.h"

class PartBuilder;

class BuildManager : public Component {
public:
    static inline Ref<BuildManager> main;  // while the bay is open
    BuildManager();

    Ref<PartBuilder> builder;

    std::optional<std::string> saveName;  // of the blueprint that this build was loaded from or saved as
    std::vector<std::string> crew_Build;  // names of those who will fly it

    void ClearBuildArea();

    // Ways out. Each one saves the build first.
    static void SavePersistent();
    static void ExitToSpaceCenter();
    static void ExitToFlight();
};
