// The ready-made rocket, to look at: nothing of it works.
#pragma once

#include "engine/math/Double3.h"

class Scene;
class SceneObject;

struct ShowcaseRocket {
    static SceneObject& AddTo(Scene& scene);  // floats before the title's camera
    static void StandOn(SceneObject& ground, const Double3& place);
};
