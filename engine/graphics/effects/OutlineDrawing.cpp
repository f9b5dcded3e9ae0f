/*
 * Draws outlines in two steps. First the renderers below each outline's object are drawn in its
 * colour into an empty mask, while a rectangle grows around the boxes of what was drawn. Then one
 * pass over the picture reads the mask and draws the lines, cut to that rectangle so that the rest
 * of the picture costs nothing. Without outlines, or when the camera sees none of their renderers,
 * the picture stays untouched.
 */
#include "engine/graphics/effects/OutlineDrawing.h"

#include <epoxy/gl.h>

#include "engine/graphics/Camera.h"
#include "engine/graphics/DirectDrawing.h"
#include "engine/graphics/Renderer.h"
#include "engine/graphics/drawing/MaterialUse.h"
#include "engine/graphics/effects/Outline.h"
#include "engine/graphics/textures/TemporaryTexture.h"
#include "engine/scene/SceneObject.h"

namespace {
struct Rectangle {
    // Starts inside out, so that the first corner sets both ends. While lowest.x is still greater
    // than highest.x, nothing has been added.
    Vector2 lowest{1e9f, 1e9f}, highest{-1e9f, -1e9f};
};

// Where the box lies in the picture; all of it when the box reaches behind the camera.
void Add(Rectangle& rectangle, const Bounds& box, const Camera& camera) {
    for (int corner = 0; corner < 8; ++corner) {
        const Double3 place =
            camera.WorldToScreen({corner & 1 ? box.highest.x : box.lowest.x, corner & 2 ? box.highest.y : box.lowest.y,
                                  corner & 4 ? box.highest.z : box.lowest.z});
        // A corner behind the near plane has no usable place in the picture, so it stretches the
        // rectangle from 0 to the full size instead.
        const bool behind = place.z < camera.nearPlane;
        rectangle.lowest = glm::min(rectangle.lowest, behind ? Vector2(0) : Vector2(place.x, place.y));
        rectangle.highest = glm::max(rectangle.highest, behind ? camera.pixelSize() : Vector2(place.x, place.y));
    }
}

void DrawSilhouettes(const Camera& camera, RenderTexture& mask, Rectangle& touched) {
    static const Material silhouette("Silhouette"), bent("SilhouetteBent");
    static const PropertyName colour("_Color"), bones("_Bones");
    const Double3 eye = camera.transform().position();
    mask.Clear();
    // This view only turns and doesn't move, so each object's place has to be given relative to
    // the eye, as is done below.
    DirectDrawing drawing({{mask}}, camera.projection() * glm::mat4_cast(Inverse(camera.transform().rotation())));
    for (const Outline* outline : Outline::All()) {
        PropertyBlock own;
        own.Set(colour, outline->colour);
        outline->object().ForEachBelow<Renderer>([&](const Renderer& renderer) {
            // What comes after all see-through things only glows, and has no edge.
            const bool isGlow =
                !renderer.materials.empty() && renderer.materials.front() && renderer.materials.front()->queue() > 3000;
            if (!renderer.IsRunning() || !renderer.mesh || isGlow ||
                !(Layer::Mask(renderer.object().layer) & camera.layers) || !renderer.IsShownTo(camera))
                return;
            Matrix4 place = renderer.transform().localToWorld();
            place[3] -= glm::dvec4(ToGlm(eye), 0);
            const PropertyValue* pose = renderer.block().Find(bones);
            // A renderer with a pose needs the material that bends the mesh by its bones;
            // otherwise the silhouette would show it unbent.
            if (pose) own.Set(bones, std::get<std::vector<glm::vec4>>(*pose));
            drawing.Draw(*renderer.mesh, pose ? bent : silhouette, 0, place, own);
            Add(touched, renderer.bounds(), camera);
        });
    }
}
}

void DrawOutlines(const Camera& camera, const RenderTexture& picture) {
    if (Outline::All().empty()) return;
    const TemporaryTexture mask(picture.width(), picture.height(), PixelFormat::Colour8);
    Rectangle touched;
    DrawSilhouettes(camera, *mask, touched);
    if (touched.lowest.x > touched.highest.x) return;

    static Material edges("Outline");
    double width = 0;
    // The shader gets a single width, so the widest outline decides for all: with widths of 4 and
    // 8, both are drawn with 8.
    for (const Outline* outline : Outline::All()) width = std::max(width, outline->width);
    // A width of 6 gives 12 pixels in a picture 2160 high, so lines look equally thick at every
    // resolution.
    const float reach = float(width) * picture.height() / 1080;
    edges.Set("_Width", reach);
    edges.Set("_MainTex", TexturePointer(TexturePointer(), &*mask));
    // The line lies outside the silhouette, so the rectangle grows by its reach on both sides: 100
    // to 200 with a reach of 6 begins at 94 and is 114 wide. The 2 extra pixels make up for
    // cutting off fractions.
    const glm::ivec2 from(touched.lowest - reach), size(touched.highest - touched.lowest + 2 * reach + 2.0f);
    picture.BindPicture();
    glViewport(0, 0, picture.width(), picture.height());
    glEnable(GL_SCISSOR_TEST);
    glScissor(from.x, from.y, size.x, size.y);
    CoverTarget(edges, 0, {});
    glDisable(GL_SCISSOR_TEST);
    // The pointer doesn't own the mask, and this material outlives it, so it must not keep the
    // pointer after the temporary texture is gone.
    edges.Remove("_MainTex");
}
