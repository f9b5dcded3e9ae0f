// Sun, sky and air of scenes that stand on the ground without a planet: hub, building bay, gallery.
#pragma once

#include "engine/graphics/Colour.h"
#include "engine/scene/Component.h"

class Light;
class Scene;

class Daylight : public Component {
public:
    static Daylight& AddTo(Scene& scene);
    void OnDestroyed() override;

    // Degrees: from north over east, and above the horizon. Below it, it is night.
    void SetSun(double heading, double height);

    static inline const Colour morning = Colour::FromHex("#FFE3BD"), indoors = Colour::FromHex("#FFF0D8");

private:
    Ref<Light> sun;
};
