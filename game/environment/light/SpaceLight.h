// The one sun of a flight, and what sky and ground add to its light: full day on the pad, hard light in space.
#pragma once

#include "engine/scene/Component.h"
#include "game/orbits/Location.h"

class Light;

class SpaceLight : public Component {
public:
    void OnCreated() override;
    void OnDestroyed() override;
    void ShineAt(const Location& view, const Double3& eye);  // once a frame

private:
    void SetSky(const Location& view, const Double3& sunWay) const;
    Ref<Light> sun;
};
