// The solid wall of a hollow body of revolution. A single convex solid would fill it, so it is made of many cells;
// the wind feels it as one closed shell. Degrees from -z over +x.
#pragma once

#include <vector>

#include "engine/physics/Hull.h"

class SceneObject;

class HollowLatheMesh {
public:
    // The wall passes through both at each point of its profile.
    struct Point {
        float height_Inner = 0, height_Outer = 0, radius_Inner = 0, radius_Outer = 0;
    };
    std::vector<Point> points;  // the lowest first
    int radialSegments = 12;    // of a full turn
    float startAngle = 0, endAngle = 360;

    std::vector<Hull> Cells() const;  // band by band
    MeshData DragMesh() const;

    // Puts both on children of the object: "Convex" for solid things, "Drag" for the wind, which the building bay
    // doesn't know. What was there before goes.
    void GenerateCollider(SceneObject& object) const;

private:
    int StepCount() const;
    std::vector<Vector2> Directions() const;  // from the axis, one more than there are steps
};
