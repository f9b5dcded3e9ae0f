// Room on the screen for what has no lasting place there: messages, and the figures beside a target. Pixels.
#pragma once

#include <vector>

#include "engine/math/Rect.h"

class SceneObject;

namespace FreePlace {
std::vector<Rect> Panels(const SceneObject& canvas, const SceneObject* besides = nullptr);  // on glass, and seen now
bool IsFree(const Rect& place, const std::vector<Rect>& taken);
// Beside or below what lies in the way, as near as can be; where there is no room either, the wanted place.
Rect Near(const Rect& wanted, const std::vector<Rect>& taken, const Rect& screen, float gap);
}
