// Shows a sprite, whole or filled in part, or any texture in the shape of the sprite.
// With a material of its own, a shader fills the shape: #include "InterfaceShape.glsl" tells it where.
#pragma once

#include <tuple>

#include "engine/canvas/Graphic.h"
#include "engine/canvas/Sprite.h"

class ImageElement : public Graphic {
public:
    static const FieldList& Fields();
    Sprite sprite;
    std::shared_ptr<Texture> texture;
    std::shared_ptr<Material> material;

    // How much of it is shown: from one side to the other, or around the centre of a disc or ring.
    enum class Fill { Right, Left, Up, Down, Clockwise, Anticlockwise };
    Fill fillDirection = Fill::Right;
    float fillAmount = 1;
    float fillStart = 0;    // of arcs: degrees clockwise from the top
    float fillRange = 360;  // degrees that the full amount covers

    bool showsBlur = false;           // a blurred copy of the picture behind shines through the colour
    static inline bool blurs = true;  // else those show their colour alone, and hide more

    bool TakeChanges() override;
    void Paint(Painter& painter) const override;
    Picture OwnPicture() const override { return {texture.get(), material.get()}; }
    bool WantsBlur() const override { return showsBlur && blurs; }

private:
    std::tuple<Colour, Sprite, std::shared_ptr<Texture>, std::shared_ptr<Material>, Fill, float, float, float, bool,
               bool>
        painted;
};
