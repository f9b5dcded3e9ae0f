// Mixes a colour: hue, saturation and brightness, metal or not, and how smooth it is. It tells of every change and,
// once, how it was closed.
//
//   picker.Open(button.rect(), color, Loc::Create(), [&](const ColorExtended& now) { ... },
//               [&](bool confirmed, const ColorExtended& chosen) { ... });
#pragma once

#include <functional>

#include "engine/scene/Component.h"
#include "game/paint/ColorExtended.h"

class ImageElement;
class RectTransform;
class TextElement;
class ToggleButton;
class UISlider;

class ColorPicker : public Component {
public:
    static ColorPicker& AddTo(RectTransform& parent);  // hidden until it is opened

    using Changed = std::function<void(const ColorExtended&)>;
    using Closed = std::function<void(bool confirmed, const ColorExtended&)>;
    // Stands at the right of the anchor; without one it stays where its parent puts it.
    void Open(const RectTransform* anchor, const ColorExtended& color, const std::string& confirmText, Changed changed,
              Closed closed);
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
