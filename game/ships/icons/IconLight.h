// The light of all icons: that of the studio, whatever scene the player is in.
#pragma once

#include <functional>
#include <memory>

#include "engine/scene/SceneObject.h"

class Light;

class IconLight {
public:
    explicit IconLight(SceneObject& holder);
    ~IconLight();

    // Degrees; intensity 1 is as bright as the studio.
    void SetSun(const Double3& turn, double intensity);

    // Meanwhile the scene's own light is put aside.
    void During(const std::function<void()>& draw);

private:
    struct Surroundings;
    std::unique_ptr<Surroundings> studio;  // worked out once
    Ref<Light> sun;
    double sunStrength = 0, intensity = 1;
};
