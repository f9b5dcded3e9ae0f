// The key that shows the chosen symmetry, and its menu. A choice also changes the copies of the one selected part.
#pragma once

#include <map>
#include <string>

#include "engine/scene/ComponentType.h"
#include "game/ships/blueprint/BuildSave.h"
#include "game/tools/ui/screens/PopupManager.h"

class ImageElement;
class PartBuilder;
class RectTransform;
class UIButton;

class SymmetryMenu : public Component, public IPopup {
public:
    static SymmetryMenu& AddTo(RectTransform& bay, UIButton& key, PartBuilder& builder);

    void Toggle();
    void Close() override;
    bool IsOpen() const override;

private:
    void AddOption(SymmetryMode mode, int count);
    void Choose(SymmetryMode mode, int count);
    void ShowChoice();

    Ref<PartBuilder> builder;
    Ref<ImageElement> icon;
    Ref<RectTransform> menu;
    std::map<std::string, Ref<UIButton>> options;  // by icon
};
