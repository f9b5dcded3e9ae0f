/*
 * Converts between the size, shape, angles and times of a conic, without any state. From time to
 * place the way leads from the mean anomaly through GetEccentricAnomaly to GetTrueAnomaly;
 * GetMeanAnomaly leads back. An eccentricity below 1 takes the formulas of the ellipse, others
 * those of the hyperbola.
 */
#include "game/space/orbits/Kepler.h"

#include "engine/log/Log.h"
#include "engine/math/Rotation.h"
#include "game/space/orbits/Orbit.h"

namespace {
// Markley's solution: a cubic guess and one correction of fifth order. No loop that could fail.
// For mean anomalies from 0 to π.
double SolveEllipse(double mean, double ecc) {
    const double alpha = (3 * pi * pi + 1.6 * pi * (pi - mean) / (1 + ecc)) / (pi * pi - 6);
    const double d = 3 * (1 - ecc) + alpha * ecc;
    const double q = 2 * alpha * d * (1 - ecc) - mean * mean;
    const double r = 3 * alpha * d * (d - 1 + ecc) * mean + mean * mean * mean;
    const double root = std::cbrt(std::abs(r) + std::sqrt(q * q * q + r * r)), w = root * root;
    // A mean of 0 makes r 0 and the guess exactly 0; q stays above 0 there as long as ecc is below
    // 1.
    const double guess = (2 * r * w / (w * w + w * q + q * q) + mean) / d;

    // f0 is what Kepler's equation is off by at the guess, f1 to f3 are its derivatives. The
    // fourth is -f2, hence the minus in the last term. Each step is put into the next, finer one.
    const double f2 = ecc * std::sin(guess), f3 = ecc * std::cos(guess);
    const double f0 = guess - f2 - mean, f1 = 1 - f3;
    const double third = -f0 / (f1 - f0 * f2 / (2 * f1));
    const double fourth = -f0 / (f1 + third * f2 / 2 + third * third * f3 / 6);
    return guess - f0 / (f1 + fourth * f2 / 2 + fourth * fourth * f3 / 6 - fourth * fourth * fourth * f2 / 24);
}

// Begins above the solution, from where every step leads down to it: three do, whatever the shape.
double SolveHyperbola(double mean, double ecc) {
    // Both bounds lie above the solution, so the smaller is the better start. For mean 1 and ecc 2
    // they are 1.03 and 1.
    double anomaly = std::min(std::asinh((mean + std::cbrt(6 * mean / ecc)) / ecc), mean / (ecc - 1));
    for (int i = 0; i < 4; ++i) {
        const double f2 = ecc * std::sinh(anomaly), f1 = ecc * std::cosh(anomaly) - 1, f0 = f2 - anomaly - mean;
        const double step = f0 / (f1 - f0 * f2 / (2 * f1));
        anomaly -= step;
        // Written as a negation so that a step of 0 at anomaly 0 ends the loop, and NaN does too.
        if (!(std::abs(step) > 1e-6 * anomaly)) break;
    }
    return anomaly;
}
}

double Kepler::GetApoapsis(double sma, double ecc) {
    return ecc < 1 ? (1 + ecc) * sma : std::numeric_limits<double>::infinity();
}

double Kepler::GetSemiMinorAxis(double sma, double ecc) {
    return ecc == 1 ? sma : sma * std::sqrt(std::abs(1 - ecc * ecc));
}

double Kepler::GetPeriod(double sma, double mass) { return 2 * pi * std::sqrt(sma * sma * sma / mass); }

// The absolute value keeps the root real for a hyperbola's negative axis.
double Kepler::GetMeanMotion(double sma, double mass) { return std::sqrt(mass / (sma * sma * std::abs(sma))); }

double Kepler::GetSphereOfInfluence(double sma, double mass, double parentMass, double multiplier) {
    return sma * std::pow(mass / parentMass, 0.4) * multiplier;
}

double Kepler::NormalizeAngle(double angle) {
    // Whole turns to take off: 3π gives 1 and becomes π, -3.5π gives 2 and becomes 0.5π, and 0.5π
    // gives 0 and stays.
    const double turns = std::ceil((std::abs(angle) - pi) / (2 * pi));
    return angle - std::copysign(turns * 2 * pi, angle);
}

double Kepler::GetEccentricAnomaly(double meanAnomaly, double ecc) {
    // The solvers take no negative mean. The curve is the same on both sides of the periapsis, so
    // the sign is put back afterwards.
    if (ecc >= 1) return std::copysign(SolveHyperbola(std::abs(meanAnomaly), ecc), meanAnomaly);
    const double mean = NormalizeAngle(meanAnomaly);
    return std::copysign(SolveEllipse(std::abs(mean), ecc), mean);
}

double Kepler::GetEccentricAnomalyFromTrueAnomaly(double trueAnomaly, double ecc) {
    const double half = std::tan(trueAnomaly / 2);
    // A hyperbola has no place beyond its asymptote, where the cosine of the true anomaly is below
    // -1 / ecc: atanh gives NaN there.
    return ecc < 1 ? 2 * std::atan(half * std::sqrt((1 - ecc) / (1 + ecc)))
                   : 2 * std::atanh(half * std::sqrt((ecc - 1) / (ecc + 1)));
}

double Kepler::GetTrueAnomaly(double eccentricAnomaly, double ecc) {
    const double half = eccentricAnomaly / 2;
    return ecc < 1 ? 2 * std::atan2(std::sqrt(1 + ecc) * std::sin(half), std::sqrt(1 - ecc) * std::cos(half))
                   : 2 * std::atan2(std::sqrt(ecc + 1) * std::tanh(half), std::sqrt(ecc - 1));
}

double Kepler::GetMeanAnomaly(double ecc, double trueAnomaly) {
    const double anomaly = GetEccentricAnomalyFromTrueAnomaly(trueAnomaly, ecc);
    return ecc < 1 ? anomaly - ecc * std::sin(anomaly) : ecc * std::sinh(anomaly) - anomaly;
}

double Kepler::GetTrueAnomalyAtRadius(const Orbit& orbit, double radius) {
    return GetTrueAnomalyAtRadius(radius, orbit.slr, orbit.ecc);
}

double Kepler::GetTrueAnomalyAtRadius(double radius, double slr, double ecc) {
    // From radius = slr / (1 + ecc * cos(angle)). With slr 1.5 and ecc 0.5, radius 1 gives 0, 1.5
    // gives π/2 and 3 gives π; outside of 1 to 3 acos gives NaN.
    const double angle = std::acos((slr / radius - 1) / ecc);
    if (!std::isnan(angle)) return angle;
    Log::Info("Radius below periapsis or above apoapsis R:" + std::to_string(radius) + " L:" + std::to_string(slr) +
              " E:" + std::to_string(ecc));
    return 0;
}

Double2 Kepler::GetVelocityDirection(double eccentricAnomaly, double ecc) {
    return ecc < 1 ? Double2(-std::sin(eccentricAnomaly), std::sqrt(1 - ecc * ecc) * std::cos(eccentricAnomaly))
                   : Double2(-std::sinh(eccentricAnomaly), std::sqrt(ecc * ecc - 1) * std::cosh(eccentricAnomaly));
}
