// `live on` in driving scripts: every frame is drawn, and the ground comes bit by bit.
#include "engine/frame/Frame.h"
#include "engine/scene/AtStart.h"
#include "game/space/terrain/quads/TerrainRenderer.h"
#include "game/space/terrain/scatter/GroundObjectsManager.h"
#include "game/tools/driving/DrivingScript.h"

namespace {
Task<> ShowLive(DrivingScript&, DrivingScript::Command command) {
    Frame::drawing = command.words[1] == "on";
    TerrainRenderer::waitsWithoutWindow = GroundObjectsManager::waitsWithoutWindow = !Frame::drawing;
    co_return;
}

AT_START { DrivingScript::AddCommand({"live", "live on or live off", 1, 1, {}, ShowLive}); };
}
