// What drag is summed from: flat faces in the wind, and where they feel it. Metres.
// A flow is the way the air moves past a body, of length 1. Faces live in the space of the object that owns them.
#pragma once

#include <vector>

#include "engine/math/Double3.h"

class Transform;

struct DragSample {
    float weight = 0;     // the area that feels the full wind
    Vector3 position{0};  // its centre of pressure
};

struct Face {
    Vector3 pos{0}, dir{0};  // its middle, and outwards
    float area = 0;

    // Square to the flow it counts whole, at 45 degrees half, turned away not at all.
    DragSample Evaluate(const Vector3& flow) const { return Evaluate(flow, pos, dir, area); }
    static DragSample Evaluate(const Vector3& flow, const Vector3& pos, const Vector3& dir, float area) {
        const float facing = -(flow.x * dir.x + flow.y * dir.y + flow.z * dir.z);
        return facing < 0.00001f ? DragSample{} : DragSample{facing * facing * area, pos};
    }

    Face MovedTo(const Transform& space, const Transform& from) const;
};

class DragSampleSum {
public:
    void Add(const DragSample& sample) {
        weight += sample.weight;
        position += sample.weight * sample.position;
    }
    DragSample ToSample() const;
    DragSample ToWorldSample(const Transform& space) const;

private:
    float weight = 0;
    Vector3 position{0};  // each times its weight
};

// Makes one face of all that look the same way, wherever they lie.
class FaceCollector {
public:
    void AddFace(const Face& face);
    const std::vector<Face>& ToArray() const { return faces; }

private:
    std::vector<Face> faces;
    std::vector<Vector3> directions;  // of each, rounded
};

// The flow as a body's own space sees it: a mirrored one sees it mirrored.
Vector3 FlowInSpaceOf(const Transform& space, const Vector3& flow);
