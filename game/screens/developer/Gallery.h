// The place to look at shapes, materials and lights: ./play --scene Gallery.
// Keys 1 to 8 choose a view, the last one plays the effects; P shows where parts can join; W A S D and the mouse with
// its button held move freely.
#pragma once

#include "engine/math/Double3.h"
#include "engine/scene/Component.h"

class Daylight;
class GalleryEffects;
class Scene;

class Gallery : public Component {
public:
    static void Build(Scene& scene);

    void OnStart() override;
    void OnFrame() override;

private:
    struct View;
    static const View views[];
    void Show(const View& view);
    void Fly(double seconds);

    Ref<SceneObject> outside, bay, shelves, ball;
    bool showsPoints = false;
    Ref<GalleryEffects> effects;
    Ref<Daylight> daylight;
    Vector2 mouseBefore{0};
};
