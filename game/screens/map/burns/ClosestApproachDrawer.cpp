/*
 * Marks on the map where two orbits bring their followers closest together. TryGetOrbit gets the
 * orbit out of something selectable, and DrawClosestApproach searches from a start time, then
 * draws a dotted line, three points and a label with the distance. All of it fades with the
 * fainter of the two orbits.
 */
#include "game/screens/map/burns/ClosestApproachDrawer.h"

#include <algorithm>

#include "engine/graphics/Camera.h"
#include "engine/scene/SceneObject.h"
#include "game/screens/map/MapFocusManager.h"
#include "game/screens/map/MapSpace.h"
#include "game/screens/map/lines/OrbitDrawer.h"
#include "game/screens/map/marks/MapPlaces.h"
#include "game/screens/map/marks/MapTextDrawer.h"
#include "game/space/planets/Planet.h"
#include "game/space/planning/ClosestApproach.h"
#include "game/tools/core/numbers/Units.h"
#include "game/tools/localisation/Loc.h"

namespace {
double WidthOf(const Orbit& orbit) { return orbit.periapsis + orbit.apoapsis; }
}

// Null gives null, as both casts then fail. The result points into the object's own data, so it is
// not the caller's to keep or free.
const Orbit* ClosestApproachDrawer::TryGetOrbit(ISelectable* one) {
    if (const auto* planet = dynamic_cast<Planet*>(one)) return planet->hasOrbit ? &planet->orbit : nullptr;
    auto* moving = dynamic_cast<ITrajectoryProvider*>(one);
    const Trajectory* way = moving ? &moving->GetTrajectory() : nullptr;
    return way && !way->orbits.empty() ? &way->orbits.front() : nullptr;
}

void ClosestApproachDrawer::DrawClosestApproach(const Orbit& way, const Orbit& target, double start) {
    const float alpha = float(std::min(OrbitDrawer::GetOrbitAlpha(way), OrbitDrawer::GetOrbitAlpha(target)));
    // An orbit that is not visible skips the search altogether.
    const auto found = alpha > 0 ? ClosestApproach::Find(way, target, start) : std::nullopt;
    if (!found || found->Distance() > std::min(WidthOf(way), WidthOf(target))) return;  // it would look like a way
    // Each place is relative to the planet of its own orbit, so each is converted with that
    // planet.
    const Double3 from = MapSpace::ToMapPosition_Pos(*way.planet, found->own),
                  to = MapSpace::ToMapPosition_Pos(*target.planet, found->target);
    const Colour colour = Look::White(alpha);
    constexpr int pieces = 20;
    std::vector<Double3> points;
    for (int i = 0; i <= pieces; ++i) points.push_back(from + (to - from) * (double(i) / pieces));
    OrbitDrawer::main->dottedLine.DrawPoints(points, false, colour, colour);

    constexpr MapTextDrawer::Rank rank{5, false}, words{5};
    const std::string text = Loc::Closest_Approach().ToString() + "\n" + Units::ToDistanceString(found->Distance());
    // The text stands beside the line, away from the planet.
    const Double3 middle = (from + to) / 2, out = middle - MapSpace::ToMapPosition_Pos(*way.planet, {});
    // The cross product is at right angles to both the line and the view, so it points sideways on
    // the screen. The sign against out picks the side away from the planet; where it decides
    // nothing, as when the camera looks along the line, out itself serves.
    const Double3 aside = Double3::Cross(to - from, middle - MapFocusManager::GetMapCamera().transform().position());
    const double side = Double3::Dot(aside, out);
    MapTextDrawer::DrawText(text, words, colour, middle, side == 0 ? out : side < 0 ? -aside : aside);
    MapPlaces::Mark("Closest Approach", from);
    for (const Double3& point : {from, middle, to})
        MapTextDrawer::DrawPoint(MapTextDrawer::smallPoint, colour, point, rank);
}
