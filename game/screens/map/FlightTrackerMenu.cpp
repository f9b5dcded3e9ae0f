/*
 * Lists the players of the world simulation and lets the user switch to one, find it on the map or
 * clear the debris. Open shows the screen and has RebuildList make a row for each player, in the
 * order of GetSortedPlayers and with the status from GetFlightText. The rows are a snapshot: they
 * are made anew on opening and after clearing, not while the list stands open. The keys of a row
 * therefore check that their player still exists before they call SwitchTo or Locate, which both
 * close the menu.
 */
#include "game/screens/map/FlightTrackerMenu.h"

#include <algorithm>
#include <tuple>

#include "game/screens/flight/GameManager.h"
#include "game/screens/flight/controls/PlayerSwitching.h"
#include "game/screens/map/MapFocusManager.h"
#include "game/screens/map/MapModeSwitcher.h"
#include "game/screens/map/marks/MapIcon.h"
#include "game/ships/astronauts/AstronautManager.h"
#include "game/ships/logbook/FlightLogs.h"
#include "game/ships/players/WorldSimulation.h"
#include "game/ships/rockets/Rocket.h"
#include "game/space/environment/WorldEnvironment.h"
#include "game/space/planets/Planetarium.h"
#include "game/space/planning/Navigation.h"
#include "game/space/world/ObjectPhysics.h"
#include "game/tools/localisation/Loc.h"
#include "game/tools/ui/ListSheet.h"
#include "game/tools/ui/dialogs/ConfirmMenu.h"

COMPONENT(FlightTrackerMenu)

namespace {
// The keys take up 12 + touch + 8 + touch from the right edge, which leaves 20 between them and
// the text.
constexpr float iconSize = 64, keysWidth = 2 * Look::touch + 40;
}

FlightTrackerMenu& FlightTrackerMenu::AddTo(RectTransform& canvas) {
    MenuScreen& screen = Make::Screen(canvas, "Tracker");
    FlightTrackerMenu& made = screen.object().Add<FlightTrackerMenu>();
    main = made;
    made.trackerScreen = screen;
    made.trackerMenu = ListSheet::New(screen, Loc::Flight_Tracker);
    made.clearDebriButton = made.trackerMenu->AddButton(Loc::Clear_All_Debri, Make::Plain, "delete");
    made.clearDebriButton->onClick.Add(&made, &FlightTrackerMenu::AskToClearDebris);
    UIButton& close = made.trackerMenu->AddButton(Loc::Close, Make::Main);
    close.onClick.Add(&made, [&made] { made.Close(CloseMode::Current); });
    screen.SelectButton(close.object());
    return made;
}

void FlightTrackerMenu::Open() {
    trackerScreen->Open();
    RebuildList();
    trackerMenu->ScrollToTop();
}

void FlightTrackerMenu::Close(CloseMode mode) { trackerScreen->Close(mode); }

// The list

std::vector<Player*> FlightTrackerMenu::GetSortedPlayers() {
    const std::vector<Planet*> planets = Planetarium::main->GetPlanetsInOrder();
    // The key to sort by, compared from left to right: debris or not, the planet's index, the
    // type. A rocket at planet 2 gives (false, 2, type) and comes before debris at planet 0 with
    // (true, 0, type). A planet that isn't in the list counts as -1 and so comes before all
    // others.
    const auto place = [&](const Player* player) {
        const PlayerType type = player->Kind();
        const auto planet = std::ranges::find(planets, player->location->planet);
        const auto number = planet == planets.end() ? -1 : planet - planets.begin();
        return std::tuple(type == PlayerType::Debri, number, type);
    };
    std::vector<Player*> players = WorldSimulation::main->players();
    // Stable, so that players with equal keys keep the order they have in the simulation. Only the
    // local copy is sorted.
    std::ranges::stable_sort(players, {}, place);
    return players;
}

std::string FlightTrackerMenu::GetFlightText(const Player& player) {
    const TranslationText planet = Planet::GetDisplayName(player.location->planet->name);
    // The cases go from the special to the general: flags need no log, and whoever has none gets
    // an empty text. Astronauts have their own wording. What flies within an atmosphere is told
    // with its planet; what has landed or is outside the air gets the general status.
    if (player.Kind() == PlayerType::Flag) return Loc::On_Planet().InjectPlanet(planet);
    const auto* logs = player.object().Get<FlightLogs>();
    if (!logs) return "";
    TrackerState state = logs->GetTrackerState();
    state.landed = state.landed && player.physics->IsOnGround();  // who jumps has landed as far as the log cares
    if (player.Kind() == PlayerType::Astronaut)
        return AstronautManager::GetAstronautStateText(AstronautState::EVA, false, state);
    if (!state.landed && state.atmosphereState != AtmosphereState::Outside)
        return Loc::In_Flight_On_Planet().InjectPlanet(Planet::GetDisplayName(state.planetName));
    return state.GetStatusText();
}

void FlightTrackerMenu::RebuildList() {
    for (SceneObject* row : trackerMenu->list().object().children()) row->DestroyNow();
    const std::vector<Player*> players = GetSortedPlayers();
    for (Player* player : players) AddEntry(*player);
    // Looking at the last one is enough, because debris is sorted to the end. Another order there
    // would break this.
    const bool hasDebris = !players.empty() && players.back()->Kind() == PlayerType::Debri;
    clearDebriButton->SetEnabled(hasDebris);
}

void FlightTrackerMenu::AddEntry(Player& player) {
    const bool isActive = player.IsPlayer();
    const Colour colour = isActive ? Look::paper : Look::mist;
    UIButton& entry = trackerMenu->AddRow();
    entry.canBeSelected = false;
    entry.noClickSound = true;
    entry.SetOutline(isActive);
    RectTransform& row = entry.rect();
    ImageElement& mark = Make::Icon(row, MapIcon::MarkOf(player), iconSize);
    mark.rect().Pin(Corner::left, {34, 0}, {iconSize, iconSize});
    mark.colour = isActive ? Look::amber : Look::mist;
    const auto [name, details] =
        ListSheet::Write(entry, player.GetCustomOrDisplayName(), GetFlightText(player), 132, keysWidth);
    name.colour = details.colour = colour;
    if (isActive) name.font = Look::titleFont;

    const auto addKey = [&](const char* icon, const std::string& text, float fromRight, bool enabled, auto act) {
        UIButton& key = Make::Key(row, icon);
        // An enabled key is named after what it does and to whom, such as "Locate" and the
        // player's name; a disabled one only after its icon.
        key.object().name = enabled ? text + " " + player.GetCustomOrDisplayName() : icon;
        key.rect().Pin(Corner::right, {fromRight, 0}, {Look::touch, Look::touch});
        key.SetEnabled(enabled);
        // Holds a Ref and not the plain reference: the player may be gone by the time the key is
        // pressed, and then nothing happens.
        key.onClick.Add(this, [this, act, who = Ref<Player>(player)] {
            if (who) (this->*act)(*who);
        });
    };
    addKey("locate", "Locate", 20 + Look::touch, true, &FlightTrackerMenu::Locate);
    // Disabled for the player that is already controlled.
    addKey("switch-to", "Switch to", 12, !isActive, &FlightTrackerMenu::SwitchTo);
}

// What can be done

void FlightTrackerMenu::SwitchTo(Player& player) {
    // The terrain at the destination is loaded before control passes there, and the map is left
    // only after that.
    GameManager::main->worldEnvironment->InstantLoadTerrain(player.GetLocation().GetSolarSystemPosition(), {});
    PlayerSwitching::ToFar(player);
    MapModeSwitcher::main->mapMode = false;
    Close(CloseMode::Stack);
}

void FlightTrackerMenu::Locate(Player& player) {
    // The opposite of SwitchTo: the map is turned on, the player is selected and the view comes to
    // it, but control stays where it is.
    MapModeSwitcher::main->mapMode = true;
    MapFocusManager::main->HitSelectable(player, {}, true);
    MapFocusManager::main->ComeTo(player);
    Close(CloseMode::Stack);
}

// Tanks that wait in orbit for the next ship are debris, too.
void FlightTrackerMenu::AskToClearDebris() {
    // Nothing is removed until this is confirmed; ClearDebris is called from nowhere else.
    ConfirmMenu::Open({.text = Loc::Clear_All_Debri().ToString() + "?",
                       .confirmText = Loc::Remove,
                       .confirmAction = [this] { ClearDebris(); },
                       .purpose = Make::Destroys});
}

// But for a piece that the player wants to reach
void FlightTrackerMenu::ClearDebris() {
    for (Rocket* rocket : WorldSimulation::main->rockets())
        if (rocket->IsDebri() && Navigation::main->target.Value() != rocket) rocket->Leave(Crew::GoesHome);
    // Also sets the clear button anew: a spared target is still debris and keeps it enabled.
    RebuildList();
    trackerMenu->ScrollToTop();
}
