/*
 * Keeps the list of enabled lights: each adds itself when enabled and leaves when disabled, so
 * All() holds them in the order they were enabled.
 */
#include "engine/graphics/Light.h"

#include "engine/scene/SceneObject.h"

DEFINE_FIELDS(Light, kind, colour, strength, range, spotAngle, layers, castsShadows)
COMPONENT(Light)

namespace {
std::vector<Light*> shining;
}

const std::vector<Light*>& Light::All() { return shining; }
void Light::OnEnabled() { shining.push_back(this); }
void Light::OnDisabled() { std::erase(shining, this); }
