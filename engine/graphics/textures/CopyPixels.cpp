/*
 * Fills one texture from another on the card, without a detour through memory. CopySlice goes
 * through the sizes of the target: where both sides agree the pixels are copied as they are,
 * elsewhere the Convert material draws them.
 */
#include "engine/graphics/textures/CopyPixels.h"

#include <epoxy/gl.h>

#include "engine/graphics/DirectDrawing.h"
#include "engine/graphics/Material.h"
#include "engine/graphics/textures/Formats.h"

void CopyPixels(const PixelPlace& from, const PixelPlace& to, int width, int height) {
    glCopyImageSubData(from.texture.gpuName(), OnCard(from.texture.layout().shape), from.slice.mip, from.x, from.y,
                       from.slice.index, to.texture.gpuName(), OnCard(to.texture.layout().shape), to.slice.mip, to.x,
                       to.y, to.slice.index, width, height, 1);
}

namespace {
void Convert(const Texture& from, Slice source, const RenderTexture& to, Slice target) {
    // Both lists follow the order of TextureShape, whose number picks the entry.
    static const char* names[] = {"_Flat", "_Array", "_Cube"};
    static const char* keywords[] = {"FLAT", "ARRAY", "CUBE"};
    const int shape = int(from.layout().shape);
    Material convert("Convert");
    convert.SetKeyword(keywords[shape]);
    // This pointer owns nothing, so the texture isn't deleted with the material.
    convert.Set(names[shape], TexturePointer(TexturePointer(), &from));
    convert.Set("_Slice", source.index);
    convert.Set("_Mip", source.mip);
    DirectDrawing({{to, target}}).Cover(convert);
}
}

void CopySlice(const Texture& from, int index, const RenderTexture& to, int toIndex) {
    const TextureLayout &a = from.layout(), &b = to.layout();
    const bool same = a.format == b.format && a.width == b.width && a.height == b.height;
    const int sizes = MipCount(b), known = MipCount(a);
    for (int mip = 0; mip < sizes; ++mip) {
        // A source with fewer sizes lends its smallest one to the rest: from a texture without
        // mipmaps to an equal one of 256 pixels that has them, size 0 is copied and sizes 1 to 8
        // are drawn from it.
        const Slice source{index, std::min(mip, known - 1)}, target{toIndex, mip};
        if (same && mip < known)
            CopyPixels({from, source}, {to, target}, std::max(a.width >> mip, 1), std::max(a.height >> mip, 1));
        else Convert(from, source, to, target);
    }
}
