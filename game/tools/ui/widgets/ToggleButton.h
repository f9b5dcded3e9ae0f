// A switch: a click on its button turns it over. Its look is a clip from off to on.
#pragma once

#include "engine/animation/Clip.h"
#include "engine/scene/Component.h"
#include "game/tools/ui/widgets/UIEvent.h"

class UIButton;

struct Turning {
    bool raiseEvent = false, animate = false;
};

class ToggleButton : public Component {
public:
    static const FieldList& Fields();
    Ref<UIButton> button;
    Clip toggleAnimation;

    bool state() const { return isOn; }
    void SetValue(bool on, Turning how = {});
    UIEvent<bool> onValueChanged;
    std::function<bool()> canToggle;  // asked before every click; none: always

    void OnCreated() override;
    void OnLateFrame() override;

private:
    void Toggle();
    bool isOn = false;
    double shownAt = 0;  // seconds into the clip
};
