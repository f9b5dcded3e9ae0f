// Changes what a camera has drawn. Stands on the camera's object; several work in the order of the components.
#pragma once

#include "engine/scene/Component.h"

class RenderTexture;

class ImageEffect : public Component {
public:
    // Draws the finished `picture` anew into `result`. The picture is linear light, not limited to 1.
    // The last result goes to the screen, which may be larger and shows only 0 to 1.
    virtual void Apply(const RenderTexture& picture, RenderTexture& result) = 0;
};
