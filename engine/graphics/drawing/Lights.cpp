/*
 * Fills a LightBlock with the sun, ambient light, shadow maps and nearest lamps, and binds it for
 * the shaders. SetKeywords and Send need the same camera and sun: both leave that sun out through
 * LampsFor, so that the keyword agrees with the lamps sent.
 */
#include "engine/graphics/drawing/Lights.h"

#include <epoxy/gl.h>

#include "engine/graphics/Camera.h"
#include "engine/graphics/Graphics.h"
#include "engine/graphics/Light.h"
#include "engine/graphics/Lighting.h"
#include "engine/graphics/Quality.h"
#include "engine/graphics/drawing/SunShadows.h"
#include "engine/scene/SceneObject.h"

namespace {
LightBlock::Lamp Describe(const Light& light, const Double3& eye) {
    const bool isSun = light.kind == LightKind::Sun;
    // Half the angle, as it is measured from the middle: a spot of 60° gives cos 30°, about 0.87.
    // The -2 lies below any cosine.
    const double edge = light.kind == LightKind::Spot ? std::cos(light.spotAngle * degrees / 2) : -2;
    return {glm::vec4((light.transform().position() - eye).ToVector3(), isSun ? 0 : 1 / light.range),
            light.colour.Linear() * float(light.strength), glm::vec4(light.transform().forward().ToVector3(), edge),
            glm::uvec4(light.layers)};
}

std::vector<const Light*> LampsFor(const Camera& camera, const Light* sun) {
    std::vector<const Light*> lamps;
    for (const Light* light : Light::All())
        if (light != sun && (light->layers & camera.layers)) lamps.push_back(light);
    return lamps;
}

void AddLamps(LightBlock& block, const Camera& camera, const Light* sun) {
    const Double3 eye = camera.transform().position();
    std::vector<const Light*> lamps = LampsFor(camera, sun);
    const auto distance = [&](const Light* lamp) {
        // Measured to the edge of the lamp's range: 10 m away with a range of 4 gives 6, and 3 m
        // away with a range of 10 gives -7, which comes ahead of a sun's -1.
        return lamp->kind == LightKind::Sun ? -1 : (lamp->transform().position() - eye).magnitude() - lamp->range;
    };
    std::sort(lamps.begin(), lamps.end(), [&](auto* a, auto* b) { return distance(a) < distance(b); });
    // Lamps beyond the sixteenth are dropped; after the sort these are the farthest by that
    // measure.
    block.counts.x = std::min(int(lamps.size()), LightBlock::most);
    for (int i = 0; i < block.counts.x; ++i) block.lamps[i] = Describe(*lamps[i], eye);
}
}

const Light* LightBlock::MainSun(const Camera& camera) {
    const Light* strongest = nullptr;
    // Of equally strong suns the first is kept. The result is null if no sun shares a layer with
    // the camera.
    for (const Light* light : Light::All())
        if (light->kind == LightKind::Sun && (light->layers & camera.layers) &&
            (!strongest || light->strength > strongest->strength))
            strongest = light;
    return strongest;
}

void LightBlock::SetKeywords(const Camera& camera, const Light* sun) {
    Graphics::SetKeyword("LAMPS", !LampsFor(camera, sun).empty());
    Graphics::SetKeyword("MIRRORS", Lighting::reflection != nullptr);
}

void LightBlock::Send(const Camera& camera, const Light* sun, const SunShadows& shadows) {
    LightBlock block{};
    // Without a sun its light stays zero, but its direction still has the length 1.
    block.sunDirection = {0, 1, 0, 0};
    if (sun) {
        block.sunDirection = glm::vec4((sun->transform().forward() * -1).ToVector3(), 0);
        block.sunLight = sun->colour.Linear() * float(sun->strength);
        block.sunLayers = glm::uvec4(sun->layers);
    }
    for (int i = 0; i < 9; ++i)
        block.ambient[i] = glm::vec4(Lighting::ambient.values[i] * float(Lighting::ambientStrength), 0);
    block.reflectionStrength.x = float(Lighting::reflectionStrength);
    // The block has room for four maps, so count() must not exceed 4.
    for (int i = 0; i < shadows.count(); ++i) {
        // Takes x and y from the range -1 to 1 into a texture's 0 to 1 and leaves depth as it is:
        // -1 becomes 0, and 1 stays 1.
        static const Matrix4 toMap =
            glm::translate(glm::dmat4(1), {0.5, 0.5, 0}) * glm::scale(glm::dmat4(1), {0.5, 0.5, 1});
        const ShadowFit& part = shadows.cascades()[std::size_t(i)];
        block.shadowMaps[i] = toMap * part.toScreen;
        block.shadowEnds[i] = float(part.end);
        block.shadowReach[i] = float(part.width);
        block.shadowDepth[i] = float(part.depth);
    }
    block.counts.y = shadows.count();
    block.counts.z = Quality::shadows == Shadows::Soft;
    AddLamps(block, camera, sun);

    static const GpuName buffer = GpuName::Make(GpuName::Kind::Buffer);
    glNamedBufferData(buffer, sizeof block, &block, GL_STREAM_DRAW);
    // The shaders must declare their block at the same binding, 2.
    glBindBufferBase(GL_UNIFORM_BUFFER, 2, buffer);
}
