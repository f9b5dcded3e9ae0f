// What lies over the planets of the map: their ways and names, vessels, target, and where all of them are going.
#include <algorithm>
#include <ranges>

#include "engine/canvas/Canvas.h"
#include "engine/graphics/Camera.h"
#include "engine/graphics/Material.h"
#include "game/screens/map/MapEnvironment.h"
#include "game/screens/map/MapFocusManager.h"
#include "game/screens/map/SelectionMenu.h"
#include "game/screens/map/burns/MapManeuvers.h"
#include "game/screens/map/lines/OrbitDrawer.h"
#include "game/screens/map/marks/MapIcon.h"
#include "game/screens/map/marks/MapTextDrawer.h"
#include "game/ships/players/Player.h"
#include "game/ships/players/PlayerController.h"
#include "game/ships/players/WorldSimulation.h"
#include "game/space/planets/Planet.h"
#include "game/space/planning/Navigation.h"
#include "game/space/terrain/heights/Landmark.h"
#include "game/space/terrain/heights/TerrainGlobalData.h"
#include "game/space/time/TimewarpManager.h"
#include "game/space/time/TimewarpTo.h"
#include "game/tools/core/numbers/Units.h"
#include "game/tools/ui/Make.h"

namespace {
using TextDrawer = MapTextDrawer;
constexpr TextDrawer::Rank body{2}, crossing{4}, crossingPoint{4, false}, arrival{2, false};
constexpr float iconSize = 56, reticleSize = SelectionMenu::reticleSize;

Colour Brighter(const Colour& colour, double alpha) {
    return {colour.r * 1.2f, colour.g * 1.2f, colour.b * 1.2f, float(colour.a * alpha)};
}

ISelectable* Selected() { return SelectionMenu::selected_Map.Value().get(); }
ISelectable* Target() { return Navigation::main ? Navigation::main->target.Value().get() : nullptr; }
ISelectable* Focused() { return MapFocusManager::main->focusTarget.Value().get(); }

// The way of something that moves by itself; none for the rest
const Trajectory* WayOf(ISelectable* one) {
    // A cast of null gives null, so callers may pass an empty selection or target. Planets give
    // none here as well, and DrawRelativeNodes fetches their way itself.
    auto* player = dynamic_cast<Player*>(one);
    if (!player || !player->physics) return nullptr;
    const Trajectory& way = player->GetTrajectory();
    return way.stationary ? nullptr : &way;
}
}

// Planets

void MapEnvironment::DrawPlanets() {
    MapManeuvers::KeepPlacesClear();
    // Where names meet, the last one stays: moons come before their planet.
    for (const Environment& environment : environments | std::views::reverse) {
        Planet& planet = *environment.planet;
        // A body without an orbit is left out altogether, its influence and landmarks too, since
        // nearly everything below reads the orbit.
        if (!planet.hasOrbit) continue;
        const Double3 place = MapSpace::ToMapPosition_Pos(planet, {});
        // Back from map units to metres, so that it can be compared with radii and SOI.
        const double distance = Double3::Distance(place, eye) / MapSpace::scale;
        const double near = GetOrbitAlpha_Focus(planet.orbit);
        DrawInfluence(environment, distance, near);
        const Colour& colour = planet.mapData.textColor;
        OrbitDrawer::main->DrawSolid(planet.orbit, {.colour = colour, .fullFade = true});

        const double surroundings = std::min(planet.orbit.sma, planet.orbit.planet->SOI);
        // Fade is 0 at its first bound and 1 at its second, so the name shows only in a middle
        // range. For a radius of 100 km it is hidden nearer than 20,000 km and full from 24,000 km
        // on; far out it is full up to 20 times the surroundings and gone at 24 times. The weakest
        // of the three counts.
        const double alpha = std::min({Fade(200 * planet.radius, 240 * planet.radius, distance),
                                       Fade(24 * surroundings, 20 * surroundings, distance), near});
        const std::string name = Selected() == &planet ? "" : planet.DisplayName();  // the menu shows it
        TextDrawer::DrawPointWithText(TextDrawer::largePoint, name, body, Brighter(colour, alpha), place, -Double3::up,
                                      &planet, Target() == &planet ? reticleSize : 0);
        ForEachLandmark(planet, [&](Landmark& landmark, const Double3& at, double seen) {
            // The selected landmark keeps a dot at full strength and leaves its name to the menu;
            // the others are dimmed to 0.3 so that they don't compete with the names of planets.
            const bool isSelected = Selected() == &landmark;
            TextDrawer::DrawPointWithText(TextDrawer::smallPoint, isSelected ? "" : landmark.codeName, body,
                                          Look::White(float(seen * (isSelected ? 1 : 0.3))), at, -Double3::up);
        });
    }
}

void MapEnvironment::DrawInfluence(const Environment& environment, double distance, double alpha) const {
    if (!environment.influence) return;
    const double size = environment.planet->SOI;
    // Even at its strongest the ball stays at 0.01, as the camera may stand inside it or look
    // through several. It is full within 25 times the SOI and gone at 35 times.
    environment.influence->Set("_Opacity", 0.01 * std::min(alpha, Fade(35 * size, 25 * size, distance)));
}

// Serves both drawing and picking, so that what can be tapped matches what is seen. Landmarks that
// are too far away are visited as well, with a strength of 0, and the visitor has to test for that
// if it matters. Full strength lasts up to 5 radii from the camera and ends at 6.
void MapEnvironment::ForEachLandmark(const Planet& planet, const LandmarkVisitor& visit) {
    if (planet.resourceLoadState == LoadingState::Unloaded || !planet.terrainData) return;
    const Double3 from = main->camera->transform().position();
    for (const auto& landmark : planet.terrainData->landmarksOnMap) {
        if (!landmark->loc.planet) continue;
        const Double3 place = MapSpace::ToMapPosition(landmark->GetLocation());
        const double distance = Double3::Distance(place, from) / MapSpace::scale;
        visit(*landmark, place, Fade(6 * planet.radius, 5 * planet.radius, distance));
    }
}

// Vessels

void MapEnvironment::DrawPlayerIcons() {
    for (Player* player : WorldSimulation::main->players()) {
        const bool isOwn = player->IsPlayer();
        const bool isMeant = Selected() == player || Target() == player || Focused() == player;
        const double soon = isMeant ? 2 : 4;  // how much sooner than its way it fades
        MapIcon& icon = MapIcon::Of(*player);
        const Trajectory* way = WayOf(player);
        // Only for vessels without a way. One at radius r that is selected, targeted or in focus
        // is full up to 60 / 2 = 30 r and gone at 36 r; any other is full up to 15 r and gone at
        // 18 r. The distance is first multiplied by the interface scale.
        const double far = player->location->Radius() * MapSpace::scale * 60 / soon;
        const double distance = Double3::Distance(icon.position(), eye) * InterfaceScale();
        const double alpha = isOwn ? 1  // wherever he is, he can be found
                             : way ? OrbitDrawer::GetOrbitAlpha(way->orbits.front(), 2 * soon)
                                   : Fade(1.2 * far, far, distance);
        const float shade = 0.85f, size = iconSize * (isOwn ? 1 : isMeant ? 0.8f : 0.5f);
        icon.Show(isOwn ? Look::amber.WithAlpha(float(alpha)) : Colour(shade, shade, shade, float(alpha)), size);
        // Only an icon that shows may claim room; one that has faded out would push names aside
        // for no visible reason.
        if (icon.alpha() > 0) TextDrawer::KeepClear(icon.position(), size / 2, false);
    }
}

void MapEnvironment::UpdateTargetReticle() {
    if (!targetReticle) {
        targetReticle = Make::Icon(*TextDrawer::main->object().Get<RectTransform>(), "reticle", reticleSize);
        // Anchored to the lower left corner, so that a pixel divided by the canvas scale can serve
        // directly as its position.
        targetReticle->rect().SetAnchors({0, 0}, {0, 0});
    }
    const ISelectable* target = Target();
    const Double3 place = target ? MapSpace::ToMapPosition(MapSpace::PlaceOf(*target)) : Double3::zero;
    // The place of a planet is its middle, inside its own ball, so the check is told which planet
    // is meant. For any other target the cast gives null.
    const bool isSeen = target && CheckNotBlockedByPlanet(place, dynamic_cast<const Planet*>(target));
    const auto pixel = isSeen ? MapSpace::ToScreen(place) : std::nullopt;
    SceneObject& reticle = targetReticle->object();
    // Hidden in three cases: no target, a planet in front of it, or a place that has no pixel.
    reticle.SetActive(pixel.has_value());
    if (!pixel) return;
    TextDrawer::KeepClear(place, reticleSize, false);
    targetReticle->rect().SetAnchoredPosition(*pixel / reticle.GetAbove<Canvas>(true)->scale());
}

// Ways

void MapEnvironment::DrawTrajectories() {
    ISelectable* player = PlayerController::ActivePlayer();
    std::vector<ISelectable*> drawn;
    for (ISelectable* one : {player, Selected(), Focused(), Target()}) {
        const Trajectory* way = WayOf(one);
        // One vessel can be player, focus and target at once. It is drawn a single time, and its
        // colour depends on whether it is the target, not on which entry of the list came first.
        if (!way || std::ranges::count(drawn, one)) continue;
        drawn.push_back(one);
        const bool isTarget = one == Target();
        const float alpha = isTarget || one == player ? 1 : 0.5f;
        OrbitDrawer::main->DrawSolid(*way, isTarget ? Colour(1, 0.9f, 0.6f, alpha) : Look::White(alpha));
    }
    DrawWarpArrival();
}

void MapEnvironment::DrawWarpArrival() const {
    const auto warp = TimewarpTo::main ? TimewarpTo::main->warp : std::nullopt;
    const Trajectory* way = WayOf(PlayerController::ActivePlayer());
    // The orbit is looked up by the time of arrival, because a way can consist of several orbits
    // and the warp may end on a later one than the present. No dot appears if none covers that
    // time.
    const Orbit* orbit = warp && warp->showTargetOnMap && way ? way->GetOrbit(warp->targetTime) : nullptr;
    if (!orbit) return;
    TextDrawer::DrawPoint(TextDrawer::largePoint, Look::White(float(OrbitDrawer::GetOrbitAlpha(*orbit))),
                          MapSpace::ToMapPosition(orbit->GetLocation(warp->targetTime)), arrival);
}

// Where the planes of two orbits cross: a line between both, and by how much they are inclined.
namespace {
// The span in which both orbits are flown, and the moment from which their next passages are
// searched.
struct Ahead {
    double from, to, search;
};
// While both are flown; none when one begins after the other has ended.
std::optional<Ahead> TogetherAhead(const Orbit& a, const Orbit& b, double now) {
    // With now at 100, an orbit flown from 50 to 300 gives search 100, from 100 and to 300. A
    // second one from 200 to 500 moves search and from to 200, and to stays 300. Had the second
    // begun at 400, from would exceed to, and there is no common span. Eternal orbits set no
    // bounds, so two of them leave the whole of time open.
    Ahead ahead{std::numeric_limits<double>::lowest(), std::numeric_limits<double>::max(), now};
    for (const Orbit* orbit : {&a, &b}) {
        if (orbit->orbitType == OrbitType::Eternal) continue;
        ahead.search = std::max(ahead.search, orbit->orbitStartTime);
        ahead.from = std::max(ahead.from, ahead.search);
        ahead.to = std::min(ahead.to, orbit->orbitEndTime);
    }
    return ahead.from <= ahead.to ? std::optional(ahead) : std::nullopt;
}

void DrawRelativeInclination(const Orbit& a, const Orbit& b) {
    if (a.planet != b.planet) return;
    const auto ahead = TogetherAhead(a, b, TimewarpManager::WorldTime());
    const Double3 upA = a.localToWorldMatrix.Up(), upB = b.localToWorldMatrix.Up();
    // The arc tangent of cross and dot product stays exact for small angles, where an arc cosine
    // would lose digits. The result lies between 0 and 180 degrees and has no sign; the calls at
    // the end add it.
    const double inclination = std::atan2(Double3::Cross(upA, upB).magnitude(), Double3::Dot(upA, upB)) / degrees;
    // Planes that nearly coincide have no crossing line worth showing: its direction would swing
    // about with the smallest change.
    if (!ahead || inclination < 0.5) return;

    const double alpha = OrbitDrawer::GetOrbitAlpha(a);
    const Colour faint = a.planet->mapData.textColor.WithAlpha(float(0.2 * alpha));
    // A crossing counts only if the next passage there falls into the common span. If that ends at
    // 300 and the passage comes at 320, the orbit is left before.
    const auto isReached = [&](const Orbit& orbit, double angle) {
        return OrbitDrawer::IsInsideRange(orbit.GetNextTimeAtTrueAnomaly(ahead->search, angle), ahead->from, ahead->to);
    };
    const auto draw = [&](double angleA, double angleB, double shown) {
        // Both orbits must be flown at their end of the line; if either passage fails, the whole
        // crossing is left out.
        if (!isReached(a, angleA) || !isReached(b, angleB)) return;
        const Double3 placeA = a.GetPositionAtTrueAnomaly(angleA), placeB = b.GetPositionAtTrueAnomaly(angleB);
        const Double3 line[] = {MapSpace::ToMapPosition_Pos(*a.planet, placeB),
                                MapSpace::ToMapPosition_Pos(*a.planet, placeA)};
        OrbitDrawer::main->solidLine.DrawPoints(line, false, faint, faint);
        for (const Double3& end : line) TextDrawer::DrawPoint(TextDrawer::smallPoint, faint, end, crossingPoint);
        const Double3 out = a.GetDirectionAtTrueAnomaly(angleA);
        TextDrawer::DrawText(Units::FormatNumber(shown, 1, true) + "°", crossing, Look::White(float(alpha)), line[1],
                             placeA.magnitude() < placeB.magnitude() ? -out : out);
    };
    const auto [firstA, secondA] = Orbit::GetRelativeNodes(a, b);
    const auto [firstB, secondB] = Orbit::GetRelativeNodes(b, a);
    // Where a rises through the plane of b, b sinks through the plane of a. So the first node of
    // one lies in the same direction as the second of the other, and the angle is shown once with
    // each sign, such as 12° and -12°.
    draw(firstA, secondB, inclination);
    draw(secondA, firstB, -inclination);
}
}

void MapEnvironment::DrawRelativeNodes() {
    const Trajectory *own = WayOf(PlayerController::ActivePlayer()), *other = WayOf(Target());
    // The target may be a planet, for which WayOf gave none; its own trajectory takes that place
    // unless it stands still.
    if (auto* planet = dynamic_cast<Planet*>(Target()); planet && !planet->GetTrajectory().stationary)
        other = &planet->GetTrajectory();
    if (!own || !other) return;
    // Each orbit of one way meets each of the other; pairs around different planets drop out at
    // once in DrawRelativeInclination.
    for (const Orbit& a : own->orbits)
        for (const Orbit& b : other->orbits) DrawRelativeInclination(a, b);
}
