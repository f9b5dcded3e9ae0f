// Mixes a colour: hue, saturation and brightness, metal or not, and how smooth it is. It tells of every change and,
// once, how it was closed.
//
//   picker.Open(color, Loc::Create(), [&](const ColorExtended& now) { ... },
//               [&](bool confirmed, const ColorExtended& chosen) { ... });
#pragma once

#include <functional>

#include "engine/scene/Component.h"
#include "game/tools/paint/ColorExtended.h"

class ImageElement;
class RectTransform;
class TextElement;
class ToggleButton;
class UISlider;
struct Place;

class ColorPicker : public Component {
public:
    // Hidden until it is opened.
    static ColorPicker& AddTo(RectTransform& parent, const Place& landscape, const Place& portrait);

    using Changed = std::function<void(const ColorExtended&)>;
    using Closed = std::function<void(bool confirmed, const ColorExtended&)>;
    void Open(const ColorExtended& color, const std::string& confirmText, Changed changed, Closed closed);
    void Close(bool confirmed);
    bool IsOpen() const;
    const ColorExtended& CurrentColor() const { return currentColor; }
    void SetColor(ColorExtended color);

private:
    void Build(RectTransform& panel);
    UISlider& AddBar(RectTransform& panel, int number);
    void AddButtons(RectTransform& panel);
    void SetMetal(bool on);
    void ShowMetal(bool on);  // greys have neither hue nor saturation

    ColorExtended currentColor;
    Changed onColorChanged;
    Closed onPickerClosed;

    Ref<RectTransform> holder;
    Ref<ImageElement> previewImage;
    Ref<TextElement> colorPickerText, confirmButtonText;
    Ref<UISlider> bars[3], smoothnessSlider;  // hue, saturation, brightness
    Ref<ImageElement> selectorImages[3];
    Ref<ToggleButton> metalCheckbox;
};
