/*
 * Works out from speed, climb and air density how hot a flight gets, and from the heat how much
 * shock and glow there is. The settings are read once, at the first call of Main, and kept.
 * GetForVisuals and GetForAudio both take the flow state first and pass it on to GetTemperature,
 * so picture and sound follow the same heat.
 */
#include "game/ships/aero/reentry/AeroData.h"

#include <algorithm>

#include <nlohmann/json.hpp>

#include "engine/files/Files.h"
#include "engine/log/Log.h"
#include "game/space/planets/AirflowData.h"
#include "game/space/planets/Planet.h"

DEFINE_FIELDS(AeroData, velPow, densityPow, m, tempOffset, angleThreshold_Shock, angleThreshold_Reentry, numPoints,
              sideVel, downwardAcc, scale, skirtPoints_Shock, occlusionSkirt)

namespace {
AeroData Read() {
    AeroData data;
    const auto file = Files::Content() / "aero/AeroData.json";
    try {
        AeroData::Fields().Read(ParseJson(Files::ReadText(file)), &data);
    } catch (const std::exception& problem) { Log::Error(file.string() + ": " + problem.what()); }
    return data;
}
}

const AeroData& AeroData::Main() {
    static const AeroData data = Read();
    return data;
}

// Sideways at an even rate, downwards ever faster
AeroData::Profile AeroData::SkirtPoints_Reentry() const {
    Profile points;
    // i * (i + 1) / 2 goes 0, 1, 3, 6 while the way sideways goes 0, 1, 2, 3, each times its own
    // factors.
    for (int i = 0; i < numPoints; ++i)
        points.push_back({sideVel * float(i) * scale, scale * downwardAcc * float(i * (i + 1)) / 2});
    return points;
}

AeroData::FlowState AeroData::GetFlowState(const Location& location) {
    const Double3 velocity = AirflowData::GetAirRelativeVelocity(location, location.vel);
    return {velocity.magnitude(), Double3::Dot(velocity, location.pos.normalized()),
            location.planet->GetAirDensity(location.pos)};
}

float AeroData::GetTemperature(const FlowState& flow, const Location& location) const {
    // Climbing ships leave the air behind before it gets hot.
    const double v = flow.vUp > 0 ? flow.v - std::min(3.5 * flow.vUp, 0.5 * flow.v) : flow.v;
    const double climb = flow.vUp > 0 ? std::min(2 * flow.vUp / v, 0.4) + 0.2 : 0.2;
    const float heat = float(std::pow(v, double(velPow)) * std::pow(flow.rho, double(1 / densityPow))) / m;
    const float coldestSpeed = 350 * location.planet->atmosphere.minHeatingVelocityMultiplier;
    // The lower value wins, so below coldestSpeed the result is negative in any air. With a
    // multiplier of 1, 400 m/s allows 300 at most.
    const float temperature = std::min(heat + tempOffset * float(climb), (float(v) - coldestSpeed) * 6);
    // Heat above 2000 counts for two thirds: 3500 becomes 3000.
    return temperature > 2000 ? (temperature - 2000) / 1.5f + 2000 : temperature;
}

// A shock needs thick air, speed and pressure; where the air glows, the glow hides it.
float AeroData::GetShockOpacity(float q, float v, float rho, float temperature) {
    // The weakest condition decides. Any temperature above 0 makes the last term negative and the
    // shock vanish. The density term holds strength to 1, so the opacity ends at 2 / 4 = 0.5.
    const float strength = std::min({q / 50, std::clamp(3000 * rho - 0.5f, 0.0f, 1.0f), (v - 120) / 50,
                                     -temperature * (temperature > 0 ? 0.003f : 0.0003f)});
    return strength > 0 ? 2 * strength / (strength + 3) : 0;
}

AeroData::Visuals AeroData::GetForVisuals(const Location& location) const {
    const FlowState flow = GetFlowState(location);
    const float temperature = GetTemperature(flow, location);
    const float shock = GetShockOpacity(GetQ(flow.v, flow.rho), float(flow.v), float(flow.rho), temperature);
    return {shock * location.planet->atmosphere.shockwaveOpacity, GetReentryOpacity(temperature)};
}

AeroData::Audio AeroData::GetForAudio(const Location& location) const {
    const FlowState flow = GetFlowState(location);
    return {GetQ(flow.v, flow.rho), float(flow.v), GetReentryOpacity(GetTemperature(flow, location))};
}
