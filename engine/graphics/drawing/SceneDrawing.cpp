/*
 * Draws one camera's picture, in the order that Run sets out. What the camera sees is gathered
 * into a list for colours and one for depth; shadows, depth and shade come next, since lighting
 * the surfaces needs them, and then solid surfaces, sky, transparent ones, effects and outlines.
 * The lists and the shadow and shade tools are shared by all cameras and filled anew in each Run,
 * so one Run must end before the next begins.
 */
#include "engine/graphics/drawing/SceneDrawing.h"

#include <epoxy/gl.h>

#include "engine/graphics/Camera.h"
#include "engine/graphics/ExtraDraw.h"
#include "engine/graphics/Graphics.h"
#include "engine/graphics/Light.h"
#include "engine/graphics/Lighting.h"
#include "engine/graphics/Quality.h"
#include "engine/graphics/Renderer.h"
#include "engine/graphics/drawing/DrawList.h"
#include "engine/graphics/drawing/Lights.h"
#include "engine/graphics/drawing/MaterialUse.h"
#include "engine/graphics/drawing/SkyMirror.h"
#include "engine/graphics/drawing/SunShadows.h"
#include "engine/graphics/effects/ImageEffect.h"
#include "engine/graphics/effects/Outline.h"
#include "engine/graphics/effects/OutlineDrawing.h"
#include "engine/graphics/effects/Shade.h"
#include "engine/graphics/textures/RenderTexture.h"
#include "engine/graphics/textures/TemporaryTexture.h"
#include "engine/graphics/textures/TextureUnits.h"
#include "engine/scene/SceneObject.h"

namespace {
// Kept from picture to picture, so that drawing allocates next to nothing.
struct Tools {
    DrawList colours{DrawList::For::Colours}, depth{DrawList::For::Depth};
    SunShadows shadows;
    Shade shade;
    SkyMirror mirror;
};
Tools& Kept() {
    static Tools tools;
    return tools;
}
}

// The members are set in the order the class declares them: `view` needs the size of `target`.
SceneDrawing::SceneDrawing(Camera& camera)
    : camera(camera),
      target(camera.target ? *camera.target : Graphics::Picture()),
      view(View::Of(camera, {target.width(), target.height()})),
      opening(camera),
      sun(LightBlock::MainSun(camera)) {}

bool SceneDrawing::Run(RenderTexture* screen) {
    LightBlock::SetKeywords(camera, sun);
    if (Lighting::reflection) Kept().mirror.Update(*Lighting::reflection);
    FindVisible();
    // Needs `seen`, which FindVisible has just filled.
    DrawShadows();
    view.Send();
    ClearTarget();
    DrawDepth();
    DrawShade();
    // DrawShade sends this block only if it has shade to draw, so it is sent here in any case.
    LightBlock::Send(camera, sun, Kept().shadows);
    Kept().shade.Bind();
    if (Lighting::reflection) Kept().mirror.Bind();
    BindTarget();
    Kept().colours.Draw(0, DrawQueue::transparent);
    // Between the two queues: it fills what the solid surfaces left free, and transparent ones
    // have to blend with it.
    DrawSky();
    Kept().colours.Draw(DrawQueue::transparent, INT_MAX);
    const bool isFinal = !isContinued || camera.target;
    // The samples become one if no other camera draws on in them, or if outlines or effects need
    // the picture now.
    if (isFinal || !Outline::All().empty() || camera.object().Get<ImageEffect>()) target.Resolve();
    const bool finished = ApplyEffects(screen);
    // If the last effect drew onto the screen, the finished picture is there and no longer in
    // `target`. `finished` can be true only with a screen.
    DrawOutlines(camera, finished ? *screen : target);
    return finished;
}

void SceneDrawing::FindVisible() {
    const Double3 eye = camera.transform().position();
    const ViewVolume volume(Matrix4(view.worldToScreen), eye);
    // Null lets all renderers through. The extra drawings below are tested against the volume even
    // then.
    const ViewVolume* sight = camera.cullsByBounds ? &volume : nullptr;
    Kept().colours.Begin(camera, sight);
    Kept().depth.Begin(camera, sight);
    for (Renderer* renderer : Renderer::All()) {
        if (!(Layer::Mask(renderer->object().layer) & camera.layers) || !renderer->IsShownTo(camera)) continue;
        // Comes before the bounds are asked for, and so also reaches renderers that then prove to
        // be out of sight.
        renderer->BeforeDrawing();
        const Bounds box = renderer->bounds();
        if (box.IsEmpty() || (sight && !sight->Touches(box))) continue;
        seen.Add(box);
        const bool opens = opening.MayHide(*renderer);
        Kept().colours.Add(*renderer, opens);
        Kept().depth.Add(*renderer, opens);
    }
    for (const ExtraDrawing& drawing : ExtraDrawings()) {
        if (!(Layer::Mask(drawing.layer) & camera.layers) || (drawing.camera && drawing.camera != &camera)) continue;
        // Empty bounds mean \"draw regardless\" here, whereas a renderer with an empty box is
        // skipped. Extra drawings don't widen `seen` either.
        if (!drawing.bounds.IsEmpty() && !volume.Touches(drawing.bounds)) continue;
        Kept().colours.Add(drawing);
        Kept().depth.Add(drawing);
    }
    Kept().colours.Send();
    Kept().depth.Send();
}

void SceneDrawing::DrawShadows() {
    Kept().shadows.Clear();
    if (camera.hasShadows && sun && sun->castsShadows && Quality::shadows != Shadows::Off && !seen.IsEmpty())
        Kept().shadows.Draw(camera, *sun, seen);
}

void SceneDrawing::BindTarget() {
    glBindFramebuffer(GL_FRAMEBUFFER, target.framebuffer());
    glViewport(0, 0, target.width(), target.height());
    glDisable(GL_SCISSOR_TEST);
}

void SceneDrawing::ClearTarget() {
    target.ContinueDrawing();
    BindTarget();
    // Clearing obeys the scissor test and the write masks, so BindTarget and a default state have
    // to come first.
    PassState().Apply();
    // With depth running backwards, 0 is the farthest.
    const glm::vec4 colour = camera.background.Linear(), far(0);
    if (camera.clear <= CameraClear::Colour) glClearBufferfv(GL_COLOR, 0, &colour.x);
    // Stencil goes along with depth, which removes an earlier picture's opening marks.
    if (camera.clear <= CameraClear::Depth)
        target.options.stencil ? glClearBufferfi(GL_DEPTH_STENCIL, 0, 0, 0) : glClearBufferfv(GL_DEPTH, 0, &far.x);
}

// First the distances alone: shade is made from them, and hidden surfaces are never lit.
void SceneDrawing::DrawDepth() {
    if (!target.options.depth) return;
    // The mark must be in the stencil before the depth list is drawn, which holds the renderers
    // that may hide the thing.
    opening.Mark(view);
    Kept().depth.Draw(0, DrawQueue::transparent);
}

void SceneDrawing::DrawShade() {
    Tools& tools = Kept();
    tools.shade.Clear();
    const bool hasShade = camera.hasShadows && (Quality::contactShade || tools.shadows.count() > 0);
    // A camera that shows depth gets the depth texture bound even if there is no shade to make.
    if (!target.options.depth || !(hasShade || camera.showsDepth)) return;
    BoundThing{PropertyType::Texture, TextureUnits::depth, target.depthName()}.Bind();
    if (!hasShade) return;
    LightBlock::Send(camera, sun, tools.shadows);
    tools.shade.Draw({target.width(), target.height()}, tools.shadows);
}

void SceneDrawing::DrawSky() {
    if (camera.clear == CameraClear::Sky && Lighting::sky) CoverTarget(*Lighting::sky, 0, {}, {.onlyBehind = true});
}

bool SceneDrawing::ApplyEffects(RenderTexture* screen) {
    std::vector<ImageEffect*> effects = camera.object().GetAll<ImageEffect>();
    // Done first, so that back() below is the last effect that really runs.
    std::erase_if(effects, [](const ImageEffect* effect) { return !effect->IsRunning(); });
    for (ImageEffect* effect : effects) {
        if (screen && effect == effects.back()) {
            effect->Apply(target, *screen);
            return true;
        }
        // Effects read one texture and write another; the exchange then makes the result the next
        // one's source. Of three effects with a screen, two go this way and the third draws onto
        // the screen. Without a screen all three do, and the answer is false.
        const TemporaryTexture result(target);
        effect->Apply(target, *result);
        target.Exchange(*result);
    }
    return false;
}
