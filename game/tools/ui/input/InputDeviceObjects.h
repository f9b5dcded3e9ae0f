// Shows the hints for the keyboard, or those for the gamepad while one is connected.
#pragma once

#include "engine/scene/Component.h"

class InputDeviceObjects : public Component {
public:
    static const FieldList& Fields();
    Ref<SceneObject> keyboardObject, gamepadObject;
    void OnFrame() override;
};
