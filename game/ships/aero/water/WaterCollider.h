// How deep one solid lies in flat water. Metres; a flat surface cuts its triangles, and the weight of water over
// each of them adds up to the volume that it displaces.
#pragma once

#include "engine/math/Bounds.h"
#include "game/ships/aero/PartColliderUtility.h"

struct WaterSurface {
    Double3 point, up;  // in the world
};

class WaterCollider {
public:
    explicit WaterCollider(const ColliderMesh& solid);

    struct Submersion {
        float volume = 0;  // m³
        Double3 centre;    // in the world
    };
    Submersion ComputeSubmersion(const WaterSurface& surface) const;  // nothing for a solid that is switched off
    float Volume() const { return whole.volume; }

private:
    Submersion SumTriangles(const Double3& upwards, double height) const;  // in the solid's own space
    ColliderMesh solid;
    Bounds localBounds;
    Submersion whole;  // its centre in its own space
};
