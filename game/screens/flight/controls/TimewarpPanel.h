// The keys of time warp, with the speed between them where there is room for it.
#pragma once

#include "engine/scene/ComponentType.h"

class RectTransform;
class TextElement;
class UIButton;

class TimewarpPanel : public Component {
public:
    static TimewarpPanel& AddTo(RectTransform& hud);

    void OnLateFrame() override;

private:
    Ref<UIButton> decelerateTimeButton;
    Ref<TextElement> timewarpSpeedText;
};
