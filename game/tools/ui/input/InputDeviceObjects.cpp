/*
 * Shows either the keyboard object or the gamepad object, decided anew each frame. A handheld
 * counts as having a gamepad; an unset object is skipped.
 */
#include "game/tools/ui/input/InputDeviceObjects.h"

#include "engine/input/Input.h"
#include "engine/scene/SceneObject.h"
#include "game/tools/core/Platform.h"

DEFINE_FIELDS(InputDeviceObjects, keyboardObject, gamepadObject)
COMPONENT(InputDeviceObjects)

void InputDeviceObjects::OnFrame() {
    const bool hasGamepad = Platform::IsHandheld() || !Input::gamepads().empty();
    if (keyboardObject) keyboardObject->SetActive(!hasGamepad);
    if (gamepadObject) gamepadObject->SetActive(hasGamepad);
}
