// What scripts can ask of the map, and the bodies and ships that they can tap on it.
#include <nlohmann/json.hpp>

#include "engine/scene/AtStart.h"
#include "game/screens/map/MapFocusManager.h"
#include "game/screens/map/MapModeSwitcher.h"
#include "game/screens/map/MapSpace.h"
#include "game/screens/map/SelectionMenu.h"
#include "game/screens/map/burns/ManeuverEditor.h"
#include "game/ships/players/Player.h"
#include "game/ships/players/WorldSimulation.h"
#include "game/ships/rockets/FlightState.h"
#include "game/space/planets/Planetarium.h"
#include "game/space/planning/ManeuverNode.h"
#include "game/tools/driving/DrivingScript.h"

namespace {
// With nothing selected this gives a null Json. A planet answers with its `name`, not its display
// name, and FindBody compares the same field, so a script can pass the answer back to find the
// planet.
Json NameOf(const Selectable_Local& selected) {
    const ISelectable* one = selected.Value().get();
    if (!one) return {};
    if (const auto* planet = dynamic_cast<const Planet*>(one)) return planet->name;
    if (const std::string name = one->GetCustomOrDisplayName(); !name.empty()) return name;
    return dynamic_cast<const ManeuverNode*>(one) ? "node" : "orbit point";
}

// Finds nothing while the map is closed. Planets are searched before players, so a ship that bears
// a planet's name is passed over. The first match ends the search, even if it lies behind the
// camera and has no pixel.
std::optional<Vector2> FindBody(const std::string& name) {
    if (!MapModeSwitcher::Mode()) return {};
    for (const Planet* planet : Planetarium::main->planets)
        if (planet->name == name) return MapSpace::ToScreen(MapSpace::ToMapPosition_Pos(*planet, {}));
    for (const Player* player : WorldSimulation::main->players())
        if (player->GetCustomOrDisplayName() == name)
            return MapSpace::ToScreen(MapSpace::ToMapPosition(MapSpace::PlaceOf(*player)));
    return {};
}

AT_START {
    FlightState::Add("map", [] { return MapModeSwitcher::Mode(); });
    FlightState::Add("focus",
                     [] { return MapFocusManager::main ? NameOf(MapFocusManager::main->focusTarget) : Json(); });
    FlightState::Add("selected", []() -> Json {
        // A node in the maneuver editor goes before the menu's selection, so "node" is the answer
        // whatever else is selected on the map.
        if (MapModeSwitcher::Mode() && ManeuverEditor::main && ManeuverEditor::main->target()) return "node";
        // Each view has its own selection, and the one of the view now open counts.
        return NameOf(MapModeSwitcher::Mode() ? SelectionMenu::selected_Map : SelectionMenu::selected_World);
    });
    DrivingScript::AddPlaces(FindBody);
};
}
