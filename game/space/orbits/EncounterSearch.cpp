#include "game/space/orbits/EncounterSearch.h"

#include "game/space/orbits/Kepler.h"
#include "game/space/planets/Planet.h"

namespace {
constexpr double Margin = 0.1;  // metres or seconds
constexpr int MaxSteps = 100;

// Marches along the path in steps that cannot miss the moon: as long as the gap needs to close if both
// were pulled together as hard as possible. Stretches where the moon never comes are skipped.
class Search {
public:
    Search(const Orbit& path, const Planet& moon, double from)
        : time(from),
          path(path),
          moon(moon),
          inner(moon.orbit.periapsis - moon.SOI),
          outer(moon.orbit.apoapsis + moon.SOI),
          maxPull(2 * path.planet->GetGravity(inner)) {}

    double time;

    bool CanMeet() const { return path.apoapsis > inner + Margin && path.periapsis < outer - Margin; }

    // True when the moon's sphere is entered at `time`; else `time` has moved on.
    bool Step() {
        const Location here = path.GetLocation(time);
        const double radius = here.Radius();
        if (radius < inner - Margin) return JumpTo(NextWayOut());
        if (radius > outer + Margin) return JumpTo(IsGone() ? infinity : NextWayIn());

        const Location there = moon.orbit.GetLocation(time);
        const Double3 offset = here.pos - there.pos;
        const double gap = offset.magnitude() - moon.SOI;
        const double opening = Double3::Dot(offset.normalized(), here.vel - there.vel);
        if (gap < Margin && opening < 0) return true;
        time = EndOfStep(TimeToClose(std::max(gap, 0.0), opening));
        return false;
    }

private:
    static constexpr double infinity = std::numeric_limits<double>::infinity();

    bool JumpTo(double next) {
        time = std::max(next, time + Margin);
        return false;
    }
    double TimeToClose(double gap, double opening) const {
        return (opening + std::sqrt(opening * opening + 2 * maxPull * gap)) / maxPull;
    }
    // Below the moon's reach the pull is stronger than reckoned: look again right after such a dive.
    double EndOfStep(double seconds) const {
        const double end = time + seconds;
        if (path.periapsis >= inner - Margin) return end;
        const double out = NextWayOut();
        return out > time + Margin ? std::min(out, end) : end;
    }
    bool IsGone() const { return !path.period && time > path.periapsisPassageTime; }
    double NextWayOut() const {
        return path.GetNextTimeAtTrueAnomaly(time, Kepler::GetTrueAnomalyAtRadius(path, inner));
    }
    double NextWayIn() const {
        return path.GetNextTimeAtTrueAnomaly(time, -Kepler::GetTrueAnomalyAtRadius(path, outer));
    }

    const Orbit& path;
    const Planet& moon;
    const double inner, outer;  // radii between which the moon's sphere moves
    const double maxPull;
};
}

std::optional<double> FindMeeting(const Orbit& path, const Planet& moon, double from, double to) {
    Search search(path, moon, from);
    if (!search.CanMeet()) return {};
    for (int i = 0; i < MaxSteps && search.time < to; ++i)
        if (search.Step()) return search.time;
    return {};
}
