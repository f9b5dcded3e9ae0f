// Sun, sky and air of scenes that stand on the ground without a planet: hub, building bay, gallery.
#pragma once

#include "engine/scene/Component.h"

class Light;
class Scene;

class Daylight : public Component {
public:
    static Daylight& AddTo(Scene& scene);

    enum Place { Outdoors, Indoors, Studio };
    // Degrees: from north over east, and above the horizon. Below it, it is night.
    void Set(Place place, double sunHeading, double sunHeight);

    // The same air and sunlight without a scene of its own, wherever the lamp stands: for pictures of parts.
    static void Fill(Place place, Light& sun);

    void OnDestroyed() override;

private:
    Ref<Light> sun;
};
