// The outline that the player gives a fairing: straight bands one above the other, and a nose if he wants one.
// Radii and heights as the part counts them, from the top of its base.
#pragma once

#include <vector>

#include "engine/fields/Names.h"
#include "engine/math/Double3.h"

enum class ConeMode { None, Sharp, Rounded };
NAMED_VALUES(ConeMode, None, Sharp, Rounded)

class FairingProfile {
public:
    static constexpr float wall = 0.1f;
    static constexpr int mostLayers = 9;

    float baseRadius = 1;
    struct Point {
        float width = 0;   // radius at its top
        float height = 0;  // of this layer alone
        bool operator==(const Point&) const = default;
    };
    std::vector<Point> points;  // the layers, the lowest first
    ConeMode coneMode = ConeMode::None;
    float coneHeight = 0;

    float GetHeight(int skipLast = 0) const;  // of all layers but the last ones
    float TopWidth() const { return points.empty() ? baseRadius : points.back().width; }

    // One step of the player's hand; whether anything changed
    bool PullHeight(float step);  // of the nose, or without one of the last layer
    bool PullWidth(float step);   // of the last layer

    void SetConeMode(ConeMode mode);  // a nose begins twice as high as it is wide
    void AddLayer() { points.push_back({TopWidth(), 0.5f * baseRadius}); }

    // Where the wall passes through, from the base up. Along the nose its outside lies higher, which closes the tip.
    struct Station {
        float width = 0, height = 0, raise = 0;
        bool smooth = false;
        float innerWidth() const { return std::max(width - wall, 0.0f); }
        float outerHeight() const { return height + raise; }
    };
    std::vector<Station> Stations(bool simplified) const;  // with fewer steps: for solid things

private:
    std::vector<Vector2> GetConeProfile(float width, bool simplified) const;
    bool GoesOnSmoothly() const;  // from the last layer into the nose
};
