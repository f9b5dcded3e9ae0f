// Scripts can ask which screen is open: "Flight", "Pause", "Worlds".
#include <nlohmann/json.hpp>

#include "engine/scene/AtStart.h"
#include "engine/scene/SceneObject.h"
#include "game/tools/driving/GameState.h"
#include "game/tools/ui/screens/ScreenManager.h"

namespace {
AT_START {
    GameState::Add("screen", [](Json& answer) {
        if (ScreenManager::main && ScreenManager::main->currentScreen)
            answer = ScreenManager::main->currentScreen->object().name;
    });
};
}
