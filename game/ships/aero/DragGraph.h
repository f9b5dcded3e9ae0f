// The drag of a round body for a flow from any side, worked out ahead.
#pragma once

#include "engine/fields/Fields.h"
#include "game/ships/aero/DragFace.h"

struct ProfilePoint {
    float radius = 0, height = 0;  // from and along the body's upright axis
    FIELDS(ProfilePoint, radius, height)
};

struct DragGraph {
    struct Entry {
        float area = 0;
        Vector2 offset{0};  // of the centre of pressure: towards the wind, and up
    };
    std::vector<Entry> graphData;  // evenly from a flow straight up to one straight down

    DragSample Evaluate(const Vector3& localFlow) const;
    void AddGraph(const DragGraph& other);
};

class DragGraphBuilder {
public:
    static constexpr int EntryCount = 31;    // six degrees apart
    static constexpr int SegmentCount = 24;  // flat faces around the body

    static DragGraph BuildSegment(const ProfilePoint& a, const ProfilePoint& b);  // the band between them
    static DragGraph BuildFromFaces(const std::vector<Face>& faces);
};
