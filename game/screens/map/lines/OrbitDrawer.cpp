/*
 * Turns orbits into lines on the map and marks their ends and apsides with points and texts.
 * BeginDrawing sets the eye for the three lines and must come before any drawing; CompleteDrawn
 * then hands each line to its mesh. In between, DrawOrbit takes an orbit through ArcToGround,
 * which decides the stretch, fading and labels, then through DrawArc and, if asked, DrawApsides.
 * Its callers differ in the line they fill, the style and the time they start from. Transfer
 * windows are drawn apart from this and kept in windows until the next BeginDrawing.
 */
#include "game/screens/map/lines/OrbitDrawer.h"

#include "engine/graphics/Camera.h"
#include "engine/graphics/Renderer.h"
#include "engine/scene/Layers.h"
#include "engine/scene/SceneObject.h"
#include "game/screens/map/MapFocusManager.h"
#include "game/screens/map/MapSpace.h"
#include "game/screens/map/marks/MapPlaces.h"
#include "game/screens/map/marks/MapTextDrawer.h"
#include "game/space/orbits/Impact.h"
#include "game/space/orbits/Kepler.h"
#include "game/space/orbits/Trajectory.h"
#include "game/space/planets/Planet.h"
#include "game/space/time/TimewarpManager.h"
#include "game/tools/core/numbers/Units.h"
#include "game/tools/localisation/Loc.h"

COMPONENT(OrbitDrawer)

namespace {
constexpr double endless = 1e12;                       // metres: so far the way out of the solar system is drawn
constexpr double tickInView = 0.008, tickInArc = 0.2;  // half the height of a window's ends, at most
constexpr MapTextDrawer::Rank apsis{3}, sectionEnd{4};

Colour Faded(const Colour& colour, double alpha) { return colour.WithAlpha(float(colour.a * alpha)); }

// Brings an angle into the range from 0 to 2 pi. The ten turns added first keep fmod from a
// negative result: -pi / 2 becomes 3 pi / 2. This holds for angles down to -20 pi.
double Positive(double angle) { return std::fmod(angle + 20 * pi, 2 * pi); }

// What is drawn of an orbit, and what stands at its ends. No text: no mark either; an empty one: a point alone.
struct Arc {
    // Both in radians of true anomaly. The alphas below multiply the colour's own.
    double from, sweep;
    double startAlpha, endAlpha;
    std::optional<std::string> startLabel, endLabel;
    bool endsOnGround = false;
};

// A way that starts inside the sphere of influence comes from a moon.
std::string TextOfStart(const Orbit& orbit, double angle) {
    // The 0.9999 lets a start on the edge count as one in spite of rounding: with an SOI of 1000
    // km, a start at 999.95 km is an encounter, one at 500 km an escape from a moon.
    const bool isInside = orbit.GetRadiusAtTrueAnomaly(angle) < 0.9999 * orbit.planet->SOI;
    return isInside ? Loc::Escape() : Loc::Encounter();
}

Arc ArcOf(const Orbit& orbit, const OrbitDrawer::Style& style, double fromTime) {
    const double start = std::max(fromTime, orbit.orbitStartTime), from = orbit.GetTrueAnomaly(start);
    const bool isAhead = start > TimewarpManager::WorldTime();
    // Where a way begins now stands the mark of who flies it.
    const auto startText = [&]() -> std::optional<std::string> {
        if (!isAhead) return {};
        return style.drawStartLabel ? TextOfStart(orbit, from) : "";
    };
    switch (orbit.orbitType) {
        case OrbitType::Eternal:
            // An orbit that is entered later fades out over a full turn from its entry.
            if (orbit.orbitStartTime > fromTime)
                return {from, 2 * pi, 0.5, 0, style.drawStartLabel ? Loc::Escape().ToString() : "", {}};
            // Under way already: faint just ahead of the craft and brightest just behind it, where
            // the turn closes.
            return {from, 2 * pi, style.fullFade ? 0.0 : 0.15, 0.5, {}, {}};
        case OrbitType::Escape: {
            const bool isFinite = std::isfinite(orbit.planet->SOI);
            // Without a finite sphere the way is cut at endless instead, and its end gets a point
            // without a text.
            const double edge = Kepler::GetTrueAnomalyAtRadius(orbit, isFinite ? orbit.planet->SOI : endless);
            return {from, Positive(edge - from), isFinite ? 0.1 : 0.25,
                    0.25, startText(),           isFinite && style.drawEndLabel ? Loc::Escape().ToString() : ""};
        }
        case OrbitType::Encounter: {
            std::optional<std::string> label;
            // Stricter than for an escape: without start labels there isn't even a point.
            if (style.drawStartLabel && isAhead) label = startText();
            const double end = orbit.GetTrueAnomaly(orbit.orbitEndTime);
            return {from,  Positive(end - from),
                    0.1,   0.25,
                    label, style.drawEndLabel && orbit.drawEncounter ? Loc::Encounter().ToString() : ""};
        }
    }
    throw std::logic_error("an orbit of no known type");
}

// Where it leads into the ground, it ends there.
Arc ArcToGround(const Orbit& orbit, const OrbitDrawer::Style& style, double fromTime) {
    Arc arc = ArcOf(orbit, style, fromTime);
    if (const auto impact = FindImpact(orbit, std::max(fromTime, orbit.orbitStartTime))) {
        // The angles can lie on either side of a full turn, so the difference is wrapped: from 6
        // to 1 the sweep is 1.28.
        arc.sweep = Positive(orbit.GetTrueAnomaly(*impact) - arc.from);
        arc.endLabel = style.drawEndLabel ? Loc::Surface().ToString() : "";
        arc.endsOnGround = true;
    }
    return arc;
}

void DrawArc(const Orbit& orbit, const Arc& arc, const Colour& colour, LineDrawer& line) {
    const auto points = OrbitDrawer::GetOrbitPoints(orbit, arc.from, arc.sweep).points;
    line.DrawPoints(points, false, Faded(colour, arc.startAlpha), Faded(colour, arc.endAlpha));
    const Double3 ahead = orbit.GetVelocityAtTrueAnomaly(arc.from + arc.sweep).normalized();
    const auto mark = [&](const std::optional<std::string>& label, const Double3& place, const Double3& way) {
        if (!label) return;
        const MapTextDrawer::Rank rank{sectionEnd.priority, !label->empty()};  // a point alone leaves texts beside it
        MapTextDrawer::DrawPointWithText(MapTextDrawer::smallPoint, *label, rank, colour, place, way);
    };
    mark(arc.startLabel, points.front(), -ahead);
    const Double3 middle = MapSpace::ToMapPosition_Pos(*orbit.planet, {});
    // An end 300 from the planet's middle gets its mark at 312.
    const double raised = arc.endsOnGround ? 1.04 : 1;  // else the horizon hides it from who looks from above
    mark(arc.endLabel, middle + (points.back() - middle) * raised, ahead);
}

void DrawApsisMarker(const Orbit& orbit, const Colour& colour, double radius, double angle) {
    const double height = radius - orbit.planet->radius;
    if (height < 0) return;  // below the ground
    const Double3 way = orbit.GetDirectionAtTrueAnomaly(angle),
                  place = MapSpace::ToMapPosition_Pos(*orbit.planet, way * radius);
    MapTextDrawer::DrawPointWithText(MapTextDrawer::smallPoint, Units::ToDistanceString(height), apsis, colour, place,
                                     way);
    // The test for 0 is exact, which works because DrawApsides passes 0 and pi as they are.
    MapPlaces::Mark((angle == 0 ? "Lowest over " : "Highest over ") + orbit.planet->name, place);
}

void DrawApsides(const Orbit& orbit, const Colour& colour, double start) {
    const auto impact = FindImpact(orbit, start);
    // An apsis is marked only if the craft will still come to it. With an impact, it must lie
    // between start and the impact. An eternal orbit passes both, an escape only its lowest point
    // and only if that is still ahead, and an encounter those it reaches before orbitEndTime, with
    // no highest point if apoapsis is infinite.
    const auto isAhead = [&](double angle) {
        if (impact) return OrbitDrawer::IsInsideRange(orbit.GetNextTimeAtTrueAnomaly(start, angle), start, *impact);
        switch (orbit.orbitType) {
            case OrbitType::Eternal: return true;
            case OrbitType::Escape: return angle == 0 && start < orbit.periapsisPassageTime;
            default:
                return std::isfinite(orbit.apoapsis) || angle == 0
                           ? OrbitDrawer::IsInsideRange(orbit.GetNextTimeAtTrueAnomaly(start, angle), start,
                                                        orbit.orbitEndTime)
                           : false;
        }
    };
    if (isAhead(0)) DrawApsisMarker(orbit, colour, orbit.periapsis, 0);
    if (isAhead(pi)) DrawApsisMarker(orbit, colour, orbit.apoapsis, pi);
}

std::shared_ptr<Material> LineLook(const char* pattern) {
    const auto look = std::make_shared<Material>("MapLine");
    if (*pattern) look->SetKeyword(pattern);
    return look;
}
}

// The three meshes

void OrbitDrawer::Initialize() {
    dottedLine.widthMultiplier = 1.6;
    // The renderer shares the line's mesh, so CompleteDrawn changes what is seen without touching
    // the renderer.
    const auto show = [&](const char* name, const LineDrawer& line, const char* pattern) {
        SceneObject& place = object().AddChild(name);
        place.layer = Layer::Map;
        place.Add<Renderer>([&](Renderer& renderer) {
            renderer.mesh = line.mesh;
            renderer.materials = {LineLook(pattern)};
            renderer.castsShadows = false;
        });
    };
    show("Solid", solidLine, "");
    show("Dashed", dashedLine, "DASHED");
    show("Dotted", dottedLine, "DOTTED");
}

void OrbitDrawer::BeginDrawing(const Double3& eye) {
    for (LineDrawer* line : {&solidLine, &dashedLine, &dottedLine}) line->eye = eye;
    // Places in the meshes are relative to the eye, so the object that holds them must stand
    // there.
    transform().SetPosition(eye);
    windows.clear();
}

void OrbitDrawer::CompleteDrawn() {
    for (LineDrawer* line : {&solidLine, &dashedLine, &dottedLine}) line->CompleteDrawn();
}

// Ways

void OrbitDrawer::DrawSolid(const Orbit& orbit, const Style& style) {
    DrawOrbit(orbit, style, solidLine, TimewarpManager::WorldTime());
}

void OrbitDrawer::DrawSolid(const Trajectory& trajectory, const Colour& colour) {
    // Only the first piece goes without a start label. Comparing addresses works only while
    // OrbitsToGround gives the trajectory's own orbits; copies would all count as later ones.
    for (const Orbit& orbit : OrbitsToGround(trajectory, TimewarpManager::WorldTime()))
        DrawSolid(orbit, {.colour = colour,
                          .showApsides = true,
                          .drawStartLabel = &orbit != &trajectory.orbits.front(),
                          .drawEndLabel = true});
}

void OrbitDrawer::DrawDashed_ForManeuver(const Trajectory& trajectory, const Colour& colour, double maxAlpha,
                                         std::optional<double> fromTime) {
    // With a given fromTime the way keeps its beginning while time goes on.
    const double from = fromTime.value_or(TimewarpManager::WorldTime());
    for (const Orbit& orbit : OrbitsToGround(trajectory, from))
        DrawOrbit(orbit,
                  {.colour = colour,
                   .showApsides = true,
                   .drawStartLabel = &orbit != &trajectory.orbits.front(),
                   .drawEndLabel = true,
                   .maxAlpha = maxAlpha},
                  dashedLine, from);
}

void OrbitDrawer::DrawOrbit(const Orbit& orbit, const Style& style, LineDrawer& line, double fromTime) {
    const Colour colour = Faded(style.colour, std::min(GetOrbitAlpha(orbit), style.maxAlpha));
    const double edge = std::isfinite(orbit.planet->SOI) ? orbit.planet->SOI : endless;
    // An escape whose lowest point lies beyond the edge has no point at that radius, so ArcOf
    // could find no angle for its end.
    if (colour.a <= 0 || (orbit.orbitType == OrbitType::Escape && edge < orbit.periapsis)) return;
    DrawArc(orbit, ArcToGround(orbit, style, fromTime), colour, line);
    if (style.showApsides) DrawApsides(orbit, colour, std::max(fromTime, orbit.orbitStartTime));
}

// For navigation

void OrbitDrawer::DrawOrbit(const Orbit& orbit, const Look& look) {
    // The Style is filled by position: colour, no apsides, then the two labels. Any line other
    // than Dashed is dotted.
    DrawOrbit(orbit, {look.colour, false, look.startLabel, look.endLabel},
              look.line == Line::Dashed ? dashedLine : dottedLine, TimewarpManager::WorldTime());
}

// Here start is a time, but span is an angle, counted from the true anomaly at start.
void OrbitDrawer::DrawTransferWindow(const Orbit& orbit, double start, double span, const std::string& label) {
    const Colour colour{1, 1, 1, float(GetOrbitAlpha(orbit))};
    if (colour.a <= 0) return;
    const double from = orbit.GetTrueAnomaly(start);
    const auto points = GetOrbitPoints(orbit, from, span).points;
    solidLine.DrawPoints(points, false, colour, colour);
    const Double3 middle = orbit.GetPositionAtTrueAnomaly(from + span / 2);
    MapTextDrawer::DrawText(label, sectionEnd, colour, MapSpace::ToMapPosition_Pos(*orbit.planet, middle),
                            middle.normalized());
    MapPlaces::Mark("Window Start", points.front());  // there the burn fits best
    windows.push_back({orbit, start, span});

    const Transform& eye = MapFocusManager::GetMapCamera().transform();
    // With the ends 1000 apart, a tick reaches at most 200 to either side: seen from 50000 it
    // would be 400 and is cut to 200, from 10000 it is 80.
    const double highest = tickInArc * Double3::Distance(points.front(), points.back());
    const auto drawEndTick = [&](const Double3& end, const Double3& next) {
        const double height = std::min(tickInView * Double3::Distance(end, eye.position()), highest);
        // At right angles to the line and to the view, so the tick crosses the line as seen.
        const Double3 side = Double3::Cross(next - end, eye.forward()).normalized() * height;
        const Double3 tick[] = {end - side, end + side};
        solidLine.DrawPoints(tick, false, colour, colour);
    };
    drawEndTick(points.front(), points[1]);
    // The neighbour lies on the other side here, which only swaps the tick's two halves. Both
    // calls need at least two points.
    drawEndTick(points.back(), points[points.size() - 2]);
}
