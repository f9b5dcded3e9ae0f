/*
 * Chains orbits by turning the end state of the last one into the start of the next, seen from the
 * planet it enters or returns to. The list grows only at its back and is shortened only from its
 * front, and removal refills it at once. New encounters are sought on the last orbit alone, as the
 * earlier ones already have their successor. Prediction works on a copy, while CheckConicEnd moves
 * the real list along.
 */
#include "game/space/orbits/Trajectory.h"

#include <algorithm>

#include "game/space/planets/Planet.h"

namespace {
constexpr double infinity = std::numeric_limits<double>::infinity();
}

Trajectory Trajectory::CreateTrajectory(const Location& location, Encounters encounters) {
    const auto orbit = Orbit::TryCreateOrbit(location, encounters);
    return orbit ? Trajectory(*orbit) : Trajectory(location);
}

Trajectory::Trajectory(const Orbit& first) : stationary(false), orbits{first} { CalculateConics(); }

Location Trajectory::GetLocation(double time) const {
    if (!stationary) return orbits.front().GetLocation(time);
    Location location = stationaryLocation;
    location.time = time;
    return location;
}

Location Trajectory::GetLocation_AllConics(double time) const {
    return stationary ? GetLocation(time) : GetOrbit(time)->GetLocation(time);
}

// The bounds are exclusive, and a time that no orbit covers falls back to the first one. So the
// result is null only when stationary.
const Orbit* Trajectory::GetOrbit(double time) const {
    if (stationary) return nullptr;
    for (const Orbit& orbit : orbits)
        if (time > orbit.orbitStartTime && time < orbit.orbitEndTime) return &orbit;
    return &orbits.front();
}

const Orbit* Trajectory::GetOrbit(double time, const Planet& planet) const {
    const Orbit* then = GetOrbit(time);
    if (then && then->planet == &planet) return then;
    const auto other = std::ranges::find(orbits, &planet, &Orbit::planet);
    return other != orbits.end() ? &*other : nullptr;
}

double Trajectory::GetFirstConicEndTime() const { return stationary ? infinity : orbits.front().orbitEndTime; }

// Angle 0 is the periapsis. A path that leaves passes it once, perhaps before `begin`, hence the
// check that the passage still lies ahead; it must also come before the orbit ends.
const Planet* Trajectory::ComesDownOn(double from) const {
    if (stationary) return stationaryLocation.planet;
    const auto comesDown = [from](const Orbit& orbit) {
        const double begin = std::max(from, orbit.orbitStartTime), lowest = orbit.GetNextTimeAtTrueAnomaly(begin, 0);
        const bool isLow = orbit.periapsis < orbit.planet->lowestOrbit();
        return isLow && lowest > begin && lowest < orbit.orbitEndTime;
    };
    const auto fall = std::ranges::find_if(orbits, comesDown);
    return fall == orbits.end() ? nullptr : fall->planet;
}

std::optional<TimewarpStop> Trajectory::GetTimewarpStop(double from, double to) const {
    if (stationary) return {};
    // Walks along a copy, dropping its orbits one by one, so asking about the future leaves this
    // trajectory as it is.
    for (Trajectory ahead = *this;; ahead.RemoveFirstConic()) {
        ahead.RefreshEncounters(to);
        const Orbit& orbit = ahead.orbits.front();
        const double end = std::min(to, orbit.orbitEndTime);
        if (const auto stop = orbit.GetTimewarpStop(from, end)) return stop;
        // With a single orbit left there is nothing to move on to, and RemoveFirstConic would keep
        // it, so the loop has to end here.
        if (end == to || ahead.orbits.size() == 1) return {};
        from = end;
    }
}

void Trajectory::RefreshEncounters(double time) {
    if (!stationary && orbits.back().HasNewEncounter(time)) CalculateConics();
}

// Refreshes first, because an encounter found now can bring forward the end of a lone orbit. After
// each removal it looks again, as the last orbit may be a new one; a long step in time can pass
// several ends. The last remaining orbit is kept even past its end.
void Trajectory::CheckConicEnd(double time) {
    RefreshEncounters(time);
    while (time > GetFirstConicEndTime() && orbits.size() > 1) {
        RemoveFirstConic();
        RefreshEncounters(time);
    }
}

void Trajectory::RemoveFirstConic() {
    if (orbits.size() < 2) return;
    orbits.erase(orbits.begin());
    CalculateConics();
}

void Trajectory::CalculateConics() {
    while (orbits.size() < ConicSectionsCount) {
        const auto next = TryGetNextConic();
        if (!next) return;
        orbits.push_back(*next);
    }
}

// Position and velocity are shifted by those of the moon or planet at the very moment the orbit
// ends, so the path goes on without a jump: subtracted on entering a moon's influence, added on
// leaving.
std::optional<Orbit> Trajectory::TryGetNextConic() const {
    const Orbit& last = orbits.back();
    if (!last.nextPlanet) return {};
    const Location end = last.GetLocation(last.orbitEndTime);
    if (last.orbitType == OrbitType::Encounter) {
        const Location moon = last.nextPlanet->orbit.GetLocation(end.time);
        return Orbit::TryCreateOrbit({end.time, last.nextPlanet, false, end.pos - moon.pos, end.vel - moon.vel});
    }
    // The way out of a flyby is not predicted while the orbit that led into it is still listed.
    // Once that one is removed, the flyby stands first and its escape is followed.
    const bool leavesFlyby = orbits.size() > 1 && orbits[orbits.size() - 2].orbitType == OrbitType::Encounter;
    if (leavesFlyby) return {};
    return Orbit::TryCreateOrbit(last.planet->orbit.GetLocation(end.time) + end);
}
