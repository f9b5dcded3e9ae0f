/*
 * Copies the picture into a temporary texture and then draws over the whole picture with a
 * material that reads the copy, because a pass can't reliably read the texture it is drawing into.
 */
#include "engine/graphics/effects/EdgeSmoothing.h"

#include <epoxy/gl.h>

#include "engine/graphics/Material.h"
#include "engine/graphics/drawing/MaterialUse.h"
#include "engine/graphics/textures/CopyPixels.h"
#include "engine/graphics/textures/TemporaryTexture.h"

void SmoothEdges(const RenderTexture& picture) {
    static const Material smooth("SmoothEdges");
    static const PropertyName mainTexture("_MainTex");
    const TemporaryTexture before(picture);
    CopyPixels({picture}, {*before}, picture.width(), picture.height());
    PropertyBlock own;
    own.Set(mainTexture, TexturePointer(TexturePointer(), &*before));
    picture.BindPicture();
    glViewport(0, 0, picture.width(), picture.height());
    glDisable(GL_SCISSOR_TEST);
    // The shader writes colours as the screen shows them, so the card must not convert them again;
    // later drawing finds the conversion switched back on.
    glDisable(GL_FRAMEBUFFER_SRGB);
    CoverTarget(smooth, 0, own, {.colours = SurfaceValues::Colours::AsOnScreen});
    glEnable(GL_FRAMEBUFFER_SRGB);
}
