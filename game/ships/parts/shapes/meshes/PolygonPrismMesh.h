// A plate with any outline: seen, or only solid. Wings are measured by the outline (LiftModule).
#pragma once

#include <vector>

#include "engine/scene/ComponentType.h"
#include "game/ships/parts/PartModules.h"

class PolygonPrismMesh final : public Component, public IInitializePartModule {
public:
    std::vector<Vector3> points;  // in order around it, in the x-z plane
    float height = 1;
    bool colliderOnly = false, generateAtAwake = true;

    void SetPoints(std::vector<Vector3> outline);
    void Rebuild();
    void Initialize() override;

    FIELDS(PolygonPrismMesh, points, height, colliderOnly, generateAtAwake)
};
