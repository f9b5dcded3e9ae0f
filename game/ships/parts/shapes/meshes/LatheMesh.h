// A solid body of revolution for parts that no recipe shapes: nothing to see, but something to hit.
#pragma once

#include "engine/graphics/MeshData.h"
#include "engine/scene/ComponentType.h"
#include "game/ships/parts/PartModules.h"

class LatheMesh final : public Component, public IInitializePartModule {
public:
    std::vector<Vector2> points;  // the outline from one end to the other: radius, height
    int radialSegments = 12;

    void Initialize() override { BuildCollider(); }
    void BuildCollider();
    MeshData GenerateMesh() const;  // closed at both ends; every corner once

    FIELDS(LatheMesh, points, radialSegments)
};
