// A colour to choose: a ball of that paint on a button.
#pragma once

#include "engine/scene/Component.h"
#include "game/tools/paint/ColorExtended.h"

class ImageElement;
class RectTransform;
class UIButton;

class ColorSwatchButton : public Component {
public:
    static constexpr float size = 90;
    static ColorSwatchButton& AddTo(RectTransform& grid);

    Ref<UIButton> button;
    Ref<ImageElement> image;
    void SetColor(const ColorExtended& color);
    void SetSelected(bool selected);
};
