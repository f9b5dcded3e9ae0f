// What the minimap shows of a way: an arc, what stands at its ends, and how much room it takes.
// Metres from the planet's centre; the lowest point lies up, and the flight goes anticlockwise.
#pragma once

#include <limits>
#include <optional>
#include <string>
#include <vector>

#include "engine/math/Double3.h"

class Orbit;

struct MinimapPath {
    // None where there is nothing to see. The surface is as high as the ground below while that is near.
    static std::optional<MinimapPath> Find(const Orbit& orbit, double surfaceRadius, double now);
    static Double2 GetPointAtTrueAnomaly(const Orbit& orbit, double angle);
    // Along the arc, closer together where it bends. `scale`: canvas units a metre
    std::vector<Double2> BuildPoints(const Orbit& orbit, double scale) const;

    // True anomalies
    double start = 0, sweep = 0;
    std::optional<double> dotA, dotB;
    // At its lowest point, and across from there
    std::string periText, apoText;
    std::optional<bool> isFlipped;  // the lowest point lies down; none: either will do

    double min_Y = std::numeric_limits<double>::infinity(), max_Y = -min_Y, width_Max = 0;

private:
    void ExtendBounds(const Double2& point);
    void ExtendByArc(const Orbit& orbit);
    bool Close(const Orbit& orbit, double surfaceRadius);
    bool Fall(const Orbit& orbit, double surfaceRadius, double now);
    bool Escape(const Orbit& orbit, double surfaceRadius, double now);
    void Encounter(const Orbit& orbit, double surfaceRadius, double now);
};
