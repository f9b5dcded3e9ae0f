// A path around one planet under gravity alone, until it leaves the planet's sphere of influence
// or enters a moon's. A burn makes a new Orbit.
// Metres, seconds and radians from the planet's centre, in its space frame. Angles are true anomalies.
#pragma once

#include <limits>
#include <optional>

#include "game/space/orbits/Location.h"
#include "game/tools/core/numbers/Matrix2_Double3.h"

enum class OrbitType { Eternal, Escape, Encounter };
enum class Encounters { Ignore, Find };

// Here time warp has to end: the way leads too low.
struct TimewarpStop {
    double time;
    Planet* planet;
};

class Orbit {
public:
    // None for what hardly moves in its own frame, or is not in the planet's care.
    static std::optional<Orbit> TryCreateOrbit(const Location& location, Encounters encounters = Encounters::Find);

    Orbit() = default;
    explicit Orbit(const Location& start, Encounters encounters = Encounters::Ignore);  // in the space frame
    Orbit(double sma, double ecc, Planet& planet, const Matrix2_Double3& plane);  // at its periapsis at world time 0
    // Degrees
    Orbit(double sma, double ecc, double argumentOfPeriapsis, double inclination, double longitudeOfAscendingNode,
          Planet& planet);

    // Shape
    Planet* planet = nullptr;
    double sma = 0;  // negative for a hyperbola
    double slr = 0;  // semi-latus rectum
    double ecc = 0;
    double periapsis = 0, apoapsis = 0;  // radii; the apoapsis of an open path is infinite
    double inclination = 0;              // 0 for a path over the equator, with the planet's turn
    Matrix2_Double3 localToWorldMatrix;  // x towards the periapsis, z a quarter turn ahead

    // Time
    double meanMotion = 0;  // radians a second
    double period = 0;      // 0 for a path that leaves
    double periapsisPassageTime = 0;
    double orbitStartTime = 0;
    double startTrueAnomaly = 0;

    // How it ends
    OrbitType orbitType = OrbitType::Eternal;
    Planet* nextPlanet = nullptr;
    double orbitEndTime = std::numeric_limits<double>::infinity();
    bool drawEncounter = false;
    void SetEncounter(Planet* next, double endTime, bool draw);
    void Delay(double seconds);  // the same way, so much later

    // At a time
    Location GetLocation(double time) const;
    double GetTrueAnomaly(double time) const;
    bool LeadsTo(const Location& place) const;  // then, and as fast

    // At an angle
    double GetRadiusAtTrueAnomaly(double angle) const;
    Double3 GetPositionAtTrueAnomaly(double angle) const;
    Double3 GetDirectionAtTrueAnomaly(double angle) const;
    Double3 GetVelocityAtTrueAnomaly(double angle) const;

    // When it passes an angle. A path that leaves passes only once, whatever the time asked for.
    double GetLastTimeAtTrueAnomaly(double time, double angle) const;  // not after `time`
    double GetNextTimeAtTrueAnomaly(double time, double angle) const;  // after `time`

    // Towards other things. Directions count by their shadow on this orbit's plane.
    double GetTrueAnomalyOfDirection(const Double3& direction) const;
    double GetRadiusInDirection(const Double3& direction) const;
    static double GetTrueAnomalyOnOther(const Orbit& from, const Orbit& to, double angle);
    struct Nodes {
        double ascending, descending;
    };
    static Nodes GetRelativeNodes(const Orbit& orbit, const Orbit& other);  // where it crosses the other's plane

    std::optional<TimewarpStop> GetTimewarpStop(double from, double to) const;  // between two times

    // Looks for moons on the way; the first one met ends this orbit.
    bool FindEncounter(double from, double to);
    // Looks as far ahead of `now` as one turn allows. Everything before has been looked at already.
    bool HasNewEncounter(double now);

private:
    void SetEnd();
    double encountersSearchedUntil = -std::numeric_limits<double>::infinity();
};
