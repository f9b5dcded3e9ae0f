// The ready-made rocket, to look at: nothing of it works.
#pragma once

class Scene;
class SceneObject;

struct ShowcaseRocket {
    static SceneObject& AddTo(Scene& scene);
};
