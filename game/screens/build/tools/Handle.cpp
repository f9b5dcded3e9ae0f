/*
 * Shared helpers for the tools that are dragged on the screen: they build the coloured shapes,
 * measure a pointer against a line in pixels, round to steps and limit the drag sound.
 */
#include "game/screens/build/tools/Handle.h"

#include <algorithm>

#include "engine/frame/Clock.h"
#include "engine/graphics/Camera.h"
#include "engine/input/Input.h"
#include "engine/shapes/Shape.h"
#include "engine/shapes/ShapeObject.h"
#include "game/screens/build/BuildManager.h"
#include "game/ships/cameras/GameCamera.h"
#include "game/tools/audio/SoundPlayer.h"

SceneObject& Handle::Add(SceneObject& parent, const std::string& shape, const Colour& colour) {
    SceneObject& object = parent.AddChild(shape);
    object.Add<Renderer>([&](Renderer& renderer) {
        renderer.mesh = MeshOf(Shapes::Get(shape));
        // A material of its own, so the colour of one handle leaves the others alone.
        const auto material = std::make_shared<Material>("Handle");
        material->Set("_Color", colour);
        renderer.materials = {material};
        renderer.castsShadows = false;
    });
    return object;
}

Vector2 Handle::PixelOf(const Double3& place) {
    return Vector2(BuildManager::main->camera().cam->WorldToScreen(place).ToVector3());
}

// On a screen of 1920 by 1080 this is 60 pixels.
float Handle::Reach() { return float(Screen::width() + Screen::height()) * 0.5f / 25; }

float Handle::InverseLerp(Vector2 from, Vector2 to, Vector2 at) {
    const Vector2 way = to - from;
    // Not clamped: from (0, 0) to (10, 0), a pointer at (15, 3) gives 1.5. If both ends coincide,
    // the result is not a number.
    return glm::dot(way, at - from) / glm::dot(way, way);
}

float Handle::DistanceTo(Vector2 from, Vector2 to, Vector2 at) {
    // Clamping makes the ends count: the same pointer is measured from (10, 0), about 5.8 away.
    return glm::distance(from + (to - from) * std::clamp(InverseLerp(from, to, at), 0.0f, 1.0f), at);
}

float Handle::Pulse() {
    const double beat = std::fmod(1.5 * Clock::time, 2);
    return float(1 - std::abs(beat - 1)) * 0.4f + 0.85f;
}

double Handle::Steps(double value) { return std::nearbyint(value); }

void Handle::PlayDragSound(double& last) {
    if (Clock::unscaledTime - last <= 0.03) return;
    last = Clock::unscaledTime;
    SoundPlayer::PlayUIClip({"partDrag"});
}
