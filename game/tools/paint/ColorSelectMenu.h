// Lets the player choose a colour: one of the standard ones, or one that he mixed himself and can change or delete
// here.
#pragma once

#include <functional>
#include <vector>

#include "engine/scene/Component.h"
#include "game/tools/paint/ColorExtended.h"

class ColorPicker;
class ColorSwatchButton;
class CustomColorCollection;
class MenuScreen;
class RectTransform;
class TextElement;
class UIButton;

// The colour picker on a screen of its own. It hands back what the player confirms.
class ColorPickerMenu : public Component {
public:
    static inline Ref<ColorPickerMenu> main;
    static ColorPickerMenu& AddTo(RectTransform& canvas);

    using Picked = std::function<void(const ColorExtended&)>;
    void Open(const ColorExtended& color, const std::string& confirmText, Picked picked);

private:
    Ref<MenuScreen> menuScreen;
    Ref<ColorPicker> picker;
};

class ColorSelectMenu : public Component {
public:
    static inline Ref<ColorSelectMenu> main;
    static ColorSelectMenu& AddTo(RectTransform& canvas);  // with the screen of the picker

    using Apply = std::function<void(const ColorExtended&)>;
    void Open_ForAstronaut(Apply apply);
    void Open_ForParts(Apply apply);

private:
    void OpenWith(const std::vector<ColorExtended>& standard, CustomColorCollection& custom, Apply apply);
    void Refresh();
    void AddSwatch(RectTransform& grid, const ColorExtended& color, std::function<void()> onClick);
    void Choose(const ColorExtended& color);
    void ToggleSelection(int index);
    void AddCustomColor();
    void EditSelected();
    void DeleteSelected();

    Ref<MenuScreen> menuScreen;
    Ref<RectTransform> standardColorsHolder, customColorsHolder;
    Ref<UIButton> addCustomColorButton, applyButton, editButton, deleteButton;

    std::vector<ColorExtended> menuStandardColors;
    CustomColorCollection* menuCustomColors = nullptr;  // of the palettes
    std::vector<Ref<ColorSwatchButton>> swatches;
    Apply onApply;
    int selectedIndex = -1;  // among the custom colours
};
