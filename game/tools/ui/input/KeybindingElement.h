// A row of the key settings. A click waits for the next key, button or stick, which becomes the binding;
// Escape or another click keeps the old one. Control may be held with a key.
#pragma once

#include <functional>

#include "engine/scene/Component.h"

class KeyBinding;
class MenuScreen;
class TextElement;
class UIButton;

class KeybindingElement : public Component {
public:
    static const FieldList& Fields();
    Ref<UIButton> button;
    Ref<TextElement> text;

    // `holder` is what the settings show: it stays in view meanwhile. The binding is looked up each time.
    void Initialize(SceneObject& holder, std::function<KeyBinding&()> binding);
    void UpdateText();

    void OnFrame() override;

private:
    void Open();
    void Take(const KeyBinding& binding);
    void EndCapture();

    Ref<SceneObject> holder;
    Ref<MenuScreen> menu;  // open while it waits
    std::function<KeyBinding&()> bindingGetter;
    bool isCapturing = false;
    long openedFrame = 0;
};
