// Copies between textures on the graphics card.
#pragma once

#include "engine/graphics/textures/Texture.h"

struct PixelPlace {
    const Texture& texture;
    Slice slice = {};
    int x = 0, y = 0;
};

// Both textures have the same format.
void CopyPixels(const PixelPlace& from, const PixelPlace& to, int width, int height);

class RenderTexture;
// A whole slice or face with all its sizes. Other formats and sizes are converted.
void CopySlice(const Texture& from, int index, const RenderTexture& to, int toIndex);
