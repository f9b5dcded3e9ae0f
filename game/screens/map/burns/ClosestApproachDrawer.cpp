#include "game/screens/map/burns/ClosestApproachDrawer.h"

#include <cmath>

#include "engine/graphics/Camera.h"
#include "engine/scene/SceneObject.h"
#include "game/screens/map/MapFocusManager.h"
#include "game/screens/map/MapSpace.h"
#include "game/screens/map/lines/OrbitDrawer.h"
#include "game/screens/map/marks/MapTextDrawer.h"
#include "game/space/orbits/OrbitIntersection.h"
#include "game/space/planets/Planet.h"
#include "game/tools/core/numbers/Units.h"
#include "game/tools/localisation/Loc.h"

const Orbit* ClosestApproachDrawer::TryGetOrbit(ISelectable* one) {
    if (const auto* planet = dynamic_cast<Planet*>(one)) return planet->hasOrbit ? &planet->orbit : nullptr;
    auto* moving = dynamic_cast<ITrajectoryProvider*>(one);
    const Trajectory* way = moving ? &moving->GetTrajectory() : nullptr;
    return way && !way->orbits.empty() ? &way->orbits.front() : nullptr;
}

std::optional<ClosestApproachDrawer::Approach> ClosestApproachDrawer::Find(const Orbit& way, const Orbit& target,
                                                                           double start) {
    if (way.planet != target.planet) return {};
    const auto [cross, first, second] = OrbitIntersection::GetCrossings(way, target);
    std::optional<Approach> nearest;
    for (const double anomaly : {first, second}) {
        if (!std::isfinite(anomaly)) continue;  // two circles are as near everywhere
        const double time = way.GetNextTimeAtTrueAnomaly(start, anomaly);
        if (!std::isfinite(time) || time < start || time > way.orbitEndTime) continue;  // the way never leads there
        const Approach found{way.GetPositionAtTrueAnomaly(anomaly), target.GetLocation(time).pos};
        if (!nearest || found.Distance() < nearest->Distance()) nearest = found;
    }
    return nearest;
}

void ClosestApproachDrawer::DrawClosestApproach(const Orbit& way, const Orbit& target, double start) {
    const float alpha = float(std::min(OrbitDrawer::GetOrbitAlpha(way), OrbitDrawer::GetOrbitAlpha(target)));
    const auto found = alpha > 0 ? Find(way, target, start) : std::nullopt;
    if (!found) return;
    const Double3 from = MapSpace::ToMapPosition_Pos(*way.planet, found->own),
                  to = MapSpace::ToMapPosition_Pos(*target.planet, found->target);
    const Colour colour = Look::White(alpha);
    constexpr int pieces = 20;
    std::vector<Double3> points;
    for (int i = 0; i <= pieces; ++i) points.push_back(from + (to - from) * (double(i) / pieces));
    OrbitDrawer::main->dottedLine.DrawPoints(points, false, colour, colour);

    constexpr MapTextDrawer::Rank rank{5, false};
    const std::string text = Loc::Closest_Approach().ToString() + "\n" + Units::ToDistanceString(found->Distance());
    // The text stands beside the line, away from the planet.
    const Double3 middle = (from + to) / 2, out = middle - MapSpace::ToMapPosition_Pos(*way.planet, {});
    const Double3 aside = Double3::Cross(to - from, middle - MapFocusManager::GetMapCamera().transform().position());
    MapTextDrawer::DrawPointWithText(MapTextDrawer::smallPoint, text, rank, colour, middle,
                                     Double3::Dot(aside, out) < 0 ? -aside : aside);
    MapTextDrawer::DrawPoint(MapTextDrawer::smallPoint, colour, from, rank);
    MapTextDrawer::DrawPoint(MapTextDrawer::smallPoint, colour, to, rank);
}
