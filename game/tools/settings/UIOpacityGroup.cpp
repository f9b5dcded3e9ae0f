/*
 * Maps the player's opacity setting onto the range of one canvas group, on enabling and on
 * request.
 */
#include "game/tools/settings/UIOpacityGroup.h"

#include "engine/canvas/CanvasGroup.h"
#include "engine/scene/SceneObject.h"
#include "game/tools/settings/Settings.h"

DEFINE_FIELDS(UIOpacityGroup, canvasGroup, minOpacity, maxOpacity)
COMPONENT(UIOpacityGroup)

void UIOpacityGroup::OnEnabled() { SetOpacity(Settings::generalSettings.uiOpacity); }

void UIOpacityGroup::SetOpacity(float setting) {
    // With a range of 0.4 to 1, a setting of 0.5 gives 0.7.
    if (canvasGroup) canvasGroup->opacity = std::lerp(minOpacity, maxOpacity, std::clamp(setting, 0.0f, 1.0f));
}
