// From the launch button to the flight: can it fly, from where, and is the place free?
#include "game/screens/build/BuildManager.h"
#include "game/screens/build/PartBuilder.h"
#include "game/screens/build/PartKinds.h"
#include "game/screens/build/menus/BuildStats.h"
#include "game/screens/build/menus/LaunchLocationMenu.h"
#include "game/screens/build/menus/PartSideMenu.h"
#include "game/screens/flight/GameManager.h"
#include "game/ships/parts/Part.h"
#include "game/ships/parts/StandingBox.h"
#include "game/ships/parts/crew/CrewModule.h"
#include "game/ships/parts/gear/WheelModule.h"
#include "game/ships/rockets/HasControlSwitch.h"
#include "game/ships/saves/GameSave.h"
#include "game/ships/saves/LaunchRoom.h"
#include "game/ships/saves/OpeningSaves.h"
#include "game/ships/saves/PersistentSaves.h"
#include "game/space/environment/site/LaunchSite.h"
#include "game/space/planets/Planet.h"
#include "game/space/planets/Planetarium.h"
#include "game/tools/core/numbers/Units.h"
#include "game/tools/localisation/Loc.h"
#include "game/tools/ui/MsgDrawer.h"
#include "game/tools/ui/dialogs/ConfirmMenu.h"
#include "game/tools/ui/dialogs/MenuGenerator.h"
#include "game/tools/ui/screens/PopupManager.h"

namespace {
// On the planet, as the flight will find it
Double3 PlaceOnPlanet(const LaunchLocation& location, const Planet& planet) {
    // The bay's height is y, while on the planet the site lies at the negative end of z. So z
    // becomes y, and y becomes -z: a place at (1, 2, 3) in the bay gives (1, 3, -2) times the
    // unit, and the radius then moves it down to the surface. The height of 2 ends up as 2 units
    // beyond the radius.
    const Double3& bay = location.position;
    return Double3(bay.x, bay.z, -bay.y) * LaunchSite::unit + Double3(0, 0, -planet.radius);
}

// Rockets and astronauts outside are both tested, at the time of the saved world; a single one in
// the room is enough.
bool IsObstructed(const GameSave& world, const LaunchLocation& location) {
    const LaunchRoom room(PlaceOnPlanet(location, *Planetarium::main->originPlanet));
    const auto isInTheWay = [&](const auto& one) { return room.Holds(one, world.worldTime); };
    return std::ranges::any_of(world.rocketSaves, isInTheWay) || std::ranges::any_of(world.astronauts_EVA, isInTheWay);
}

// Not what has no engine at all, or stands on wheels.
bool IsMeantToLiftOff(const std::vector<Part*>& parts) {
    // Measured from the lowest point of the whole build, wherever that is. With that point at 3.0,
    // a wheel that reaches down to 3.4 counts as standing on the ground, one that ends at 3.6
    // doesn't.
    constexpr double nearGround = 0.5;  // metres
    const double ground = StandingBox(parts).lowest.y;
    bool hasEngine = false;
    for (const Part* part : parts) {
        hasEngine |= PartKinds::IsEngine(*part);
        for (const WheelModule* wheel : part->GetModules<WheelModule>())
            if (wheel->LowestPoint().y < ground + nearGround) return false;
    }
    return hasEngine;
}

std::string Line(const std::string& label, const std::string& value) { return "\n" + label + ": " + value; }
}

// Who has seats but nobody on board is asked for a crew. Where a probe steers, the next press leaves them empty.
bool BuildManager::AskForCrew() {
    // The first cabin without a crew is remembered, but the search goes on: a crew found in a
    // later part still ends it with false.
    Part* cabin = nullptr;
    bool steers = false;
    for (Part* part : builder->build_Holder.parts()) {
        const auto* control = part->GetModule<HasControlSwitch>();
        steers |= control && control->HasControl();
        const auto* crew = part->GetModule<CrewModule>();
        if (crew && crew->HasCrew()) return false;
        if (crew && !cabin) cabin = part;
    }
    PartSideMenu& menu = *PartSideMenu::main;
    // Has to be read before the popups close and the selection changes below. If something steers,
    // the first press opens the crew menu for the cabin, and a second press with that menu still
    // open goes through. If nothing steers, the question comes again with each press until
    // somebody is on board or the cabin is gone.
    const bool wasAsked = cabin && builder->IsSelected(*cabin) && menu.CurrentState() == SideMenuState::CrewMenu;
    if (!cabin || (steers && wasAsked)) return false;
    MsgDrawer::ShowMsg(steers ? Loc::Empty_Seat() : Loc::Add_An_Astronaut_To());
    PopupManager::CloseAllPopups();
    SetStagingMode(false);
    // Leaves the cabin as the selected part, which is what wasAsked looks for at the next press.
    builder->ClearSelected();
    builder->SetPartSelected(*cabin);
    menu.SetSubMenu(SideMenuState::CrewMenu, -1, false);
    return true;
}

// An empty text from FindProblems means there is nothing to warn of. The warning doesn't forbid
// the launch: its confirm button leads to the same menu.
void BuildManager::OnLaunchButton() {
    if (AskForCrew()) return;
    const std::string problems = FindProblems();
    if (problems.empty()) return OpenLaunchLocationMenu();
    ConfirmMenu::Open({.text = " - " + Loc::Warning().ToString() + " - \n\n" + problems,
                       .confirmText = Loc::Launch_Anyway,
                       .confirmAction = [this] { OpenLaunchLocationMenu(); },
                       .cancelText = Caption(Loc::Cancel_Launch)});
}

// Tells of one problem at a time: without control, the weight isn't looked at. A ratio of exactly
// 1 passes, 0.99 brings the warning, unless the build has no engine or stands on wheels.
std::string BuildManager::FindProblems() const {
    bool hasControl = false;
    for (const Part* part : builder->build_Holder.parts())
        if (const auto* control = part->GetModule<HasControlSwitch>()) hasControl |= control->HasControl();
    if (!hasControl) return Loc::Rocket_Has_No_Control_Add().ToString() + "\n";
    const auto [mass, thrust, ratio] = BuildStats::GetTWR();
    if (ratio >= 1 || !IsMeantToLiftOff(builder->build_Holder.parts())) return "";
    // Thrust is written in the units of mass, so that the two lines can be compared directly.
    return Loc::Your_Rocket_Is_Too_Heavy().ToString() + "\n" + Line(Loc::Mass(), Units::ToMassString(mass, false)) +
           Line(Loc::Thrust(), Units::ToMassString(thrust, false)) +
           Line(Loc::Thrust_To_Weight_Ratio(), Units::FormatNumber(ratio, 2, false)) + "\n";
}

void BuildManager::OpenLaunchLocationMenu() { launchpadSelectMenu->Open(&BuildManager::CheckLaunchpadAndLaunch); }

void BuildManager::CheckLaunchpadAndLaunch(const LaunchLocation& location) {
    // If no saved world can be loaded, nothing is known to stand in the way and the launch goes on
    // without a question.
    const auto world = PersistentSaves::main->TryLoadWorldPersistent(false);
    if (!world || !IsObstructed(*world, location)) return Launch(location);
    // The action takes a copy of the location, because it runs when the button is pressed, long
    // after this call has returned.
    MenuGenerator::Open(Loc::The_Launchpad_Is_Obstructed,
                        {{{.text = Loc::Clear_Launchpad_And_Launch, .action = [location] { Launch(location); }}},
                         {{.text = Loc::Cancel}}});
}

// The flight clears the place before the rocket stands up there.
void BuildManager::Launch(const LaunchLocation& location) {
    // The request to the flight carries the place's id but no build, so the build has to be saved
    // before the bay is left.
    SavePersistent();
    OpeningSaves::GoToFlight({.launch = true, .launchLocationId = location.id});
}
