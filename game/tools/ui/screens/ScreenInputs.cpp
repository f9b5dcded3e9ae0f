/*
 * Reports a missing owner at the start, and empties all records together, so that no input of an
 * earlier frame is read twice.
 */
#include "game/tools/ui/screens/ScreenInputs.h"

#include "engine/log/Log.h"
#include "engine/scene/SceneObject.h"
#include "game/tools/ui/screens/MenuScreen.h"

DEFINE_FIELDS(ScreenInputs, owner)
COMPONENT(ScreenInputs)

void ScreenInputs::OnStart() {
    if (!owner) Log::Error("ScreenInputs: No owner set");
}

void ScreenInputs::ClearInputs() {
    inputStart.clear();
    inputStay.clear();
    inputEnd.clear();
    zoom.reset();
    drag.reset();
}
