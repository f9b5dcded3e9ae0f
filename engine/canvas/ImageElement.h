// Shows a sprite, whole or filled in part, or any texture in the shape of the sprite.
#pragma once

#include <memory>

#include "engine/canvas/Graphic.h"
#include "engine/canvas/Sprite.h"

class Texture;

class ImageElement : public Graphic {
public:
    static const FieldList& Fields();
    Sprite sprite;
    std::shared_ptr<Texture> texture;

    // How much of it is shown: from one side to the other, or around the centre.
    enum class Fill { Right, Left, Up, Down, Clockwise, Anticlockwise };
    Fill fillDirection = Fill::Right;
    float fillAmount = 1;
    float fillStart = 0;    // of arcs: degrees clockwise from the top
    float fillRange = 360;  // degrees that the full amount covers

    bool showsBlur = false;  // a blurred copy of the picture behind shines through the colour
};
