/*
 * Builds a grid cell with a ball of paint and a ring around it that shows the selection. The ring
 * is there from the start, and SetSelected only switches it on and off.
 */
#include "game/tools/paint/ColorSwatchButton.h"

#include "game/tools/paint/ColorPreviewShader.h"
#include "game/tools/ui/Make.h"

COMPONENT(ColorSwatchButton)

ColorSwatchButton& ColorSwatchButton::AddTo(RectTransform& grid) {
    UIButton& button = Make::Cell(grid);
    button.object().name = "Swatch";
    RectTransform& outline = Make::Image(button.rect(), Sprite::Ring(Look::buttonRadius, 4), Look::amber).rect();
    outline.object().name = "Select Outline";
    outline.object().SetActive(false);
    ColorSwatchButton& swatch = button.object().Add<ColorSwatchButton>();
    swatch.button = button;
    swatch.image = Make::Image(button.rect(), Sprite::Disc(), {});
    // The 12 left free at the edge keep the ball clear of the ring, which is 4 wide.
    swatch.image->rect().Fill(12);
    return swatch;
}

void ColorSwatchButton::SetColor(const ColorExtended& color) { ColorPreviewShader::ApplyToGraphic(*image, color); }
// Finds the ring by the name that AddTo gave it, so both must change together.
void ColorSwatchButton::SetSelected(bool selected) { object().FindChild("Select Outline")->SetActive(selected); }
