// Gives pictures of a colour and the bars of the colour picker what they show.
#pragma once

#include "game/tools/paint/ColorExtended.h"

class ImageElement;
class Material;
struct PatternTexture;

class ColorPreviewShader {
public:
    // A ball of that paint; the picture gets a material of its own for it.
    static void ApplyToGraphic(ImageElement& image, const ColorExtended& color);
    // A pattern in the colours of a new part
    static void ApplyToGraphic(ImageElement& image, const PatternTexture& pattern);

    static void SetPreviewColor(Material& material, const ColorExtended& color);
    static void SetSelectorColor(Material& material, const ColorExtended& color);
};
