/*
 * Turns a place and a velocity into a conic and finds out where it ends. TryCreateOrbit sorts out
 * states that give no usable path; the constructor then works out size, shape, axes and times,
 * SetEnd checks whether the path leaves the planet's sphere of influence, and FindEncounter looks
 * for moons before that. For paths that go on forever, HasNewEncounter continues the search later
 * from encountersSearchedUntil.
 */
#include "game/space/orbits/Orbit.h"

#include "engine/math/Rotation.h"
#include "game/space/orbits/EncounterSearch.h"
#include "game/space/orbits/Kepler.h"
#include "game/space/planets/Planet.h"

namespace {
constexpr double infinity = std::numeric_limits<double>::infinity();
constexpr double Margin = 0.1;  // metres or seconds

// A small moon pulls so gently that a round way there takes less than a walk.
bool StandsStill(const Location& location) {
    // Speed of a round path at this radius. If it is 50 m/s, anything below 0.5 m/s stands still;
    // from 100 m/s on the limit stays at 1 m/s.
    const double round = std::sqrt(location.planet->mass / location.Radius());  // m/s
    return location.vel.IsShorterThan(std::min(1.0, 0.01 * round));
}

// Straight up and down has no plane, and no angle tells a height there: so every way is some centimetres a second wide.
Double3 WithWidth(const Location& start) {
    const double least = 3e-5 * std::sqrt(start.planet->mass / start.Radius());
    const Double3 up = start.pos.normalized(), aside = Double3::ProjectOnPlane(start.vel, up);
    if (aside.IsLongerThan(least)) return start.vel;
    // What is left of a fall straight down is rounding, and may point anywhere.
    const Double3 across = Double3::ProjectOnPlane(std::abs(up.y) < 0.9 ? Double3::up : Double3::right, up);
    // The part up or down is kept; only the part aside is replaced, in a direction that depends on
    // nothing but the place.
    return start.vel - aside + across.normalized() * least;
}

// Rounding can bring the value just past 1, where acos would give NaN.
double InclinationOf(const Matrix2_Double3& plane) { return std::acos(std::clamp(-plane.Up().y, -1.0, 1.0)); }

// Angles in degrees. The order counts: first the turn within the plane, then the tilt, then the
// turn of the tilted plane.
Matrix2_Double3 PlaneFrom(double argumentOfPeriapsis, double inclination, double longitudeOfAscendingNode) {
    const auto turn = [&](const Double3& axis) {
        return axis.RotateY(argumentOfPeriapsis * degrees)
            .RotateX(inclination * degrees)
            .RotateY(longitudeOfAscendingNode * degrees);
    };
    return {turn(Double3::right), turn(Double3::forward)};
}
}

std::optional<Orbit> Orbit::TryCreateOrbit(const Location& location, Encounters encounters) {
    if (StandsStill(location)) return {};
    // The hundredth more lets a state right on the border still have an orbit.
    if (location.pos.IsLongerThan(1.01 * location.planet->SOI)) return {};
    const Orbit orbit(location.ToTargetRelative(false), encounters);
    if (orbit.ecc == 1 || !std::isfinite(orbit.meanMotion) || !std::isfinite(orbit.periapsisPassageTime)) return {};
    return orbit;
}

Orbit::Orbit(const Location& start, Encounters encounters) : planet(start.planet), orbitStartTime(start.time) {
    const double mass = planet->mass, radius = start.pos.magnitude();
    const Double3 velocity = WithWidth(start);
    const Double3 momentum = Double3::Cross(start.pos, velocity), up = momentum.normalized();
    // The eccentricity vector: it points to the periapsis and is as long as the eccentricity.
    const Double3 towardsPeriapsis = Double3::Cross(velocity, momentum) / mass - start.pos / radius;

    ecc = towardsPeriapsis.magnitude();
    slr = momentum.sqrMagnitude() / mass;
    // From the energy: at the speed of a round path this is the radius, at escape speed the
    // divisor is 0, and above it the axis turns negative.
    sma = 1 / (2 / radius - velocity.sqrMagnitude() / mass);
    periapsis = slr / (1 + ecc);
    apoapsis = Kepler::GetApoapsis(sma, ecc);

    // A round path has no periapsis: its angles count from where it crosses the xy plane.
    localToWorldMatrix.x = Double3::ProjectOnPlane(towardsPeriapsis, up).normalized();
    if (localToWorldMatrix.x == Double3::zero)
        localToWorldMatrix.x = Double3::Cross(momentum, Double3::forward).normalized();
    // A round path in the xy plane itself crosses it nowhere, so the cross product above is zero
    // too.
    if (localToWorldMatrix.x == Double3::zero) localToWorldMatrix.x = Double3::right;
    // Points the way of flight at the periapsis.
    localToWorldMatrix.z = Double3::Cross(up, localToWorldMatrix.x);
    inclination = InclinationOf(localToWorldMatrix);

    startTrueAnomaly = GetTrueAnomalyOfDirection(start.pos);
    meanMotion = Kepler::GetMeanMotion(sma, mass);
    // On the way in the mean anomaly is negative and the passage still to come: -0.2 at 0.001 per
    // second puts it 200 s after the start.
    periapsisPassageTime = orbitStartTime - Kepler::GetMeanAnomaly(ecc, startTrueAnomaly) / meanMotion;
    // Has to come before the search, which needs the period and must not look past the end of the
    // orbit.
    SetEnd();
    if (encounters == Encounters::Find) FindEncounter(orbitStartTime, period ? orbitStartTime + period : infinity);
}

// Holds for hyperbolas as well: sma -2 and ecc 1.5 give slr 2.5 and periapsis 1. No end is set and
// no moon looked for.
Orbit::Orbit(double sma, double ecc, Planet& planet, const Matrix2_Double3& plane)
    : planet(&planet),
      sma(sma),
      slr(sma * (1 - ecc * ecc)),
      ecc(ecc),
      periapsis(sma * (1 - ecc)),
      apoapsis(Kepler::GetApoapsis(sma, ecc)),
      inclination(InclinationOf(plane)),
      localToWorldMatrix(plane),
      meanMotion(Kepler::GetMeanMotion(sma, planet.mass)),
      period(ecc < 1 ? Kepler::GetPeriod(sma, planet.mass) : 0) {}

Orbit::Orbit(double sma, double ecc, double argumentOfPeriapsis, double inclination, double longitudeOfAscendingNode,
             Planet& planet)
    : Orbit(sma, ecc, planet, PlaneFrom(argumentOfPeriapsis, inclination, longitudeOfAscendingNode)) {}

void Orbit::SetEnd() {
    if (apoapsis < planet->SOI) {
        period = Kepler::GetPeriod(sma, planet->mass);
        return;
    }
    orbitType = OrbitType::Escape;
    nextPlanet = planet->parentBody;
    // Without a parent there is nowhere to go over to, and the end time is left as it was.
    if (nextPlanet) orbitEndTime = GetLastTimeAtTrueAnomaly(0, Kepler::GetTrueAnomalyAtRadius(*this, planet->SOI));
}

void Orbit::SetEncounter(Planet* next, double endTime, bool draw) {
    orbitType = OrbitType::Encounter;
    nextPlanet = next;
    orbitEndTime = endTime;
    drawEncounter = draw;
}

// All times move together, so the path is the same, only later.
void Orbit::Delay(double seconds) {
    for (double* time : {&periapsisPassageTime, &orbitStartTime, &orbitEndTime, &encountersSearchedUntil})
        *time += seconds;
}

std::optional<TimewarpStop> Orbit::GetTimewarpStop(double from, double to) const {
    const double ascend = planet->radius + planet->timewarpHeight_Ascend;
    const double descend = planet->lowestOrbit();
    if (periapsis > descend - Margin) return {};
    // Too low all the way round: the top is the last chance to stop.
    const bool staysLow = apoapsis < descend + Margin;
    // A path whose top does not rise above the height for ascending gets no stop at all.
    if (staysLow && apoapsis <= ascend) return {};
    // Negative, as the stop is due on the way down.
    const double angle = staysLow ? pi : -Kepler::GetTrueAnomalyAtRadius(*this, descend);
    // Who has just stopped there must not slip through at the next try.
    const double earliest = from - Margin, time = GetNextTimeAtTrueAnomaly(earliest, angle);
    if (time < earliest || time > to) return {};
    // A crossing up to a margin before `from` counts as now: with from 100, one at 99.95 gives
    // 100.
    return TimewarpStop{std::max(time, from), planet};
}

bool Orbit::FindEncounter(double from, double to) {
    encountersSearchedUntil = std::max(encountersSearchedUntil, to);
    bool found = false;
    for (Planet* moon : planet->satellites)
        if (const auto time = FindMeeting(*this, *moon, from, std::min(to, orbitEndTime))) {
            // This moves orbitEndTime forward, so the next moon is only searched up to there and
            // wins only if it is met earlier: after a find at 500, one at 300 replaces it.
            SetEncounter(moon, *time, true);
            found = true;
        }
    return found;
}

bool Orbit::HasNewEncounter(double now) {
    if (orbitType != OrbitType::Eternal) return false;
    // Turn by turn: a frame at top speed can jump over many.
    const double until = now + 0.9 * period;
    // With a period of 100, searched until 100 and now at 350, the turns are 100 to 200, 200 to
    // 300, 300 to 400 and the rest to 440. At 5 there is nothing to do, as 95 is already covered.
    double from = std::max(orbitStartTime, encountersSearchedUntil);
    for (; from < until; from += period)
        if (FindEncounter(from, std::min(from + period, until))) return true;
    return false;
}
