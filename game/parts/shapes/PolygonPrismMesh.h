// An outline, extruded to a plate. First form: the outline alone.
#pragma once

#include "engine/scene/ComponentType.h"

class PolygonPrismMesh : public Component {
public:
    std::vector<Vector3> points;  // in order around it, in the x-z plane
    FIELDS(PolygonPrismMesh, points)
};
