// What a tap on the map hits, and what follows.
#include "engine/graphics/Camera.h"
#include "engine/scene/SceneObject.h"
#include "game/screens/flight/FlightUI.h"
#include "game/screens/map/MapEnvironment.h"
#include "game/screens/map/MapFocusManager.h"
#include "game/screens/map/MapPick.h"
#include "game/screens/map/SelectionMenu.h"
#include "game/screens/map/burns/MapManeuvers.h"
#include "game/screens/map/lines/OrbitDrawer.h"
#include "game/screens/map/marks/MapIcon.h"
#include "game/screens/map/marks/MapTextDrawer.h"
#include "game/ships/players/Player.h"
#include "game/ships/players/PlayerController.h"
#include "game/ships/players/WorldSimulation.h"
#include "game/space/orbits/Impact.h"
#include "game/space/orbits/Kepler.h"
#include "game/space/planets/Planet.h"
#include "game/space/planning/Maneuvers.h"
#include "game/space/planning/TurnsAhead.h"
#include "game/space/terrain/heights/Landmark.h"
#include "game/space/time/TimewarpManager.h"
#include "game/tools/ui/screens/ScreenInputs.h"

namespace {
// The lower sum wins. Around a planet of depth 1, a vessel has 2, an orbit point 3 and the ground
// 4. A moon in front of that ground has 2 and a vessel circling the moon 3, so both can still be
// tapped.
constexpr int behindSurface = 3, behindPlanet = 1, orbitPoint = 2;  // added to the depth of a planet
constexpr double tooNear = 6;  // radii from a planet's middle: a tap on its ground means none

// What sits on a way that burns are planned on takes no more of it than it covers; around that, what is nearer to the
// finger wins. True if the finger is on it.
bool CheckOnWay(MapPick& pick, const MapPick::Candidate& covered, int depthAround) {
    const bool isUnderFinger = pick.Check(covered);
    // Radius 0 means a ball as wide as a finger. Its depth is larger than that of the covered
    // part, so it cannot displace a hit just made there, and it ties with orbit points, where the
    // angle decides.
    pick.Check({covered.target, depthAround, covered.centre});
    return isUnderFinger;
}

void CheckPlanets(MapPick& pick, const Double3& eye) {
    for (const auto& environment : MapEnvironment::main->environments) {
        Planet* planet = environment.planet;
        const Double3 centre = MapSpace::ToMapPosition_Pos(*planet, {});
        const double distance = Double3::Distance(eye, centre), radius = planet->radius * MapSpace::scale;
        const double finger = MapPick::tolerance * distance;
        const int depth = planet->orbitalDepth;
        // A planet that looks larger than a finger hides what is behind it. At distance 10 a
        // finger covers 0.6, so a radius of 1 blocks and the planet is meant; at distance 5 it
        // blocks too, but with a null target, and the tap counts as empty. A planet that looks
        // smaller gets a ball of at least half a finger: at distance 100 a radius of 1 becomes 3.
        if (finger < radius)
            pick.Check({distance < tooNear * radius ? nullptr : planet, depth + behindSurface, centre, radius, true});
        else CheckOnWay(pick, {planet, depth, centre, std::max(radius, finger / 2)}, depth + orbitPoint);
    }
}

// Debris often shares a mark with the ship that it comes from: the ship is meant.
void CheckPlayers(MapPick& pick) {
    bool isOnShip = false;
    const auto check = [&](bool debris) {
        for (Player* player : WorldSimulation::main->players()) {
            const MapIcon& icon = MapIcon::Of(*player);
            // An icon that has faded out cannot be tapped. The two kinds are split so that debris
            // gets its turn after the ships.
            if (icon.alpha() <= 0 || (player->Kind() == PlayerType::Debri) != debris) continue;
            const int depth = player->location->planet->orbitalDepth;
            // This form runs the check for later ships as well, even after a hit; a short-circuit
            // would leave out one that is nearer to the finger.
            isOnShip |=
                CheckOnWay(pick, {player, depth + behindPlanet, icon.position(), icon.Radius()}, depth + orbitPoint);
        }
    };
    check(false);
    if (!isOnShip) check(true);
}

// An orbit often passes right over them.
void CheckLandmarks(MapPick& pick) {
    for (const auto& environment : MapEnvironment::main->environments)
        MapEnvironment::ForEachLandmark(
            *environment.planet, [&](Landmark& landmark, const Double3& place, double alpha) {
                // A landmark has to be visible at this moment. It shares its depth with orbit
                // points, so the one closer to the finger wins.
                if (alpha > 0 && MapEnvironment::CheckNotBlockedByPlanet(place))
                    pick.Check({&landmark, environment.planet->orbitalDepth + orbitPoint, place});
            });
}

void CheckNodes(MapPick& pick, Craft* player) {
    const Maneuvers* plan = player ? player->GetManeuvers() : nullptr;
    if (!plan) return;
    // Without anything added to the depth, a burn comes before vessels and orbit points around the
    // same planet.
    for (const auto& node : plan->maneuvers)
        pick.Check(
            {node.get(), node->cachedLocation.planet->orbitalDepth, MapSpace::ToMapPosition(node->cachedLocation)});
}
}

void MapFocusManager::ProcessClick() {
    // Walks over a copy, as what a tap sets off could change the list. A click is the short tap, a
    // stationary release the long one.
    for (const ClickData& click : std::vector(screenInputs->inputEnd))
        if (click.isClick || click.isStationaryRelease) Pick(click);
}

void MapFocusManager::Pick(const ClickData& click) {
    const Camera& camera = GetMapCamera();
    const Double3 eye = camera.transform().position();
    const Vector2 finger = MapTextDrawer::PointUnder(click.position);
    Craft* player = PlayerController::ActivePlayer();
    MapPick pick({eye, camera.ScreenToRay(finger).direction});
    // Planets have to be first: their surfaces decide how far the later checks may reach, and a
    // blocking one would throw out whatever had been found before it.
    CheckPlanets(pick, eye);
    CheckPlayers(pick);
    CheckLandmarks(pick);
    CheckNodes(pick, player);
    auto point = RaycastOrbitsAndManeuvers(player, finger);
    if (point) pick.Check({point.get(), point->location.planet->orbitalDepth + orbitPoint, point->GetMapPosition()});
    ISelectable* target = pick.best();
    if (!target) return OnEmptyClick();
    // Selection and focus refer to the point without owning it, so pickedPoint has to keep it. The
    // previous point stays alive in last until HitSelectable has turned both to the new one.
    const auto last = target == point.get() ? std::exchange(pickedPoint, std::move(point)) : nullptr;
    // The offset is taken before the focus changes: present view minus new target, from which the
    // view then glides.
    HitSelectable(*target, GetFocusPos_SolarSystem() - target->GetLocation().GetSolarSystemPosition(), click.isClick);
}

void MapFocusManager::HitSelectable(ISelectable& target, const Double3& offset, bool isShortTap) {
    const bool isFocus = focusTarget.Value() == &target, isPlanet = dynamic_cast<Planet*>(&target);
    // The first short tap on a planet clears the selection and only moves the view there; once it
    // is the focus, the next one selects it. Anything else is selected at once.
    Select(isShortTap && isPlanet && !isFocus ? nullptr : &target);
    if (!isShortTap) return;
    // A planet that already is the focus keeps its glide as it is.
    if (!isPlanet || !isFocus) {
        focusTarget = Ref<ISelectable>(target);
        focusOffset = offset;
    }
    // The nearest zoom differs between planets and other targets, so it follows the focus.
    UpdateCameraMinZoom();
}

// Burns have an editor of their own. Who looks at what is selected hears of it, also the second time.
void MapFocusManager::Select(ISelectable* one) {
    auto* node = dynamic_cast<ManeuverNode*>(one);
    // Emptied first, so that selecting the same thing again still counts as a change. For a burn
    // it stays empty.
    SelectionMenu::selected_Map = Ref<ISelectable>();
    if (node) return MapManeuvers::Edit(*node);
    // Without a new selection, as when the view goes to another planet, an open burn editor is
    // left alone.
    if (one) MapManeuvers::StopEditing();
    SelectionMenu::selected_Map = Ref<ISelectable>(one);
}

void MapFocusManager::OnEmptyClick() {
    SelectionMenu::selected_Map = Ref<ISelectable>();
    if (FlightUI::main) FlightUI::main->CloseSmallMenus();
    MapManeuvers::StopEditing();
}

// Orbits

std::optional<MapFocusManager::OrbitHit> MapFocusManager::RaycastOrbit(const Orbit& orbit, Vector2 pixel) {
    const OrbitDrawer::ClosestPoint closest = OrbitDrawer::GetClosestPointOnOrbit(pixel, orbit);
    if (!closest.found) return {};
    // An orbit that begins later is searched from its beginning: with now at 100 and a start at
    // 250, the passage found comes after 250.
    const double from = std::max(TimewarpManager::WorldTime(), orbit.orbitStartTime);
    return OrbitHit{orbit.GetLocation(orbit.GetNextTimeAtTrueAnomaly(from, closest.trueAnomaly)), closest.trueAnomaly,
                    closest.screenDistance};
}

namespace {
// Never quite its beginning: who is there already would wait for the next turn.
std::optional<MapFocusManager::OrbitHit> RaycastWindow(const OrbitDrawer::Window& window, Vector2 pixel) {
    const auto hit = MapFocusManager::RaycastOrbit(window.orbit, pixel);
    if (!hit) return {};
    // The span can be negative, hence the absolute half. A window from 1.0 with span 0.4 has its
    // middle at 1.2; a hit at 1.5 is 0.3 aside, is held at 0.98 * 0.2 = 0.196, and becomes 1.396.
    const double half = std::abs(window.span) / 2, middle = window.orbit.GetTrueAnomaly(window.start) + window.span / 2;
    const double aside = std::clamp(Kepler::NormalizeAngle(hit->trueAnomaly - middle), -0.98 * half, 0.98 * half);
    // A negative span reaches back from the start, so the passage before it is the one that lies
    // in the window.
    const double time = window.span > 0 ? window.orbit.GetNextTimeAtTrueAnomaly(window.start, middle + aside)
                                        : window.orbit.GetLastTimeAtTrueAnomaly(window.start, middle + aside);
    const Location place = window.orbit.GetLocation(time);
    // Holding the hit inside the window may have moved it, so its distance to the finger is
    // measured again on the screen.
    const auto seen = MapSpace::ToScreen(MapSpace::ToMapPosition(place));
    if (!seen) return {};
    return MapFocusManager::OrbitHit{place, middle + aside, glm::distance(*seen, pixel)};
}
}

std::unique_ptr<MapOrbitPoint> MapFocusManager::RaycastOrbitsAndManeuvers(Craft* player, Vector2 pixel) {
    std::unique_ptr<MapOrbitPoint> best;
    double bestDistance = std::numeric_limits<double>::max();
    if (!player) return {};
    const Maneuvers* plan = player->GetManeuvers();
    const auto check = [&](ITrajectoryProvider& owner, const Trajectory& way, const ManeuverNode* node) {
        for (const Orbit& orbit : OrbitsToGround(way, TimewarpManager::WorldTime())) {
            if (OrbitDrawer::GetOrbitAlpha(orbit) <= 0) continue;
            const auto hit = RaycastOrbit(orbit, pixel);
            if (!hit || hit->distance >= bestDistance) continue;
            // The best distance changes only after this test, so a near point where no burn can be
            // placed does not shut out a farther one where it can.
            if (plan && !plan->CanAddNodeAt(hit->location.time, node)) continue;
            best = std::make_unique<MapOrbitPoint>(owner, orbit, hit->location, hit->trueAnomaly);
            bestDistance = hit->distance;
        }
    };
    check(*player, player->GetTrajectory(), nullptr);
    // The way behind a burn belongs to its node, so a point picked there has that node as its
    // owner.
    if (plan)
        for (const auto& node : plan->maneuvers) check(*node, node->cachedBurn.drawnTrajectory, node.get());

    // Another planet's window lies on the way of the planet that the craft circles, and one that opens in some turns on
    // the craft's own: there it is meant, and not the next passage.
    Planet* home = player->GetLocation().planet;
    for (const OrbitDrawer::Window& window : OrbitDrawer::main->windows) {
        const bool isOwn = window.orbit.planet == home;
        // Less than a turn ahead, the next passage on the orbit is the one in the window, and the
        // check above has already offered it.
        if (isOwn && TurnsAhead(window.orbit, window.start) < 1) continue;
        const auto hit = RaycastWindow(window, pixel);
        // A window lies on an orbit that was often just hit as well, so it gets one pixel of
        // advantage: against 5 pixels for the orbit, a window at 5.8 counts as 4.8 and wins.
        if (!hit || hit->distance - 1 >= bestDistance) continue;
        if (isOwn && plan && !plan->CanAddNodeAt(hit->location.time, nullptr)) continue;
        // A window that is not on the craft's own orbit belongs to the planet it circles, and the
        // craft's plan has no say in it.
        ITrajectoryProvider& owner = isOwn ? static_cast<ITrajectoryProvider&>(*player) : *home;
        best = std::make_unique<MapOrbitPoint>(owner, window.orbit, hit->location, hit->trueAnomaly);
        bestDistance = hit->distance;
    }
    return best;
}
