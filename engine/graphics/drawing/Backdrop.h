// The screen's picture, blurred, for dark glass to lie on.
#pragma once

#include <memory>

#include "engine/graphics/textures/RenderTexture.h"

class Backdrop {
public:
    void Begin();  // of a frame, when the scene is drawn and the interface is not
    const RenderTexture& Get();

private:
    void Blur();
    std::unique_ptr<RenderTexture> picture;
    bool isWanted = false, isFresh = false;
};
