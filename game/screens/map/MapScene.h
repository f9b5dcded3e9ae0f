// What the map brings into the flight scene.
#pragma once

class RectTransform;
class Scene;

struct MapScene {
    static void AddTo(Scene& scene, RectTransform& marks);  // `marks`: where its texts stand, below all panels
    static void Begin();                                    // the world is about to be loaded
};
