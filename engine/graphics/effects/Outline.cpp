/*
 * Keeps a list of the enabled outlines, so that drawing them needs no search through the scene.
 */
#include "engine/graphics/effects/Outline.h"

#include "engine/scene/SceneObject.h"

DEFINE_FIELDS(Outline, colour, width)
COMPONENT(Outline)

namespace {
std::vector<Outline*> shown;
}

const std::vector<Outline*>& Outline::All() { return shown; }
void Outline::OnEnabled() { shown.push_back(this); }
void Outline::OnDisabled() { std::erase(shown, this); }
