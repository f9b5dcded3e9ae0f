// What the selection menu does.
#include <cmath>

#include "engine/math/NumberText.h"
#include "game/screens/flight/EndMissionMenu.h"
#include "game/screens/flight/controls/PlayerSwitching.h"
#include "game/screens/flight/targets/BurnDrawer.h"
#include "game/screens/map/MapFocusManager.h"
#include "game/screens/map/MapModeSwitcher.h"
#include "game/screens/map/MapSpace.h"
#include "game/screens/map/SelectionMenu.h"
#include "game/ships/parts/crew/CrewModule.h"
#include "game/ships/players/Player.h"
#include "game/ships/players/PlayerController.h"
#include "game/ships/rockets/Rocket.h"
#include "game/space/planets/Planet.h"
#include "game/space/planning/Maneuvers.h"
#include "game/space/planning/Navigation.h"
#include "game/space/planning/TurnsAhead.h"
#include "game/space/time/TimewarpManager.h"
#include "game/space/time/TimewarpTo.h"
#include "game/tools/core/numbers/Units.h"
#include "game/tools/localisation/Loc.h"
#include "game/tools/ui/dialogs/ConfirmMenu.h"
#include "game/tools/ui/dialogs/InfoMenu.h"
#include "game/tools/ui/dialogs/TextInputMenu.h"

namespace {
constexpr double flagReach = 15;   // metres at which an astronaut can pull it out
constexpr double timeToPlan = 60;  // and to turn the ship

// The menu takes its values as functions. The text is captured by copy, so it outlives the
// caller's string.
void DrawStat(InfoMenu& menu, const std::string& label, const std::string& value) {
    menu.DrawStat(
        label, [value] { return value; }, false, HelpType::None);
}
std::string Kilometres(double metres) { return Units::ToDistanceString(metres, {.fixedDecimals = false}); }
std::string Two(double value) { return Units::FormatNumber(value, 2, true); }

void DrawOrbit(InfoMenu& menu, double semiMajorAxis, double eccentricity, double inclination) {
    menu.DrawSection(Loc::Orbit().ToString() + ":");
    DrawStat(menu, Loc::Semimajor_Axis(), Kilometres(semiMajorAxis));
    DrawStat(menu, Loc::Eccentricity(), Two(eccentricity));
    DrawStat(menu, Loc::Inclination(), Two(inclination) + "°");
}

void DrawRotation(InfoMenu& menu, const Planet& planet) {
    const auto type = [&]() -> std::string {
        switch (planet.rotationType) {
            case RotationType::TidallyLocked:
            case RotationType::TidallyLockedToFirstMoon: return Loc::Tidally_Locked();
            case RotationType::VenusRotation: return Loc::RetrogradeRotation();
            case RotationType::MercuryRotation: return Loc::Resonance();
            case RotationType::Regular: break;
        }
        return "";
    }();
    // Regular rotation gives no text, and then both the row and the space above it are left out.
    if (!type.empty()) {
        menu.DrawSpace(10);
        DrawStat(menu, Loc::Rotation_Type(), type);
    }
    // The sign of the day's length is dropped, so a negative one still reads as a plain duration.
    DrawStat(menu, Loc::Rotation_Period(), Units::ToTimeString(std::abs(planet.dayLength)));
}

void DrawPlanetInfo(InfoMenu& menu, const Planet& planet) {
    menu.DrawSection(Loc::General().ToString() + ":");
    DrawStat(menu, Loc::Radius(), Kilometres(planet.radius));
    DrawStat(menu, Loc::Gravity(), GeneralText(planet.gravity) + "m/s²");
    // The escape velocity is that at the surface, one radius from the centre.
    DrawStat(menu, Loc::Escape_Velocity(), Units::ToSpeedString(planet.GetEscapeVelocity(planet.radius)));
    DrawRotation(menu, planet);
    if (planet.hasAtmosphere) {
        menu.DrawSpace(10);
        menu.DrawSection(Loc::Atmosphere().ToString() + ":");
        DrawStat(menu, Loc::Height(), Kilometres(planet.atmosphere.height));
        DrawStat(menu, Loc::Surface_Density(), GeneralText(planet.atmosphere.density) + "kg/m³");
        DrawStat(menu, Loc::Surface_Pressure(), GeneralText(planet.atmosphere.surfacePressure) + "atm");
    }
    // A body without an orbit ends its list here, and its orbitData is not read.
    if (!planet.hasOrbit) return;
    menu.DrawSpace(10);
    DrawOrbit(menu, planet.orbitData.semiMajorAxis, planet.orbitData.eccentricity, planet.orbitData.inclination);
}

// On the map, ships that fly together lie on one spot: the player reads which one he has hit, and who is aboard.
std::string WhoWouldGo(const Player& player) {
    // The ship's name takes one line and the crew the next. The first name is led in by a line
    // break, which the exchange then replaces with a comma: ship S with A and B aboard gives S,
    // and below it "A, B".
    std::string text = "\n" + player.GetCustomOrDisplayName();
    const char* before = "\n";
    if (const auto* rocket = dynamic_cast<const Rocket*>(&player))
        for (const std::string& name : CrewModule::NamesAboard(*rocket)) text += std::exchange(before, ", ") + name;
    return text;
}

// Only an active astronaut can do it, and only on the flag's own planet. The planets are compared
// first, since the difference of two positions tells the distance between them only around the
// same body.
bool CanPullOut(const Player& flag) {
    const Player* active = PlayerController::ActivePlayer();
    if (!active || active->Kind() != PlayerType::Astronaut || active->location->planet != flag.location->planet)
        return false;
    const Double3 way =
        active->GetLocation().GetPos_TargetRelative(true) - flag.GetLocation().GetPos_TargetRelative(true);
    return way.IsShorterThan(flagReach);
}
}

// Where to

void SelectionMenu::OnNavigate() {
    // `shown` is used without a test, so this may be called only while the menu has something
    // selected.
    Navigation::main->ToggleTarget(*shown);
    Deselect();
}

void SelectionMenu::OnSwitchTo() {
    if (Player* player = SelectedPlayer()) {
        if (MapModeSwitcher::Mode()) PlayerSwitching::ToFar(*player);
        else PlayerSwitching::ToNearby(*player);
    }
    // This comes last, since a changed selection leads to Refresh, which takes `shown` anew.
    Deselect();
}

// Finds the earliest burn that is not yet over and whose node comes before the point. `until`
// shrinks with each find, so the order of the nodes doesn't matter: for a point at 1000 and nodes
// at 800 and 500, the first sets it to 800 and the second wins. Null means no player, no plan or
// no such burn. The result points into its node, so it must not be kept beyond the node's life.
const Burn* SelectionMenu::BurnBefore(const MapOrbitPoint& point) {
    const Player* player = PlayerController::ActivePlayer();
    const Maneuvers* plan = player ? player->GetManeuvers() : nullptr;
    const Burn* next = nullptr;
    double until = point.location.time;
    if (plan)
        for (const auto& node : plan->maneuvers)
            if (node->Time() < until && !node->cachedBurn.IsOver()) next = &node->cachedBurn, until = node->Time();
    return next;
}

// A burn on the way comes first: time then runs to leadTime before that burn starts, not past it
// to the point. Otherwise it runs to the point on its orbit. The map turns to the ship only if the
// warp has begun, but the menu closes in both cases.
void SelectionMenu::OnTimewarpTo() {
    const MapOrbitPoint* point = SelectedPoint();
    Player* player = PlayerController::ActivePlayer();
    if (!point || !player) return;
    const Burn* burn = BurnBefore(*point);
    const bool hasBegun =
        burn ? TimewarpTo::main->TimewarpToTime(burn->GetBurnStartEnd().start - BurnDrawer::leadTime, true, 1)
             : TimewarpTo::main->StartTimewarp(point->orbit, point->trueAnomaly, point->location.time);
    if (hasBegun) MapFocusManager::main->SetFocusTarget(player, MapSpace::PlaceOf(*player).GetSolarSystemPosition());
    Deselect();
}

// Says where a new burn may go. A selected point gives its own orbit and time, and if its owner is
// a maneuver node, that node becomes the parent; points owned by a planet give nothing. Without a
// point, the player's own ship will do once Navigation says that it is time to leave, with the
// burn 60 seconds ahead. If the trajectory has no orbit at that time, there is no place either.
std::optional<SelectionMenu::BurnPlace> SelectionMenu::FindBurnPlace() const {
    const MapOrbitPoint* point = SelectedPoint();
    if (point && dynamic_cast<Planet*>(point->owner.get())) return {};
    if (point) return BurnPlace{point->orbit, point->location.time, dynamic_cast<ManeuverNode*>(point->owner.get())};
    Player* player = SelectedPlayer();
    if (!player || !player->IsPlayer() || !Navigation::main || !Navigation::main->IsTimeToLeave()) return {};
    const double time = TimewarpManager::WorldTime() + timeToPlan;
    const Orbit* orbit = player->GetTrajectory().GetOrbit(time);
    return orbit ? std::optional(BurnPlace{*orbit, time, nullptr}) : std::nullopt;
}

// As if the new burn had been tapped: the map goes over to it, and its editor opens.
void SelectionMenu::OnCustomManeuver() {
    const auto place = FindBurnPlace();
    Player* player = PlayerController::ActivePlayer();
    Maneuvers* plan = player ? player->GetManeuvers() : nullptr;
    // The burn goes into the plan of the active player, so nothing happens without one, even where
    // a place was found.
    if (!place || !plan) return;
    const int turns = TurnsAhead(place->orbit, place->time);
    ManeuverNode& node = plan->InsertNode(place->orbit, place->time, place->parent, turns);
    MapFocusManager& map = *MapFocusManager::main;
    // The second argument is the way from the node to the point that the map looks at now. The
    // call comes after the insertion, as it needs the finished node and its cached location.
    map.HitSelectable(node, map.GetFocusPos_SolarSystem() - node.cachedLocation.GetSolarSystemPosition(), true);
}

// Names

void SelectionMenu::OnRename() {
    Player* player = SelectedPlayer();
    // ShowButtons hides the row for astronauts too; both tests have to agree.
    if (!player || player->Kind() == PlayerType::Astronaut) return;
    // The dialog can stay open while the game goes on, so the player is held by a Ref and tested
    // again when the name comes in.
    const auto rename = [player = Ref<Player>(player)](const std::string& name) {
        // A name equal to the display name is not stored as a custom one.
        if (player) player->SetCustomName(name == player->DisplayName() ? "" : name);
    };
    TextInputMenu::Open({.title = Loc::Rename,
                         .confirmText = Loc::Rename,
                         .onConfirm = rename,
                         .text = player->CustomName(),
                         .backText = player->DisplayName()});
    Deselect();
}

// Ends

SelectionMenu::RecoverState SelectionMenu::GetRecoverState(const ISelectable* one) {
    const auto* player = dynamic_cast<const Player*>(one);
    if (!player) return {};
    const PlayerType type = player->Kind();
    if (type == PlayerType::Flag) return {.canDestroy = true, .enabled = CanPullOut(*player)};
    const bool canRecover = player->IsRecoverable(false);
    return {type != PlayerType::Astronaut && !canRecover, canRecover, true};
}

void SelectionMenu::OnRecover() {
    Player* player = SelectedPlayer();
    const RecoverState state = GetRecoverState(player);
    // Recovery is tried before destruction, in the same order in which ShowRecoverButton picks the
    // row's text.
    if (state.canRecover) {
        EndMissionMenu::main->Open(player, player->IsPlayer());
        return Deselect();
    }
    if (!state.canDestroy) return;
    const bool isFlag = player->Kind() == PlayerType::Flag;
    const std::string question =
        isFlag ? Loc::Remove_Flag_Q() : Loc::Self_Destruct_Q().ToString() + WhoWouldGo(*player);
    // The selection stays while the question is open, and goes only when the player agrees. By
    // then the ship may be gone, hence the Ref and its test.
    const auto destroy = [player = Ref<Player>(player)] {
        if (player) player->Leave(Crew::Dies);
        Deselect();
    };
    ConfirmMenu::Open({.text = question,
                       .confirmText = isFlag ? Loc::Remove_Flag : Loc::Self_Destruct,
                       .confirmAction = destroy,
                       .purpose = Make::Destroys});
}

// What is known

void SelectionMenu::OnPlanetInfo() {
    if (const auto* planet = dynamic_cast<Planet*>(shown.get()))
        OpenInfo([planet](InfoMenu& menu) { DrawPlanetInfo(menu, *planet); });
}

void SelectionMenu::OnOrbitInfo() {
    if (const MapOrbitPoint* point = SelectedPoint())
        OpenInfo([orbit = point->orbit](InfoMenu& menu) {
            // An orbit keeps its inclination in radians, so it is turned into degrees here. The
            // orbitData of a planet is shown without this step.
            DrawOrbit(menu, orbit.sma, orbit.ecc, orbit.inclination / degrees);
        });
}
