#include "engine/graphics/drawing/SunShadows.h"

#include <epoxy/gl.h>

#include "engine/graphics/Camera.h"
#include "engine/graphics/ExtraDraw.h"
#include "engine/graphics/Graphics.h"
#include "engine/graphics/Light.h"
#include "engine/graphics/Quality.h"
#include "engine/graphics/Renderer.h"
#include "engine/graphics/drawing/PassState.h"
#include "engine/graphics/drawing/TextureUnits.h"
#include "engine/graphics/drawing/View.h"
#include "engine/scene/SceneObject.h"

namespace {
struct Ball {
    Double3 centre;  // relative to the eye
    double radius;
};

// Around the part of the view between two distances.
Ball BallAround(const Camera& camera, double from, double to) {
    const Matrix4 projection = camera.projection();
    const double slope = std::hypot(1 / projection[0][0], 1 / projection[1][1]);
    const double middle = std::min((from + to) / 2 * (1 + slope * slope), to);
    return {camera.transform().forward() * middle, std::hypot(to - middle, to * slope)};
}

double EndOf(int cascade, int count) {
    if (cascade == count - 1) return 1;
    return count == 2 ? Quality::cascadeSplit2 : Quality::cascadeSplits4[cascade];
}
}

void SunShadows::Draw(const Camera& camera, const Light& sun, const Bounds& seen) {
    Fit(camera, sun, seen);
    MakeMaps();
    glEnable(GL_DEPTH_CLAMP);  // what stands between the map and the sun counts, too
    glEnable(GL_POLYGON_OFFSET_FILL);
    glPolygonOffset(-1.5f, -2);
    for (int i = 0; i < used; ++i) DrawCascade(i, camera);
    glDisable(GL_POLYGON_OFFSET_FILL);
    glDisable(GL_DEPTH_CLAMP);
}

void SunShadows::Fit(const Camera& camera, const Light& sun, const Bounds& seen) {
    const bool parallel = camera.orthographicSize > 0;
    const Double3 eye = camera.transform().position();
    used = parallel || Quality::shadowCascades < 2 ? 1 : Quality::shadowCascades < 4 ? 2 : 4;
    const double furthest = std::min(Quality::shadowDistance, camera.farPlane);
    const Rotation toSun = Inverse(sun.transform().rotation());
    double from = camera.nearPlane;
    for (int i = 0; i < used; ++i) {
        const double to = std::max(furthest * EndOf(i, used), from * 1.01);
        const Ball ball = parallel ? Ball{seen.centre() - eye, seen.radius()} : BallAround(camera, from, to);
        const double radius = std::max(ball.radius, 1e-3), grain = radius * 2 / Quality::shadowMapSize;
        // The map moves in whole pixels over the world, so that edges don't crawl when the camera moves.
        Double3 centre = toSun * (eye + ball.centre);
        centre.x = std::round(centre.x / grain) * grain;
        centre.y = std::round(centre.y / grain) * grain;
        const Double3 offset = centre - toSun * eye;
        const double depth = radius * 4;  // three radii towards the sun
        Matrix4 box(0);
        box[0][0] = box[1][1] = 1 / radius;
        box[2][2] = -1 / depth;
        box[3] = {-offset.x / radius, -offset.y / radius, (offset.z + radius) / depth, 1};
        toScreen[i] = box * glm::mat4_cast(toSun);
        const Matrix4 toMap = glm::translate(glm::dmat4(1), {0.5, 0.5, 0}) * glm::scale(glm::dmat4(1), {0.5, 0.5, 1});
        parts[i] = {glm::mat4(toMap * toScreen[i]), float(parallel ? camera.farPlane : to), float(radius * 2),
                    float(depth)};
        from = to;
    }
}

void SunShadows::DrawCascade(int number, const Camera& camera) {
    const Double3 eye = camera.transform().position();
    const ViewVolume volume(toScreen[number], eye, true);
    casters.Begin(eye, Graphics::globals);
    for (const Renderer* renderer : Renderer::All())
        if (renderer->castsShadows && renderer->mesh && (Layer::Mask(renderer->object().layer) & camera.layers) &&
            volume.Touches(renderer->bounds()))
            casters.Add(*renderer);
    for (const ExtraDrawing& drawing : ExtraDrawings())
        if (drawing.castsShadows && (Layer::Mask(drawing.layer) & camera.layers) &&
            (!drawing.camera || drawing.camera == &camera))
            casters.Add(drawing);
    casters.Send();

    View view = View::Of(camera, {size, size});
    view.worldToScreen = toScreen[number];
    view.screenToWorld = glm::inverse(toScreen[number]);
    view.Send();
    const float far = 0;
    glBindFramebuffer(GL_FRAMEBUFFER, targets[number]);
    glViewport(0, 0, size, size);
    PassState().Apply();
    glClearBufferfv(GL_DEPTH, 0, &far);
    casters.Draw(0, DrawList::transparent);
}

void SunShadows::MakeMaps() {
    if (size == Quality::shadowMapSize && layers == used) return;
    size = Quality::shadowMapSize;
    layers = used;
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
