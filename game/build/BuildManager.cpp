/*
 * A new instance becomes the current bay on construction, in main and in SceneState alike.
 */
#include "game/build/BuildManager.h"

#include "game/core/scene/SceneState.h"

COMPONENT(BuildManager)

BuildManager::BuildManager() {
    main = this;
    SceneState::buildManager = this;
}

void BuildManager::ClearBuildArea() {}
void BuildManager::SavePersistent() {}
void BuildManager::ExitToSpaceCenter() {}
void BuildManager::ExitToFlight() {}
