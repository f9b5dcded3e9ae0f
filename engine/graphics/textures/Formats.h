// What the graphics card calls our pixel formats.
#pragma once

#include <epoxy/gl.h>

#include "engine/graphics/textures/Texture.h"

// Translates our formats and shapes into the constants that OpenGL calls take, and counts the
// sizes of a texture. Both OnCard functions look up a table by the number of the enum value, so
// the tables must keep the order of PixelFormat and TextureShape.
struct FormatOnCard {
    GLenum internal, channels, type;
    int bytes;  // a pixel
};

inline const FormatOnCard& OnCard(PixelFormat format) {
    static constexpr FormatOnCard formats[] = {
        {GL_SRGB8_ALPHA8, GL_RGBA, GL_UNSIGNED_BYTE, 4},
        {GL_RGBA8, GL_RGBA, GL_UNSIGNED_BYTE, 4},
        {GL_R8, GL_RED, GL_UNSIGNED_BYTE, 1},
        {GL_RG8, GL_RG, GL_UNSIGNED_BYTE, 2},
        {GL_R16, GL_RED, GL_UNSIGNED_SHORT, 2},
        {GL_RG16, GL_RG, GL_UNSIGNED_SHORT, 4},
        {GL_RGBA16, GL_RGBA, GL_UNSIGNED_SHORT, 8},
        {GL_R16F, GL_RED, GL_HALF_FLOAT, 2},
        {GL_RG16F, GL_RG, GL_HALF_FLOAT, 4},
        {GL_RGBA16F, GL_RGBA, GL_HALF_FLOAT, 8},
        {GL_R32F, GL_RED, GL_FLOAT, 4},
        {GL_RG32F, GL_RG, GL_FLOAT, 8},
        {GL_RGBA32F, GL_RGBA, GL_FLOAT, 16},
        {GL_R11F_G11F_B10F, GL_RGB, GL_UNSIGNED_INT_10F_11F_11F_REV, 4},
    };
    return formats[int(format)];
}

inline GLenum OnCard(TextureShape shape) {
    static constexpr GLenum shapes[] = {GL_TEXTURE_2D, GL_TEXTURE_2D_ARRAY, GL_TEXTURE_CUBE_MAP, GL_TEXTURE_3D};
    return shapes[int(shape)];
}

inline int MipCount(const TextureLayout& layout) {
    if (!layout.mipmaps) return 1;
    int count = 1;
    // The longer side decides, and halves are rounded down: 640 by 480 goes 640, 320, 160, 80, 40,
    // 20, 10, 5, 2, 1, which makes 10 sizes.
    for (int size = std::max(layout.width, layout.height); size > 1; size /= 2) ++count;
    return count;
}
