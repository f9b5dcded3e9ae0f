// The way ahead of something that no engine pushes: up to three orbits, each beginning where the last one ends,
// or one place for what stands still.
#pragma once

#include <vector>

#include "game/space/orbits/Orbit.h"

class Trajectory {
public:
    static constexpr int ConicSectionsCount = 3;
    // Stationary when the location gives no orbit.
    static Trajectory CreateTrajectory(const Location& location, Encounters encounters = Encounters::Find);

    Trajectory() = default;
    explicit Trajectory(const Location& stationaryLocation) : stationaryLocation(stationaryLocation) {}
    explicit Trajectory(const Orbit& first);

    bool stationary = true;
    std::vector<Orbit> orbits;  // in order of time; empty when stationary
    Location stationaryLocation;

    // Where it leads
    Location GetLocation(double time) const;  // on the first orbit
    Location GetLocation_AllConics(double time) const;
    const Orbit* GetOrbit(double time) const;                        // the one in force; none when stationary
    const Orbit* GetOrbit(double time, const Planet& planet) const;  // around that planet, then or at another time
    double GetFirstConicEndTime() const;
    const Planet* ComesDownOn(double from) const;  // from then on, to where time warp ends; none: it stays up

    std::optional<TimewarpStop> GetTimewarpStop(double from, double to) const;  // on any orbit between two times

    // Following it, once a frame: drops the orbits that have ended, finds the next ones.
    void CheckConicEnd(double time);
    void RefreshEncounters(double time);
    void RemoveFirstConic();
    void CalculateConics();

private:
    std::optional<Orbit> TryGetNextConic() const;
};
