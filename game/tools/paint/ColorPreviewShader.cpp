/*
 * Passes colours and patterns to the materials of pictures. A picture of a colour keeps its own
 * material, since the values are stored there; patterns share one, since they differ only in the
 * picture's texture.
 */
#include "game/tools/paint/ColorPreviewShader.h"

#include "engine/canvas/ImageElement.h"
#include "engine/graphics/Material.h"
#include "engine/graphics/shaders/Shader.h"
#include "game/tools/paint/ColorPalettes.h"

void ColorPreviewShader::ApplyToGraphic(ImageElement& image, const ColorExtended& color) {
    // Makes a material only the first time, so that calling this on every move of a slider just
    // updates values.
    if (!image.material || image.material->shader().name() != "UI/ColorPreview")
        image.material = ColorPalettes::ColorPreviewMaterialInstance();
    SetPreviewColor(*image.material, color);
}

void ColorPreviewShader::ApplyToGraphic(ImageElement& image, const PatternTexture& pattern) {
    static const auto material = std::make_shared<Material>("UI/PatternPreview");
    image.material = material;
    image.texture = pattern.patternTexture;
}

void ColorPreviewShader::SetPreviewColor(Material& material, const ColorExtended& color) {
    material.Set("_Color", color.ToColour());
    material.Set("_Metal", double(color.metal));
    // The smoothness as chosen, not the narrowed one from GetEffectiveSmoothness.
    material.Set("_Smoothness", double(color.smoothness));
}

void ColorPreviewShader::SetSelectorColor(Material& material, const ColorExtended& color) {
    material.Set("_Hue", double(color.h));
    material.Set("_Saturation", double(color.s));
    material.Set("_Brightness", double(color.v));
}
