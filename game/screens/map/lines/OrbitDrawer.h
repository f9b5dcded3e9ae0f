// Draws ways on the map: solid ones that are flown, dashed ones that are planned, dotted ones between them.
// Marks stand where they end, and at their lowest and highest points. Angles are true anomalies.
#pragma once

#include <limits>
#include <vector>

#include "engine/scene/ComponentType.h"
#include "game/screens/map/lines/LineDrawer.h"
#include "game/space/orbits/Orbit.h"
#include "game/space/planning/WindowDrawer.h"

class Trajectory;

class OrbitDrawer : public Component, public WindowDrawer {
public:
    static inline Ref<OrbitDrawer> main;  // of the map
    OrbitDrawer() { main = this; }

    // Lines between any points of the map, too
    LineDrawer solidLine, dashedLine, dottedLine;
    void Initialize();
    void BeginDrawing(const Double3& eye);  // every frame of the map, first
    void CompleteDrawn();                   // and last

    // Ways
    void DrawSolid(const Trajectory& trajectory, const Colour& colour);
    void DrawDashed_ForManeuver(const Trajectory& trajectory, const Colour& colour, double maxAlpha = 1,
                                std::optional<double> fromTime = {});
    struct Style {
        Colour colour;
        bool showApsides = false;
        bool drawStartLabel = false, drawEndLabel = false;
        double maxAlpha = 1;
        bool fullFade = false;  // a closed orbit begins unseen
    };
    void DrawSolid(const Orbit& orbit, const Style& style);  // from now on
    void DrawOrbit(const Orbit& orbit, const Style& style, LineDrawer& line, double fromTime);

    // For navigation
    void DrawOrbit(const Orbit& orbit, const Look& look) override;
    void DrawTransferWindow(const Orbit& orbit, double start, double span, const std::string& label) override;
    struct Window {
        Orbit orbit;
        double start, span;
    };
    std::vector<Window> windows;  // drawn in this frame

    // An arc as points of the map, closer together where the camera would see corners
    struct Samples {
        std::vector<Double3> points;
        std::vector<double> trueAnomalies;
    };
    static Samples GetOrbitPoints(const Orbit& orbit, double startTrueAnomaly, double sweep);

    // How well an orbit is seen from here: 0 is not at all. A higher multiplier fades it sooner.
    static double GetOrbitAlpha(const Orbit& orbit, double distanceMultiplier = 1);

    struct ClosestPoint {
        bool found = false;
        Double3 position;  // on the map
        double trueAnomaly = 0;
        double screenDistance = std::numeric_limits<double>::max();  // pixels
    };
    static ClosestPoint GetClosestPointOnOrbit(Vector2 pixel, const Orbit& orbit);
    static bool IsInsideRange(double value, double a, double b) {
        return std::min(a, b) <= value && value <= std::max(a, b);
    }
};
