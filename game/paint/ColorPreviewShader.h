// Gives pictures of a colour and the bars of the colour picker what they show.
#pragma once

#include "game/paint/ColorExtended.h"

class ImageElement;
class Material;

class ColorPreviewShader {
public:
    // A ball of that paint; the picture gets a material of its own for it.
    static void ApplyToGraphic(ImageElement& image, const ColorExtended& color);
    static void SetPreviewColor(Material& material, const ColorExtended& color);
    static void SetSelectorColor(Material& material, const ColorExtended& color);
};
