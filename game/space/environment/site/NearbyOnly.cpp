/*
 * Compares the distance to each camera after the frame's other work and switches the object's
 * renderers.
 */
#include "game/space/environment/site/NearbyOnly.h"

#include "engine/graphics/Camera.h"
#include "engine/graphics/Renderer.h"
#include "engine/scene/SceneObject.h"

DEFINE_FIELDS(NearbyOnly, distance)
COMPONENT(NearbyOnly)

void NearbyOnly::OnLateFrame() {
    const Double3 here = transform().position();
    const auto& cameras = Camera::All();
    // One near camera is enough; with no camera at all the renderers go off.
    const bool near = std::any_of(cameras.begin(), cameras.end(), [&](const Camera* camera) {
        return (camera->transform().position() - here).IsShorterThan(distance);
    });
    for (Renderer* renderer : object().GetAll<Renderer>()) renderer->SetEnabled(near);
}
