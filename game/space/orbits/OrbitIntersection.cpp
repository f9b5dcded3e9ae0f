#include "game/space/orbits/OrbitIntersection.h"

#include "game/space/orbits/Kepler.h"
#include "game/space/orbits/Orbit.h"

namespace {
// 1/r of a conic is a sinusoid, and so is the difference of two:
// level + amplitude · cos(angle - peak). Where it is 0, the paths cross.
struct Difference {
    double level, amplitude, peak;

    Difference(const Orbit& a, const Orbit& b) : level(1 / a.slr - 1 / b.slr) {
        const double turn = Orbit::GetTrueAnomalyOnOther(b, a, 0);
        const double x = a.ecc / a.slr - b.ecc / b.slr * std::cos(turn), y = -b.ecc / b.slr * std::sin(turn);
        amplitude = std::hypot(x, y);
        peak = std::atan2(y, x);
    }
    bool HasZeros() const { return amplitude > std::abs(level); }
};
}

OrbitIntersection::Crossings OrbitIntersection::GetCrossings(const Orbit& a, const Orbit& b) {
    const Difference difference(a, b);
    if (!difference.HasZeros()) {
        const double meeting = GetMeetingAnomaly(a, b);
        return {false, meeting, meeting};
    }
    const double half = std::acos(-difference.level / difference.amplitude);
    return {true, Kepler::NormalizeAngle(difference.peak + half), Kepler::NormalizeAngle(difference.peak - half)};
}

bool OrbitIntersection::Crosses(const Orbit& a, const Orbit& b) { return Difference(a, b).HasZeros(); }

// On a conic, r = slr - ecc · x along its periapsis. So both radii agree along one straight line;
// it is cut in half where it comes nearest to the centre of `a`, measured in that conic's own axes.
double OrbitIntersection::GetMeetingAnomaly(const Orbit& a, const Orbit& b) {
    const double turn = Orbit::GetTrueAnomalyOnOther(b, a, 0);
    const double x = a.ecc - b.ecc * std::cos(turn), y = -b.ecc * std::sin(turn);  // across the line
    const double flat = 1 - a.ecc * a.ecc, further = a.slr - b.slr;
    const double scale = x * x + flat * y * y;
    if (scale == 0) return 0;  // two circles
    return std::atan2(y * (flat * further + x * a.ecc * a.slr) / scale, (x * further - a.ecc * a.slr * y * y) / scale);
}

double OrbitIntersection::GetRadiusDifference(const Orbit& a, const Orbit& b, double angle) {
    return a.GetRadiusAtTrueAnomaly(angle) - b.GetRadiusAtTrueAnomaly(Orbit::GetTrueAnomalyOnOther(a, b, angle));
}

double OrbitIntersection::GetGap(const Orbit& a, const Orbit& b) {
    return Crosses(a, b) ? 0 : -GetRadiusDifference(b, a, GetMeetingAnomaly(b, a));
}
