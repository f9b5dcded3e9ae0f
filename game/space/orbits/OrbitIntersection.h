// Do two paths around the same planet cross, and where; or how near do they come?
// Both count as lying in one plane. Results are true anomalies on the first orbit; metres.
#pragma once

class Orbit;

namespace OrbitIntersection {
struct Crossings {
    bool cross;
    double first, second;  // both the meeting anomaly when they don't cross
};
Crossings GetCrossings(const Orbit& a, const Orbit& b);
bool Crosses(const Orbit& a, const Orbit& b);

// The middle of the chord between the crossings, or where the paths come closest.
double GetMeetingAnomaly(const Orbit& a, const Orbit& b);

// How far `a` lies outside of `b`
double GetRadiusDifference(const Orbit& a, const Orbit& b, double angle);
double GetGap(const Orbit& a, const Orbit& b);  // where they meet; 0 when they cross
}
