// The land around the launch site, until real terrain covers the planet: a plain on a green coast before low hills.
// Level as far as the site reaches, then round like the planet.
#pragma once

#include <memory>

#include "game/planets/Planet.h"

class SceneObject;

class LaunchLand final : public HeightSource {
public:
    explicit LaunchLand(double radius) : radius(radius) {}

    // Metres above sea, by the way east and north of the site. Below 0 there is none.
    double HeightAt(double east, double north) const;
    double GetTerrainHeight(const Double3& direction) const override;

    SceneObject& AddTo(SceneObject& site) const;  // seen and solid

private:
    double Drop(double east, double north) const;  // of the round planet below the site's level
    struct MeshData MakeMesh() const;
    const double radius;
};
