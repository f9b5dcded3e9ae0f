// The list of all actions with their keys, for the keyboard or for the gamepad, on a copy of the bindings.
#pragma once

#include <functional>
#include <span>
#include <vector>

#include "engine/scene/ComponentType.h"
#include "game/tools/settings/KeybindingSettings.h"

class KeybindingElement;
class RectTransform;

class KeybindingsTab : public Component {
public:
    // `holder` is what stays in view while a key is awaited.
    static KeybindingsTab& AddTo(RectTransform& left, RectTransform& right, SceneObject& holder, bool forGamepad);
    void OnOpenMenu(const KeybindingSettings& settings);
    KeybindingSettings settingsCopy;

private:
    using Getter = std::span<KeyBinding> (*)(KeybindingSettings&);
    void AddBindingRows(RectTransform& left, RectTransform& right);
    void CreateKeybinding(RectTransform& list, class TranslationText (*title)(), Getter bindings);

    Ref<SceneObject> holder;
    bool isForGamepad = false;
    std::vector<Ref<KeybindingElement>> bindingElements;
};
