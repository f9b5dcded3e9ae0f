/*
 * Tells whether to burn now, later or not at all for a target, and draws the windows and ways that
 * go with the answer. ComputeTransferWindow reduces the selection to a Target and takes one
 * Windows snapshot of the player, whose Compute chooses between Local, Ejection and Planetary.
 * Each of these looks at a burn from where the craft is now and at one from a later point of its
 * orbit, draws what it finds and returns the state. Nothing is kept between calls, so the drawing
 * has to be done anew with each one.
 */
#include "game/space/planning/TransferWindow.h"

#include <algorithm>

#include "engine/math/Rotation.h"
#include "game/space/orbits/OrbitIntersection.h"
#include "game/space/planets/Planet.h"
#include "game/space/planning/ClosestApproach.h"
#include "game/space/planning/Craft.h"
#include "game/space/planning/EncounterPlanner.h"
#include "game/space/planning/Maneuvers.h"
#include "game/space/planning/TransferPlanner.h"
#include "game/space/planning/TurnsAhead.h"
#include "game/space/planning/WindowDrawer.h"
#include "game/space/time/TimewarpManager.h"
#include "game/tools/localisation/Loc.h"

namespace {
using State = TransferWindowState;
using Line = WindowDrawer::Line;
constexpr Colour white(1, 1, 1), cyan(0, 1, 1);

// What the player wants to meet
struct Target {
    const Planet* planet = nullptr;  // none for a craft
    const Orbit* orbit = nullptr;    // none: no way leads there
    double tolerance = 2500;         // metres

    // A craft at rest, a body without an orbit and a selection of another kind leave orbit null,
    // which ends the computation early. A planet may be missed by a tenth of its SOI: 2000 km for
    // an SOI of 20000 km.
    explicit Target(ISelectable& selected) {
        if (auto* craft = dynamic_cast<Craft*>(&selected)) {
            const Trajectory& way = craft->GetTrajectory();
            if (!way.stationary) orbit = &way.orbits.front();
        } else if ((planet = dynamic_cast<Planet*>(&selected))) {
            if (planet->hasOrbit) orbit = &planet->orbit;
            tolerance = 0.1 * planet->SOI;
        }
    }
    std::string Label(const TranslationText& toPlanet, const TranslationText& toCraft) const {
        return planet ? toPlanet.InjectPlanet(planet->GetColouredName()).ToString() : toCraft.ToString();
    }
};

// One look at the sky
class Windows {
public:
    // The clock counts as slow if a turn lasts more than ten seconds at the present time warp: a
    // period of 5400 s passes at speed 100 (54 s) but not at 1000 (5.4 s). A path without a period
    // always passes.
    Windows(Craft& player, const Target& target, WindowDrawer& map)
        : target(target),
          map(map),
          way(player.GetTrajectory()),
          orbit(way.orbits.front()),
          here(orbit.GetLocation(TimewarpManager::WorldTime())),
          preview(!player.GetManeuvers() || player.GetManeuvers()->maneuvers.empty()),
          slow(!orbit.period || orbit.period / TimewarpManager::main->timewarpSpeed > 10),
          leaves(orbit.apoapsis > orbit.planet->SOI) {}

    // The order matters. A way that already leads there needs no advice, and the same central body
    // comes before the questions about the parent. From a moon, its planet as target means
    // Ejection, another moon of that planet Planetary.
    State Compute() const {
        const Planet* parent = orbit.planet->parentBody;
        if (LeadsToTarget()) return State::NoTransfer;
        if (orbit.planet == target.orbit->planet) return Local();
        if (parent && parent == target.planet) return Ejection();
        // Also ends the case without a parent, so Planetary can rely on having one.
        if (parent != target.orbit->planet || orbit.planet == target.planet) return State::NoTransfer;
        return Planetary();
    }

private:
    bool LeadsToTarget() const {
        if (!target.planet) {
            if (orbit.planet != target.orbit->planet) return false;
            // Without a coming approach the distance now stands in for it, so a vessel close by
            // still counts as reached.
            const ClosestApproach now{here.pos, target.orbit->GetLocation(here.time).pos};
            const auto next = ClosestApproach::Find(orbit, *target.orbit, here.time);
            return std::min(now.Distance(), next.value_or(now).Distance()) < target.tolerance;
        }
        // Skips the orbit flown now: only a later part of the trajectory can lead to the planet.
        return std::any_of(way.orbits.begin() + 1, way.orbits.end(),
                           [this](const Orbit& later) { return later.planet == target.planet; });
    }

    State Local() const {
        bool inside = false;
        if (slow)
            if (const auto now = EncounterPlanner::PlanEncounter(here, orbit, *target.orbit, target.tolerance)) {
                // Reaching the target is not enough; the way must touch its orbit near the far
                // apsis, or it would cost more than waiting.
                inside = ApsisMeetsTarget(*now, target.orbit->GetRadiusInDirection(here.pos) > here.Radius());
                if (inside) Preview(*now, {.line = Line::Dotted, .colour = white, .endLabel = true});
            }
        // From below, the window opens at the departure found and runs on from there, so the
        // search goes back by the arc to catch one that has begun. From above, the window ends at
        // the departure, hence the search from now on and the negative span.
        const double arc = (target.planet ? 25 : 10) * degrees;
        const bool below = here.Radius() < target.orbit->GetRadiusInDirection(here.pos);
        auto later = EncounterPlanner::FindTransferFromOrbit(Ahead(orbit, below ? arc : 0), orbit, *target.orbit,
                                                             target.tolerance);
        if (!later) return inside ? State::InsideTransferWindow : State::NoTransfer;

        DrawWindow(orbit, later->orbitStartTime, below ? arc : -arc);
        if (inside) return State::InsideTransferWindow;
        // Cuts the later way at the target's orbit, so that the preview ends at the meeting. While
        // the window is open this way is not shown, as the one from here is.
        const double meeting = OrbitIntersection::GetMeetingAnomaly(*later, *target.orbit);
        later->SetEncounter(nullptr, later->GetNextTimeAtTrueAnomaly(later->orbitStartTime, meeting), false);
        Preview(*later, {.line = Line::Dashed, .colour = white, .endLabel = true});
        return State::UpcomingTransferWindow;
    }

    State Ejection() const {
        // Just above the air of the parent
        Planet& parent = *orbit.planet->parentBody;
        // A round orbit at the lowest height stands in for the parent, so reaching it means coming
        // down to just above the parent.
        const Orbit circle(parent.lowestOrbit(), 0, 0, 0, 0, parent);
        const auto now = slow ? TransferPlanner::FindEjection(here, circle, 1000) : std::nullopt;
        const bool inside = now && LeavesAlongPlanet(now->escape, 15);

        // An orbit that leaves the sphere has no next turn on which to burn, so only the burn from
        // here counts.
        auto later = leaves ? std::nullopt : TransferPlanner::FindEjectionFromOrbit(orbit, here.time, circle, 200);
        if (!later) {
            if (!leaves) DrawEjectionWindow();
            if (inside) return State::InsideEjectionWindow;
            return leaves ? State::NoTransfer : State::UpcomingPlanetaryTransferWindow;
        }
        DrawEjectionAngle(later->escape);
        Preview(later->escape, {.line = Line::Dotted, .colour = cyan, .endLabel = true});
        // True anomaly 0 is the periapsis: the preview stops at the lowest point over the parent.
        const double lowest = later->beyond.GetNextTimeAtTrueAnomaly(later->beyond.orbitStartTime, 0);
        later->beyond.SetEncounter(nullptr, lowest, false);
        Preview(later->beyond, {.line = Line::Dotted, .colour = cyan, .startLabel = true});
        return inside ? State::InsideEjectionWindow : State::UpcomingEjectionWindow;
    }

    // From a tilted orbit, a way leads home only while the moon flies along that tilt: twice a turn, halfway between
    // the places where it crosses the orbit's plane.
    void DrawEjectionWindow() const {
        constexpr double arc = 10 * degrees;
        const Orbit& moon = orbit.planet->orbit;
        // With the crossing at 40° the middles lie at 130° and 310°, and the windows begin at 125°
        // and 305°. Counting from 10° behind the moon still finds a window that has begun: at 128°
        // it is the one from 125°, of which DrawWindow leaves 7°.
        const double crossing = Orbit::GetRelativeNodes(moon, orbit).ascending, from = Ahead(moon, arc).from;
        const auto startAt = [&](double middle) { return moon.GetNextTimeAtTrueAnomaly(from, middle - arc / 2); };
        DrawWindow(moon, std::min(startAt(crossing - pi / 2), startAt(crossing + pi / 2)), arc);
    }

    State Planetary() const {
        const Location planet = orbit.planet->orbit.GetLocation(here.time);
        const bool outwards = target.orbit->GetRadiusInDirection(planet.pos) > planet.Radius();

        const auto now = slow ? TransferPlanner::PlanTransfer(here, *target.orbit, target.tolerance) : std::nullopt;
        // Three things must hold at once: a way from here that meets the target, an exit within
        // 10° of the planet's line of flight, and an apsis near the target's orbit.
        const bool inside =
            now && LeavesAlongPlanet(now->path.escape, 10) && ApsisMeetsTarget(now->path.beyond, outwards);

        const auto later = TransferPlanner::PlanTransferFromOrbit(orbit, here.time, *target.orbit, target.tolerance);
        const bool open = later && ApsisMeetsTarget(later->path.beyond, outwards);
        if (open) {
            DrawEjectionAngle(later->path.escape);
            Preview(later->path.escape, {.line = Line::Dotted, .colour = white, .endLabel = !leaves});
            Preview(later->path.beyond,
                    {.line = Line::Dotted, .colour = white, .startLabel = !leaves, .endLabel = true});
        }
        // Called before the returns because it also draws, whatever the state turns out to be.
        const bool upcoming = DrawPlanetaryWindow();

        if (inside) return State::InsidePlanetaryTransferWindow_InsideEjectionWindow;
        if (open) return State::InsidePlanetaryTransferWindow_UpcomingEjectionAngle;
        return upcoming ? State::UpcomingPlanetaryTransferWindow : State::NoTransfer;
    }

    // Where on its own orbit the planet has to be
    bool DrawPlanetaryWindow() const {
        constexpr double arc = 10 * degrees;
        const Orbit& planet = orbit.planet->orbit;
        // Gives the way around the parent for a departure at any time asked for. It only reaches
        // the target's orbit; whether the target is there is left to FindDeparture.
        const auto wayAt = [&](double time) -> std::optional<Orbit> {
            const auto way = TransferPlanner::FindEjectionFromOrbit(orbit, time, *target.orbit, target.tolerance);
            return way ? std::optional(way->beyond) : std::nullopt;
        };
        const auto start = EncounterPlanner::FindDeparture(Ahead(planet, arc), planet, *target.orbit, wayAt);
        if (start) DrawWindow(planet, *start, arc);
        return start.has_value();
    }

    // As much of the last one as a window that has begun may be long, and however many turns it takes: the nearer two
    // orbits lie, the longer.
    EncounterPlanner::DepartureTimes Ahead(const Orbit& on, double arc) const {
        // At 100° with an arc of 25° the search begins when the craft was last at 75°. It stops
        // where the orbit ends.
        const double behind = on.GetTrueAnomaly(here.time) - arc;
        return {arc > 0 ? on.GetLastTimeAtTrueAnomaly(here.time, behind) : here.time, on.orbitEndTime};
    }
    // What is left of it: who plans a burn in a part that has gone by would leave a turn too late.
    void DrawWindow(const Orbit& on, double start, double span) const {
        // A window a turn or more ahead is drawn whole, with the count under its label; only one
        // in the present turn is cut.
        const std::string turnsAhead = TellTurnsAhead(on, start);
        if (!turnsAhead.empty()) return map.DrawTransferWindow(on, start, span, WindowLabel() + "\n" + turnsAhead);
        const auto turned = [&](double from, double to) {
            // fmod keeps the sign, so two turns are added first: from 350° to 10° gives -340 + 720
            // = 380, hence 20°.
            return std::fmod(on.GetTrueAnomaly(to) - on.GetTrueAnomaly(from) + 4 * pi, 2 * pi);
        };
        // A negative span reaches back from start, so it may be no longer than the angle still to
        // fly: -10° with start 4° ahead becomes -4°. A positive one that began 3° ago shrinks from
        // 10° to 7° and now starts at the craft; the exchange hands over the old start while
        // setting the new one.
        if (span < 0) span = -std::min(-span, turned(here.time, start));
        else if (start < here.time) span -= std::min(span, turned(std::exchange(start, here.time), here.time));
        map.DrawTransferWindow(on, start, span, WindowLabel());
    }

    bool ApsisMeetsTarget(const Orbit& path, bool targetAbove) const {
        // The far point for a target above, the near point for one below. With an apoapsis of 1000
        // km the radii may differ by less than 150 km there.
        const double apsis = targetAbove ? pi : 0;
        return std::abs(OrbitIntersection::GetRadiusDifference(path, *target.orbit, apsis)) < 0.15 * path.apoapsis;
    }

    // Leaves in the planet's own direction, or right against it.
    bool LeavesAlongPlanet(const Orbit& escape, double mostDegrees) const {
        const Double3 exit = escape.GetLocation(escape.orbitEndTime).vel;
        const double angle = escape.GetTrueAnomalyOfDirection(exit) -
                             escape.GetTrueAnomalyOfDirection(orbit.planet->orbit.GetLocation(here.time).vel);
        // The sine is small near 0° and near 180° alike: with a limit of 10°, an angle of 172°
        // passes and 100° does not.
        return std::abs(std::sin(angle)) < std::sin(mostDegrees * degrees);
    }

    void DrawEjectionAngle(const Orbit& escape) const {
        // The arc begins where the escape path branches off the player's orbit, at the next time
        // the craft comes by.
        const double burn = OrbitIntersection::GetMeetingAnomaly(orbit, escape);
        map.DrawTransferWindow(orbit, orbit.GetNextTimeAtTrueAnomaly(here.time, burn), 15 * degrees,
                               target.Label(Loc::Planet_Ejection_Angle(), Loc::Ejection_Angle()));
    }
    void Preview(const Orbit& path, const WindowDrawer::Look& look) const {
        if (preview) map.DrawOrbit(path, look);
    }
    std::string WindowLabel() const { return target.Label(Loc::Planet_Transfer_Window(), Loc::Transfer_Window()); }

    const Target& target;
    WindowDrawer& map;
    // orbit refers into way, and here, slow and leaves are worked out from orbit, so this order of
    // declaration must stay. The references also tie the object to the player's trajectory, which
    // it must not outlive.
    const Trajectory& way;
    const Orbit& orbit;   // the one the player is on
    const Location here;  // the player
    const bool preview;   // ways are shown only while the player has no plan
    const bool slow;      // too fast a clock leaves no time to burn now
    const bool leaves;
};
}

TransferWindowState ComputeTransferWindow(Craft& player, ISelectable& selected, WindowDrawer& map) {
    const Target target(selected);
    // Windows dereferences the target's orbit and takes the first orbit of the trajectory, so both
    // must be there.
    if (!target.orbit || player.GetTrajectory().stationary) return State::NoTransfer;
    return Windows(player, target, map).Compute();
}
