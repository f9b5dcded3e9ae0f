/*
 * Keeps the list of enabled cameras, draws one through SceneDrawing and converts places between
 * world and screen. The conversions rest on projection(): WorldToScreen multiplies by it,
 * ScreenToWorld divides by its first two diagonal entries, and ScreenToRay joins two such points.
 * Only the position and rotation of the object count, not its scale.
 */
#include "engine/graphics/Camera.h"

#include "engine/scene/SceneObject.h"

#include "engine/graphics/drawing/SceneDrawing.h"
#include "engine/graphics/textures/RenderTexture.h"
#include "engine/window/Window.h"

DEFINE_FIELDS_UNSAVED(Camera,
                      (fieldOfView, orthographicSize, aspect, nearPlane, farPlane, layers, order, clear, background,
                       cullsByBounds, hasShadows, showsDepth),
                      (target))
COMPONENT(Camera)

namespace {
std::vector<Camera*> seeing;
}

const std::vector<Camera*>& Camera::All() {
    // Sorted at each call, because `order` can change at any time. Stable, so cameras of equal
    // order keep their places. The caller gets the live list: switching a camera on or off while
    // walking through it breaks the walk.
    std::stable_sort(seeing.begin(), seeing.end(),
                     [](const Camera* a, const Camera* b) { return a->order < b->order; });
    return seeing;
}
void Camera::OnEnabled() { seeing.push_back(this); }
void Camera::OnDisabled() { std::erase(seeing, this); }

void Camera::Render() { Draw(nullptr); }

bool Camera::Draw(RenderTexture* screen) {
    // The list is taken out first, so an action that asks again is kept for the next drawing and
    // does not change the list being walked.
    for (const auto& action : std::exchange(asked, {})) action();
    beforeDrawing();
    const bool finished = SceneDrawing(*this).Run(screen);
    afterDrawing();
    return finished;
}

void Camera::BeforeNextDrawing(std::function<void()> action) { asked.push_back(std::move(action)); }

Vector2 Camera::pixelSize() const {
    return target ? Vector2(target->width(), target->height()) : Vector2(Window::size());
}

double Camera::HeightSeenAt(double distance) const {
    // 60 degrees at distance 10 give 2 * 10 * tan(30°), about 11.5. A parallel view of size 5
    // gives 10 at every distance.
    return 2 * (orthographicSize > 0 ? orthographicSize : distance * std::tan(fieldOfView / 2 * degrees));
}

Matrix4 Camera::projection() const {
    const Vector2 pixels = pixelSize();
    const double ratio = aspect > 0 ? aspect : pixels.x / double(pixels.y);
    const double depth = farPlane - nearPlane;
    Matrix4 matrix(0);
    if (orthographicSize > 0) {
        matrix[0][0] = 1 / (orthographicSize * ratio);
        matrix[1][1] = 1 / orthographicSize;
        matrix[2][2] = -1 / depth;
        matrix[3][2] = farPlane / depth;
        matrix[3][3] = 1;
    } else {
        const double height = std::tan(fieldOfView * degrees / 2);
        matrix[0][0] = 1 / (height * ratio);
        matrix[1][1] = 1 / height;
        // With near 1 and far 11, z = 1 gives (-1 + 11) / 10 = 1 and z = 11 gives 0, each then
        // divided by w.
        matrix[2][2] = -nearPlane / depth;
        matrix[3][2] = farPlane * nearPlane / depth;
        // Puts z into w, so that the division by w makes distant things smaller.
        matrix[2][3] = 1;
    }
    return matrix;
}

Double3 Camera::WorldToScreen(const Double3& world) const {
    const Double3 local = Inverse(transform().rotation()) * (world - transform().position());
    const glm::dvec4 place = projection() * glm::dvec4(ToGlm(local), 1);
    const Vector2 pixels = pixelSize();
    // The middle of a target 1920 wide comes out at x = 960. The third value is the distance along
    // +z, not the depth of the projection; it is negative behind the camera, where x and y of a
    // perspective view are mirrored.
    return {(place.x / place.w + 1) / 2 * pixels.x, (place.y / place.w + 1) / 2 * pixels.y, local.z};
}

Double3 Camera::ScreenToWorld(const Double3& screen) const {
    const Vector2 pixels = pixelSize();
    const Matrix4 matrix = projection();
    // In perspective, the offset from the axis grows with distance; in a parallel view it does
    // not.
    const double reach = orthographicSize > 0 ? 1 : screen.z;
    const Double3 local{(screen.x / pixels.x * 2 - 1) / matrix[0][0] * reach,
                        (screen.y / pixels.y * 2 - 1) / matrix[1][1] * reach, screen.z};
    return transform().position() + transform().rotation() * local;
}

Ray Camera::ScreenToRay(const Vector2& screen) const {
    const Double3 start = ScreenToWorld({screen.x, screen.y, nearPlane});
    // The added 1 keeps the two points apart even with a near plane at 0.
    const Double3 further = ScreenToWorld({screen.x, screen.y, nearPlane * 2 + 1});
    return {start, (further - start).normalized()};
}
