/*
 * Map mode steps with empty bodies; the task ends without waiting for a frame.
 */
#include "game/map/MapModeSwitcher.h"

#include "engine/tasks/Task.h"

COMPONENT(MapModeSwitcher)

void MapModeSwitcher::OnStart() {}
void MapModeSwitcher::OnMapModeToggled() {}
Task<> MapModeSwitcher::UpdateMinZoomNextFrame() { co_return; }
