// A panel that follows the player's wish for a more or less transparent interface.
#pragma once

#include "engine/scene/ComponentType.h"

class CanvasGroup;

class UIOpacityGroup : public Component {
public:
    static const FieldList& Fields();
    Ref<CanvasGroup> canvasGroup;
    float minOpacity = 0, maxOpacity = 1;  // at the ends of the setting

    void SetOpacity(float setting);
    void OnEnabled() override;
};
