/*
 * Sets the camera's vertical view angle each late frame from `value`, the tangent of half the
 * diagonal angle.
 */
#include "game/tools/core/scene/CameraDiagonalFov.h"

#include "engine/graphics/Camera.h"
#include "engine/input/Input.h"
#include "engine/scene/SceneObject.h"

DEFINE_FIELDS(CameraDiagonalFov, value)
COMPONENT(CameraDiagonalFov)

void CameraDiagonalFov::OnLateFrame() {
    // At 800 by 600 the diagonal is 1000, so the share is 0.6.
    const double share = Screen::height() / std::hypot(Screen::width(), Screen::height());
    object().Get<Camera>()->fieldOfView = 2 * std::atan(share * value) / degrees;
}
