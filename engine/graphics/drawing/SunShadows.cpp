#include "engine/graphics/drawing/SunShadows.h"

#include <epoxy/gl.h>

#include "engine/graphics/Camera.h"
#include "engine/graphics/ExtraDraw.h"
#include "engine/graphics/Light.h"
#include "engine/graphics/Quality.h"
#include "engine/graphics/Renderer.h"
#include "engine/graphics/drawing/View.h"
#include "engine/graphics/shaders/PassState.h"
#include "engine/graphics/textures/TextureUnits.h"
#include "engine/scene/SceneObject.h"

namespace {
constexpr double sameSun = 0.045;  // degrees; a map that turned with the sun in every frame would let edges crawl
}

void SunShadows::Draw(const Camera& camera, const Light& sun, const Bounds& seen) {
    if (AngleBetween(drawnSun, sun.transform().rotation()) > sameSun) drawnSun = sun.transform().rotation();
    parts = ShadowFit::Cascades(camera, drawnSun, seen);
    MakeMaps();
    glEnable(GL_DEPTH_CLAMP);  // what stands between the map and the sun counts, too
    glEnable(GL_POLYGON_OFFSET_FILL);
    glPolygonOffset(-1.5f, -2);
    for (int i = 0; i < count(); ++i) DrawCascade(i, camera);
    glDisable(GL_POLYGON_OFFSET_FILL);
    glDisable(GL_DEPTH_CLAMP);
}

void SunShadows::FindCasters(const ShadowFit& part, const Camera& camera) {
    const Double3 eye = camera.transform().position();
    const ViewVolume volume(part.receivers, eye, true);
    const double smallest = part.width / size;  // less than a pixel throws no shadow
    casters.Begin(camera, &volume);
    for (const Renderer* renderer : Renderer::All()) {
        if (!renderer->castsShadows || !renderer->mesh || !(Layer::Mask(renderer->object().layer) & camera.layers))
            continue;
        const Bounds box = renderer->bounds();
        if (box.radius() * 2 > smallest && volume.Touches(box) && renderer->IsShownTo(camera)) casters.Add(*renderer);
    }
    for (const ExtraDrawing& drawing : ExtraDrawings())
        if (drawing.castsShadows && (Layer::Mask(drawing.layer) & camera.layers) &&
            (!drawing.camera || drawing.camera == &camera))
            casters.Add(drawing);
    casters.Send();
}

void SunShadows::DrawCascade(int number, const Camera& camera) {
    FindCasters(parts[number], camera);
    View view = View::Of(camera, {size, size});
    view.worldToScreen = parts[number].toScreen;
    view.screenToWorld = glm::inverse(parts[number].toScreen);
    view.Send();
    const float far = 0;
    glBindFramebuffer(GL_FRAMEBUFFER, targets[number]);
    glViewport(0, 0, size, size);
    PassState().Apply();
    glClearBufferfv(GL_DEPTH, 0, &far);
    casters.Draw(0, DrawQueue::transparent);
}

void SunShadows::MakeMaps() {
    if (size == Quality::ShadowPixels() && layers == count()) return;
    size = Quality::ShadowPixels();
    layers = count();
    unsigned name;
    glCreateTextures(GL_TEXTURE_2D_ARRAY, 1, &name);
    maps = GpuName(GpuName::Kind::Texture, name);
    glTextureStorage3D(maps, 1, GL_DEPTH_COMPONENT32F, size, size, layers);
    for (int i = 0; i < layers; ++i) {
        targets[i] = GpuName::Make(GpuName::Kind::Framebuffer);
        glNamedFramebufferTextureLayer(targets[i], GL_DEPTH_ATTACHMENT, maps, 0, i);
    }
    for (GpuName* sampler : {&compare, &plain}) {
        *sampler = GpuName::Make(GpuName::Kind::Sampler);
        glSamplerParameteri(*sampler, GL_TEXTURE_WRAP_S, GL_CLAMP_TO_EDGE);
        glSamplerParameteri(*sampler, GL_TEXTURE_WRAP_T, GL_CLAMP_TO_EDGE);
        glSamplerParameteri(*sampler, GL_TEXTURE_MIN_FILTER, sampler == &compare ? GL_LINEAR : GL_NEAREST);
        glSamplerParameteri(*sampler, GL_TEXTURE_MAG_FILTER, sampler == &compare ? GL_LINEAR : GL_NEAREST);
    }
    glSamplerParameteri(compare, GL_TEXTURE_COMPARE_MODE, GL_COMPARE_REF_TO_TEXTURE);
    glSamplerParameteri(compare, GL_TEXTURE_COMPARE_FUNC, GL_GEQUAL);
}

void SunShadows::Bind() const {
    BoundThing{PropertyType::TextureArray, TextureUnits::shadows, maps, compare}.Bind();
    BoundThing{PropertyType::TextureArray, TextureUnits::plainShadows, maps, plain}.Bind();
}
