/*
 * Works out where the map camera looks. RunUpdate turns the focus target into a planet and a
 * position in that planet's frame, then adds an offset that is damped towards zero, so the view
 * glides instead of jumping. SetFocusTarget measures that offset from the focus of the last
 * update. LookForPlayer compares the player's whereabouts with those RunUpdate stored last, so it
 * has to be asked before the map's updates start again.
 */
#include "game/screens/map/MapFocusManager.h"

#include "engine/graphics/Camera.h"
#include "engine/math/Motion.h"
#include "game/screens/flight/GameManager.h"
#include "game/screens/map/MapSpace.h"
#include "game/screens/map/SelectionMenu.h"
#include "game/screens/map/burns/ManeuverEditor.h"
#include "game/screens/map/burns/MapManeuvers.h"
#include "game/ships/cameras/GameCamera.h"
#include "game/ships/players/Player.h"
#include "game/ships/players/PlayerController.h"
#include "game/space/planets/Planetarium.h"
#include "game/space/planning/ManeuverNode.h"
#include "game/space/time/TimewarpManager.h"
#include "game/tools/ui/screens/ScreenInputs.h"

COMPONENT(MapFocusManager)

namespace {
constexpr float glideTime = 0.15f;
constexpr double nearestToPlanet = 2.14;  // radii from its middle
constexpr double nearest = 1;             // units from anything else
constexpr double shareOfView = 0.7;       // that a way fills

MapFocusManager::Focus At(const Location& place) { return {place.planet, place.GetPos_TargetRelative(false)}; }
}

Camera& MapFocusManager::GetMapCamera() { return *GameManager::main->mapCamera->cam; }

void MapFocusManager::Initialize(ScreenInputs& inputs, ISelectable* initialTarget) {
    screenInputs = inputs;
    SetFocusTarget(initialTarget);
    RunUpdate();
}

void MapFocusManager::SetFocusTarget(ISelectable* target, std::optional<Double3> solarSystemPosition) {
    focusTarget = Ref<ISelectable>(target);
    // Old view minus new target: with the view at 100 and the new target at 30 the offset is 70,
    // so the next update still shows about 100 and then closes in on 30.
    if (solarSystemPosition) focusOffset = GetFocusPos_SolarSystem() - *solarSystemPosition;
}

// None for a point of an orbit, and without ground to stand on: the view stays where it is.
std::optional<MapFocusManager::Focus> MapFocusManager::FindFocus() const {
    ISelectable* target = focusTarget.Value().get();
    if (!target || dynamic_cast<MapOrbitPoint*>(target)) return {};
    if (auto* planet = dynamic_cast<Planet*>(target)) return Focus{planet, {}};
    if (const auto* node = dynamic_cast<ManeuverNode*>(target)) return MapManeuvers::GetMapFocusPosition(*node);
    const Location place = MapSpace::PlaceOf(*target);
    return place.planet ? std::optional(At(place)) : std::nullopt;
}

void MapFocusManager::RunUpdate() {
    lastSeen = FindPlayer();
    if (const auto found = FindFocus()) {
        focusPosition = *found;
        const float step = float(TimewarpManager::UnscaledGameDeltaTime());
        focusOffset = SmoothDamp(focusOffset, {}, focusOffsetVelocity, glideTime, step);
        focusPosition.position += focusOffset;
    } else focusOffset = {};
    // GetFocusPos_SolarSystem reads through the planet without a check, so there has to be one
    // even if no target was ever found.
    if (!focusPosition.planet) focusPosition.planet = Planetarium::main->originPlanet;
    // Who ended while the map was closed left no place to look at.
    const double inside = 0.9 * focusPosition.planet->radius;
    if (!focusTarget.Value() && focusPosition.position.IsShorterThan(inside)) SetFocusTarget(focusPosition.planet);
}

Double3 MapFocusManager::GetFocusPos_SolarSystem() const {
    return focusPosition.planet->solarSystemPosition + focusPosition.position;
}

void MapFocusManager::ComeTo(Player& one) {
    SetFocusTarget(&one);
    focusOffset = {};
    const Location place = MapSpace::PlaceOf(one);
    const Trajectory* way = one.physics ? &one.GetTrajectory() : nullptr;
    double size = 2 * place.planet->radius;  // for who stands there
    if (way && !way->stationary) {
        const double furthest = std::min(way->orbits.front().apoapsis, place.planet->SOI);
        // Measured from the player to the far end of the way: at radius 700 with an apoapsis of
        // 900 that is 1600. An escaping way counts up to the SOI, and if that is infinite too,
        // twice the present radius serves.
        size = place.Radius() + (std::isfinite(furthest) ? furthest : place.Radius());
    }
    const Matrix4 lens = GetMapCamera().projection();
    // The larger lens factor belongs to the narrower side of the screen. With size 1.4 and factor
    // 2 the distance is 4 (before scale), half the view spans 4 / 2 = 2, and the way reaches 0.7
    // of it.
    GameManager::main->mapCamera->distance = size * MapSpace::scale * std::max(lens[0][0], lens[1][1]) / shareOfView;
}

MapFocusManager::Whereabouts MapFocusManager::FindPlayer() {
    Player* player = PlayerController::ActivePlayer();
    if (!player) return {};
    return {player, player->location->planet, player->physics && !player->GetTrajectory().stationary};
}

void MapFocusManager::LookForPlayer() {
    const Whereabouts now = FindPlayer();
    const bool isBusy = SelectionMenu::selected_Map.Value() || (ManeuverEditor::main && ManeuverEditor::main->target());
    const bool looksAway = !isBusy && focusTarget.Value() != now.player;
    // A selection or an edited burn only excuses looking elsewhere. Another player, another
    // planet, or a start or landing brings the view back regardless.
    if (now.player && (looksAway || now != lastSeen)) ComeTo(*now.player);
}

void MapFocusManager::UpdateCameraMinZoom() {
    const auto* planet = dynamic_cast<Planet*>(focusTarget.Value().get());
    // For a tiny planet 2.14 radii could put its ground in front of the near plane, where it would
    // be cut away; two near planes are the floor then.
    GameManager::main->mapCamera->minDistance =
        planet ? std::max(planet->radius * MapSpace::scale * nearestToPlanet, 2 * GetMapCamera().nearPlane) : nearest;
}
