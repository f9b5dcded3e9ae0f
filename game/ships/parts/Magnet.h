// Attachment points: where parts join. Everything is in the frame of the part that owns the point.
#pragma once

#include <limits>

#include "engine/fields/Fields.h"
#include "engine/math/Double3.h"

// Flags: one point may play several roles.
enum MagnetType {
    Regular = 1,               // joins another regular point face to face
    AttachToSurface = 2,       // the point by which the part sticks to a surface or a receiver
    SurfaceAttachReceive = 4,  // receives such a part
};
enum class MagnetShape { Circle, Square };

class Magnet {
public:
    int type = 0;  // MagnetType flags
    Vector3 position{0};
    Vector3 direction{0};  // outwards: what is attached lies on this side
    MagnetShape shapeType = MagnetShape::Circle;
    float width_Radius = notGiven;
    float squareWidth = 1;

    bool occupied = false;  // a joint uses this point
    float occupiedArea = notGiven;
    Vector3 occupiedAreaPos{notGiven};

    bool Is(MagnetType role) const { return type & role; }
    virtual void SetOccupied(bool value);
    float GetMarkerSize() const;

    virtual ~Magnet() = default;
    static const FieldList& Fields();
    static constexpr float notGiven = std::numeric_limits<float>::quiet_NaN();
};
