// Orbits as the map's camera sees them: as points, faded, and at a finger.
#include "engine/graphics/Camera.h"
#include "engine/scene/SceneObject.h"
#include "game/screens/map/MapEnvironment.h"
#include "game/screens/map/MapFocusManager.h"
#include "game/screens/map/lines/OrbitDrawer.h"
#include "game/space/orbits/Impact.h"
#include "game/space/orbits/Kepler.h"
#include "game/space/planets/Planet.h"
#include "game/space/time/TimewarpManager.h"

namespace {
// A closed orbit starts and ends at the same point. Taken as one piece, its chord would be zero,
// Refine would measure no bend and never cut it.
constexpr int seeds = 9;            // pieces of an arc to begin with
constexpr double roundness = 2e-5;  // a piece that bends more is cut in two
constexpr int mostCuts = 24;
constexpr int mostHalvings = 40;
constexpr double samePlace = 1;   // pixels: then the nearer one is meant, not the one behind the planet
constexpr double endless = 1e12;  // metres that stand for an infinite radius
constexpr double fullWithin = 25, goneBeyond = 35;

Double3 Eye() { return MapFocusManager::GetMapCamera().transform().position(); }

Double3 PointAt(const Orbit& orbit, double angle) {
    return MapSpace::ToMapPosition_Pos(*orbit.planet, orbit.GetPositionAtTrueAnomaly(angle));
}

struct Sampler {
    const Orbit& orbit;
    const Double3 eye;
    OrbitDrawer::Samples samples;

    void Add(double angle, const Double3& point) {
        samples.points.push_back(point);
        samples.trueAnomalies.push_back(angle);
    }
    // All but the end of a piece
    void Refine(double from, double to, const Double3& a, const Double3& b, int cuts) {
        const double middle = (from + to) / 2;
        const Double3 m = PointAt(orbit, middle);
        const double nearest = std::min({(a - eye).sqrMagnitude(), (b - eye).sqrMagnitude(), (m - eye).sqrMagnitude()});
        // The cross product is twice the area of the triangle a, m, b. Divided by the squared
        // distance to the nearest of them it has no unit, so the map's scale doesn't matter: with
        // a chord of 0.1 of that distance, a bulge above 0.0002 of it is cut. With the eye right
        // on the curve the limit is zero, and mostCuts ends the recursion.
        if (cuts < mostCuts && Double3::Cross(a - b, a - m).magnitude() > roundness * nearest) {
            Refine(from, middle, a, m, cuts + 1);
            Refine(middle, to, m, b, cuts + 1);
        } else {
            Add(from, a);
            Add(middle, m);
        }
    }
};

// A piece of an orbit that looks straight on the screen. It may still lead far away: its angles aren't spread evenly.
struct Piece {
    double from = 0, to = 0;
    Vector2 way{0};  // pixels

    double AngleNearest(Vector2 pixel, const Orbit& orbit) const {
        double low = from, high = to;
        for (int i = 0; i < mostHalvings; ++i) {
            const double middle = (low + high) / 2;
            const auto seen = MapSpace::ToScreen(PointAt(orbit, middle));
            (seen && glm::dot(*seen - pixel, way) < 0 ? low : high) = middle;
        }
        return (low + high) / 2;
    }
};

// To its end, or into the ground; a closed one all the way around
double WholeSweep(const Orbit& orbit, double start) {
    const double endTime = FindImpact(orbit, start).value_or(orbit.orbitEndTime);
    const bool endsOnce = std::isfinite(endTime);
    if (!endsOnce && orbit.orbitType == OrbitType::Eternal) return 2 * pi;
    // Without a finite end there is no time to ask an angle for, so an open orbit ends where it
    // reaches the radius endless.
    const double end = endsOnce ? orbit.GetTrueAnomaly(endTime) : Kepler::GetTrueAnomalyAtRadius(orbit, endless);
    // fmod keeps the sign of its input, so ten turns are added first. From 6 to 0.5: -5.5 + 62.83
    // = 57.33, which leaves 0.78.
    return std::fmod(end + 20 * pi - orbit.GetTrueAnomaly(start), 2 * pi);
}
}

// Angles run on from the start without wrapping, so they can pass 2 pi. Refine leaves out the end
// of its piece because the next one adds it; the very last point is added here.
OrbitDrawer::Samples OrbitDrawer::GetOrbitPoints(const Orbit& orbit, double startTrueAnomaly, double sweep) {
    Sampler sampler{orbit, Eye(), {}};
    const double step = sweep / seeds;
    Double3 point = PointAt(orbit, startTrueAnomaly);
    for (int i = 0; i < seeds; ++i) {
        const double from = startTrueAnomaly + i * step;
        const Double3 next = PointAt(orbit, from + step);
        sampler.Refine(from, from + step, point, next, 0);
        point = next;
    }
    sampler.Add(startTrueAnomaly + sweep, point);
    return std::move(sampler.samples);
}

double OrbitDrawer::GetOrbitAlpha(const Orbit& orbit, double distanceMultiplier) {
    const double reach = std::min({3 * orbit.apoapsis, orbit.planet->SOI, endless});
    const double size = reach * MapSpace::scale * MapEnvironment::InterfaceScale();
    const double distance = Double3::Distance(Eye(), MapSpace::ToMapPosition_Pos(*orbit.planet, {}));
    // Seen from 25 sizes away it is 1, from 30 it is 0.5, from 35 it is 0. A multiplier of 2
    // halves these distances.
    const double alpha = (goneBeyond - distance * distanceMultiplier / size) / (goneBeyond - fullWithin);
    return std::min(std::clamp(alpha, 0.0, 1.0), MapEnvironment::main->GetOrbitAlpha_Focus(orbit));
}

OrbitDrawer::ClosestPoint OrbitDrawer::GetClosestPointOnOrbit(Vector2 pixel, const Orbit& orbit) {
    const double start = std::max(orbit.orbitStartTime, TimewarpManager::WorldTime());
    const auto [points, angles] = GetOrbitPoints(orbit, orbit.GetTrueAnomaly(start), WholeSweep(orbit, start));
    const Double3 eye = Eye();
    ClosestPoint best;
    Piece closest;
    std::optional<Vector2> a = MapSpace::ToScreen(points[0]), b;
    // The step to the next point runs after a continue too, so a point that can't be seen drops
    // just the two pieces that touch it.
    for (std::size_t i = 1; i < points.size(); ++i, a = b) {
        b = MapSpace::ToScreen(points[i]);
        if (!a || !b) continue;
        const Vector2 way = *b - *a;
        const float length = glm::dot(way, way);
        const float part = length > 0 ? std::clamp(glm::dot(pixel - *a, way) / length, 0.0f, 1.0f) : 0;
        const double distance = glm::distance(*a + way * part, pixel);
        const Double3 place = points[i - 1] + (points[i] - points[i - 1]) * part;
        // Where the orbit crosses itself on the screen, distances less than a pixel apart count as
        // equal, and depth decides. The first piece always gets in, as the distance to beat is
        // still the largest double.
        const bool isSame = std::abs(distance - best.screenDistance) < samePlace;
        if (isSame ? Double3::Distance(place, eye) > Double3::Distance(best.position, eye)
                   : distance > best.screenDistance)
            continue;
        best = {true, place, 0, distance};
        closest = {angles[i - 1], angles[i], way};
    }
    if (!best.found) return best;
    // So far the place lies on a straight chord, whose parts don't match parts of the angle. The
    // angle is searched for on the curve itself and the place taken from it; screenDistance stays
    // the one to the chord.
    best.trueAnomaly = closest.AngleNearest(pixel, orbit);
    best.position = PointAt(orbit, best.trueAnomaly);
    return best;
}
