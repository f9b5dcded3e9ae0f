#include "engine/graphics/drawing/View.h"

#include <epoxy/gl.h>

#include "engine/frame/Clock.h"
#include "engine/graphics/Camera.h"
#include "engine/graphics/GpuName.h"
#include "engine/scene/SceneObject.h"

namespace {
View sent;
}

View View::Of(const Camera& camera, glm::ivec2 size) {
    const Matrix4 projection = camera.projection(), turn = glm::mat4_cast(Inverse(camera.transform().rotation()));
    const Matrix4 toScreen = projection * turn;
    const double near = camera.nearPlane, far = camera.farPlane, depth = far - near;
    const bool parallel = camera.orthographicSize > 0;
    return {.worldToScreen = toScreen,
            .screenToWorld = glm::inverse(toScreen),
            .worldToView = turn,
            .cameraPosition = glm::vec4(camera.transform().position().ToVector3(), 1),
            .pixels = {size.x, size.y, 1.0f / size.x, 1.0f / size.y},
            .planes = {near, far, parallel, 0},
            .distance = parallel ? glm::vec4(depth, far, 0, 0) : glm::vec4(near * far / depth, near / depth, 0, 0),
            .reach = {1 / projection[0][0], 1 / projection[1][1], 0, 0},
            .time = {Clock::time, Clock::unscaledTime, Clock::frameStep, 0}};
}

View View::Plain(const Matrix4& toScreen, glm::ivec2 size) {
    View view{};
    view.worldToScreen = toScreen;
    view.screenToWorld = glm::inverse(toScreen);
    view.worldToView = glm::mat4(1);
    view.pixels = {size.x, size.y, 1.0f / size.x, 1.0f / size.y};
    view.time = {Clock::time, Clock::unscaledTime, Clock::frameStep, 0};
    return view;
}

const View& View::Sent() { return sent; }

void View::Send() const {
    sent = *this;
    static const GpuName buffer = GpuName::Make(GpuName::Kind::Buffer);
    glNamedBufferData(buffer, sizeof *this, this, GL_STREAM_DRAW);
    glBindBufferBase(GL_UNIFORM_BUFFER, 0, buffer);
}

ViewVolume::ViewVolume(const Matrix4& worldToScreen, const Double3& eye, bool nearIsOpen) : eye(eye) {
    const Matrix4 rows = glm::transpose(worldToScreen);
    for (int axis = 0; axis < 2; ++axis) {
        planes[count++] = rows[3] + rows[axis];
        planes[count++] = rows[3] - rows[axis];
    }
    planes[count++] = rows[2];  // the far plane: depth is reversed
    if (!nearIsOpen) planes[count++] = rows[3] - rows[2];
}

bool ViewVolume::Touches(const Bounds& box) const {
    const glm::dvec3 middle = ToGlm(box.centre() - eye), half = ToGlm(box.size() * 0.5);
    for (int i = 0; i < count; ++i) {
        const glm::dvec3 normal(planes[i]);
        if (glm::dot(normal, middle) + planes[i].w + glm::dot(glm::abs(normal), half) < 0) return false;
    }
    return true;
}
