// Where an orbit leads: at a time, at an angle, in a direction.
#include "game/space/orbits/Kepler.h"
#include "game/space/orbits/Orbit.h"
#include "game/space/planets/Planet.h"

// Solves Kepler's equation once and takes both position and velocity from the same eccentric
// anomaly, hyperbolic when ecc is 1 or more. With sma -1000 and ecc 1.5, the negative sma puts the
// periapsis at -1000 · (1 - 1.5) = 500 along x.
Location Orbit::GetLocation(double time) const {
    const double anomaly = Kepler::GetEccentricAnomaly(meanMotion * (time - periapsisPassageTime), ecc);
    const double size = std::abs(sma), minor = std::sqrt(size * slr);  // of the ellipse, or of the hyperbola's box
    const double cosine = ecc < 1 ? std::cos(anomaly) : std::cosh(anomaly);
    const double sine = ecc < 1 ? std::sin(anomaly) : std::sinh(anomaly);
    // On a hyperbola 1 - ecc · cosh is below zero; the factor -1 turns the speed positive again,
    // or the path would be run backwards.
    const double speed = size * meanMotion / (1 - ecc * cosine) * (ecc < 1 ? 1 : -1);
    return {time, planet, false, localToWorldMatrix.LocalToWorld(sma * (cosine - ecc), minor * sine),
            localToWorldMatrix.LocalToWorld(-speed * sine, speed * minor / size * cosine)};
}

double Orbit::GetTrueAnomaly(double time) const {
    return Kepler::GetTrueAnomaly(Kepler::GetEccentricAnomaly(meanMotion * (time - periapsisPassageTime), ecc), ecc);
}

// Compares at the place's own time, so a path of the same shape that runs early or late does not
// count.
bool Orbit::LeadsTo(const Location& place) const {
    constexpr double near = 1, same = 0.01;  // metres, m/s
    const Location there = GetLocation(place.time);
    return planet == place.planet && !(there.pos - place.pos).IsLongerThan(near) &&
           !(there.vel - place.vel).IsLongerThan(same);
}

// On an open path the angle must stay short of the asymptote, where ecc · cos(angle) reaches -1
// and the radius grows without bound.
double Orbit::GetRadiusAtTrueAnomaly(double angle) const { return slr / (1 + ecc * std::cos(angle)); }

Double3 Orbit::GetDirectionAtTrueAnomaly(double angle) const {
    return localToWorldMatrix.LocalToWorld(std::cos(angle), std::sin(angle));
}

Double3 Orbit::GetPositionAtTrueAnomaly(double angle) const {
    return GetDirectionAtTrueAnomaly(angle) * GetRadiusAtTrueAnomaly(angle);
}

// The planet's mass already includes the gravitational constant, so none appears here. At angle 0
// the whole speed lies along z, at its greatest.
Double3 Orbit::GetVelocityAtTrueAnomaly(double angle) const {
    const double speed = std::sqrt(planet->mass / slr);
    return localToWorldMatrix.LocalToWorld(-speed * std::sin(angle), speed * (ecc + std::cos(angle)));
}

// Takes one passage and shifts it by whole turns. With a passage at 100, a period of 60 and time
// 250, floor(2.5) gives two turns, so 220; the next one is then 280. A period of 0 returns the
// single passage, even if it lies after the time asked for.
double Orbit::GetLastTimeAtTrueAnomaly(double time, double angle) const {
    const double passage =
        periapsisPassageTime + Kepler::GetMeanAnomaly(ecc, Kepler::NormalizeAngle(angle)) / meanMotion;
    return period ? passage + std::floor((time - passage) / period) * period : passage;
}

double Orbit::GetNextTimeAtTrueAnomaly(double time, double angle) const {
    return GetLastTimeAtTrueAnomaly(time, angle) + period;
}

// The dot products drop whatever points out of the plane, and atan2 needs no unit length.
double Orbit::GetTrueAnomalyOfDirection(const Double3& direction) const {
    return std::atan2(Double3::Dot(direction, localToWorldMatrix.z), Double3::Dot(direction, localToWorldMatrix.x));
}

double Orbit::GetRadiusInDirection(const Double3& direction) const {
    return GetRadiusAtTrueAnomaly(GetTrueAnomalyOfDirection(direction));
}

double Orbit::GetTrueAnomalyOnOther(const Orbit& from, const Orbit& to, double angle) {
    return to.GetTrueAnomalyOfDirection(from.GetDirectionAtTrueAnomaly(angle));
}

// The planes share the line at right angles to both normals. For paths in one plane that product
// vanishes, and the angles mean nothing.
Orbit::Nodes Orbit::GetRelativeNodes(const Orbit& orbit, const Orbit& other) {
    const Double3 crossing = Double3::Cross(orbit.localToWorldMatrix.Up(), other.localToWorldMatrix.Up());
    return {orbit.GetTrueAnomalyOfDirection(crossing), orbit.GetTrueAnomalyOfDirection(-crossing)};
}
