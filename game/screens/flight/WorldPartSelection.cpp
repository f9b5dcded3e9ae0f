/*
 * Turns taps on the flight view into selections. ProcessClicking passes finished taps to
 * TrySelectAtTap, which first looks at what a ray from the world camera hits and then at what
 * stands close beside that ray. Parts of the player's own ship, and parts he can board, go to
 * PartSelection; other vessels, astronauts, flags and buildings go to
 * SelectionMenu::selected_World. A tap that finds nothing clears both. GameManager::main must
 * exist with its camera, inputs and space center before taps are handled.
 */
#include "game/screens/flight/WorldPartSelection.h"

#include "engine/canvas/RectTransform.h"
#include "engine/graphics/Camera.h"
#include "engine/physics/Collider.h"
#include "engine/physics/Physics.h"
#include "game/screens/flight/FlightUI.h"
#include "game/screens/flight/GameManager.h"
#include "game/screens/map/MapModeSwitcher.h"
#include "game/screens/map/SelectionMenu.h"
#include "game/ships/astronauts/Astronaut_EVA.h"
#include "game/ships/cameras/GameCamera.h"
#include "game/ships/parts/menu/PartMenu.h"
#include "game/ships/parts/menu/PartSelection.h"
#include "game/ships/players/Flag.h"
#include "game/ships/players/WorldSimulation.h"
#include "game/ships/rockets/Rocket.h"
#include "game/ships/rockets/TargetQueries.h"
#include "game/space/environment/site/SelectableBuilding.h"
#include "game/space/world/places/SpaceCenter.h"
#include "game/tools/ui/screens/ScreenInputs.h"

COMPONENT(WorldPartSelection)

namespace {
constexpr double reach = 3000;  // metres
// At a distance of 1,000 m this is about 52 m to the side.
constexpr double nearTap = 3;   // degrees beside it
}

WorldPartSelection& WorldPartSelection::AddTo(RectTransform& hud) {
    WorldPartSelection& made = hud.object().Add<WorldPartSelection>();
    made.clickMask = Layer::forRays;
    PartSelection::AddTo(hud);
    if (MapModeSwitcher::main)
        MapModeSwitcher::main->mapMode.OnChange(&made, [] {
            // Opening the map drops the chosen part; selected_World is left as it is.
            if (MapModeSwitcher::Mode()) PartSelection::LetGo();
        });
    return made;
}

// Taps

void WorldPartSelection::ProcessClicking() {
    // Goes through a copy, so the loop holds even if handling a tap changes inputEnd. The end of a
    // drag is neither kind of tap and leaves the selection alone.
    for (const ClickData& release : std::vector(GameManager::main->screenInputs_World->inputEnd))
        if ((release.isClick || release.isStationaryRelease) && !TrySelectAtTap(release)) DeselectAll();
}

bool WorldPartSelection::TrySelectAtTap(const ClickData& tap) {
    const Ray ray = GameManager::main->worldCamera().cam->ScreenToRay(tap.position);
    if (const auto hit = Physics::FirstRayHit(ray.origin, ray.direction, reach, clickMask)) {
        SceneObject& object = hit->collider->object();
        if (auto* rocket = object.GetAbove<Rocket>(true)) {
            Part* part = object.GetAbove<Part>(true);
            const bool boards = part && PartSelection::CanBoard(*part);
            // A part that can be boarded counts as a part even on another ship; its other parts
            // select that ship as a whole.
            if (rocket->IsPlayer() || boards) {
                PartSelection::main->Toggle(part, boards);
                PartSelection::main->partMenu->KeepClearOf(tap.position);
            } else ToggleWorldSelection(*rocket);
            return true;
        }
        // Rockets were handled above, which leaves players such as astronauts and flags. A tap on
        // the player himself changes nothing but still counts as a hit, so it doesn't deselect.
        if (auto* other = object.GetAbove<Player>(true)) {
            if (!other->IsPlayer()) ToggleWorldSelection(*other);
            return true;
        }
        // A building is found by whether it contains the point that was hit, not by the object
        // hit. Bare ground belongs to none and falls through to the search beside the ray.
        for (SelectableBuilding* building : GameManager::main->spaceCenter->object().GetAllBelow<SelectableBuilding>())
            if (building->Holds(hit->point)) {
                ToggleWorldSelection(*building);
                return true;
            }
    }
    // The order decides here: rockets before astronauts before flags, and the first one near
    // enough wins, even if another is closer to the ray. `reach` doesn't apply, so a loaded ship
    // beyond 3,000 m can still be chosen.
    for (Rocket* rocket : WorldSimulation::main->rockets())
        if (TrySelectNearRay(*rocket, ray)) return true;
    for (Astronaut_EVA* astronaut : WorldSimulation::main->astronauts())
        if (TrySelectNearRay(*astronaut, ray)) return true;
    for (Flag* flag : WorldSimulation::main->flags())
        if (TrySelectNearRay(*flag, ray)) return true;
    return false;
}

bool WorldPartSelection::TrySelectNearRay(Player& player, const Ray& ray) {
    if (!player.IsLoaded() || player.IsPlayer()) return false;
    // The location is converted to scene coordinates first, because the ray's origin is given in
    // those.
    const Double3 way = TargetPositions::InScene(player.GetLocation()) - ray.origin;
    if (AngleBetween(way, ray.direction) >= nearTap) return false;
    ToggleWorldSelection(player);
    return true;
}

// The world

void WorldPartSelection::ToggleWorldSelection(ISelectable& one) {
    // A reference, so the assignment below changes the shared selection itself. A second tap on
    // the same thing empties it.
    Selectable_Local& selected = SelectionMenu::selected_World;
    selected = selected.Value() == &one ? Ref<ISelectable>() : Ref<ISelectable>(one);
}

void WorldPartSelection::DeselectAll() {
    PartSelection::LetGo();
    SelectionMenu::selected_World = Ref<ISelectable>();
    if (FlightUI::main) FlightUI::main->CloseSmallMenus();
}
