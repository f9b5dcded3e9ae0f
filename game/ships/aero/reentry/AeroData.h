// How hot flight through air gets, and what is seen and heard of it. Tuned in content/aero/AeroData.json.
// Metres, seconds, degrees of heat; opacities from 0 to 1.
#pragma once

#include <array>

#include "engine/fields/Fields.h"
#include "game/space/orbits/Location.h"

struct AeroData {
    // Outlines: a face within this many degrees of the wind counts as facing it.
    float angleThreshold_Shock = 60, angleThreshold_Reentry = 60;

    // Profiles of the sheets that stand on an outline: outwards, and down the stream.
    using Profile = std::vector<std::array<float, 2>>;
    int numPoints = 0;
    float sideVel = 0, downwardAcc = 0, scale = 1;
    Profile SkirtPoints_Reentry() const;  // from these four
    Profile skirtPoints_Shock;
    std::array<float, 2> occlusionSkirt{};  // the lee right behind an outline

    // Heat
    float velPow = 1, densityPow = 1, tempOffset = 0, m = 1;

    static const AeroData& Main();

    struct FlowState {
        double v = 0, vUp = 0, rho = 0;  // speed against the air, its climb, density
    };
    static FlowState GetFlowState(const Location& location);
    static float GetQ(double v, double rho) { return float(v * v * rho); }

    float GetTemperature(const Location& location) const { return GetTemperature(GetFlowState(location), location); }
    float GetTemperature(const FlowState& flow, const Location& location) const;  // below 0: no heating
    static float GetReentryOpacity(float temperature) {
        return temperature > 0 ? temperature / (temperature + 700) : 0;
    }
    static float GetShockOpacity(float q, float v, float rho, float temperature);

    struct Visuals {
        float shockOpacity, reentryOpacity;
    };
    Visuals GetForVisuals(const Location& location) const;
    struct Audio {
        float q, v, reentryOpacity;
    };
    Audio GetForAudio(const Location& location) const;

    static const FieldList& Fields();
};
