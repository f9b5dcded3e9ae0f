// Between a blueprint and the building bay.
#include "game/blueprint/BuildSave.h"
#include "game/build/BuildManager.h"

// A created blueprint carries just its name; loading checks first, so a check that throws leaves
// the bay uncleared.
BuildSave BuildSave::Create(const std::optional<std::string>& saveName) {
    BuildSave save;
    save.saveName = saveName;
    return save;
}

void BuildSave::Load(const BuildSave& save) {
    save.Check();
    BuildManager::main->ClearBuildArea();
    BuildManager::main->saveName = save.saveName;
}
