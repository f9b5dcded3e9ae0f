// The laws of two bodies: how size, shape and time of a conic hang together.
// Radians, metres, seconds. The gravitational parameter of a planet is called its mass (m³/s²).
// A hyperbola has a negative semi-major axis and an eccentricity above 1.
#pragma once

#include "engine/math/Double3.h"

class Orbit;

namespace Kepler {
// Size
double GetApoapsis(double sma, double ecc);  // infinite for open paths
double GetSemiMinorAxis(double sma, double ecc);
double GetPeriod(double sma, double mass);
double GetMeanMotion(double sma, double mass);
double GetSphereOfInfluence(double sma, double mass, double parentMass, double multiplier);

// Angles. The eccentric anomaly of a hyperbola is its hyperbolic anomaly.
double NormalizeAngle(double angle);  // into [-π, π]
double GetEccentricAnomaly(double meanAnomaly, double ecc);
double GetEccentricAnomalyFromTrueAnomaly(double trueAnomaly, double ecc);
double GetTrueAnomaly(double eccentricAnomaly, double ecc);
double GetMeanAnomaly(double ecc, double trueAnomaly);

// On the way out, in [0, π]. A radius that the orbit never reaches gives the periapsis, and a line in the log.
double GetTrueAnomalyAtRadius(const Orbit& orbit, double radius);
double GetTrueAnomalyAtRadius(double radius, double slr, double ecc);

// Direction of flight in the orbit's plane, periapsis on the x axis. Not a unit vector.
Double2 GetVelocityDirection(double eccentricAnomaly, double ecc);
}
