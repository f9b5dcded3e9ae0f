/*
 * Keeps seats, roster, part mass and control in step. Filling or emptying a seat through its own
 * methods updates the roster, then the figure, then raises onChange, which leads to OnSeatChanged
 * for mass and control. Saved seats are filled before Initialize attaches that listener, so
 * Initialize runs it once itself. Ways in and out are found through the TraversableModule on the
 * same object.
 */
#include "game/ships/parts/crew/CrewModule.h"

#include <algorithm>

#include "engine/log/Log.h"
#include "engine/scene/SceneObject.h"
#include "game/ships/astronauts/AstronautManager.h"
#include "game/ships/astronauts/figure/AstronautSuitModel.h"
#include "game/ships/parts/Part.h"
#include "game/ships/parts/SavedValues.h"
#include "game/ships/parts/crew/AirlockModule.h"
#include "game/ships/parts/crew/HatchModule.h"
#include "game/ships/parts/crew/TraversableModule.h"
#include "game/ships/rockets/HasControlSwitch.h"
#include "game/ships/rockets/Rocket.h"
#include "game/tools/core/scene/SceneState.h"
#include "game/tools/localisation/Loc.h"
#include "game/tools/ui/MsgDrawer.h"

DEFINE_FIELDS(CrewModule, baseMass, seats, builtInHatch)
DEFINE_FIELDS(CrewModule::Seat, astronautModel, externalSeat, fuelPercent, Astronaut)
COMPONENT(CrewModule)

namespace {
constexpr float massOfOne = 0.2f;  // tonnes, with suit
}

// Without a roster nobody is free, and the list is empty.
std::vector<std::string> CrewModule::WhoIsFree() {
    std::vector<std::string> names;
    if (const AstronautManager* roster = AstronautManager::main.get())
        for (const auto& entry : roster->astronautRegistry)
            if (roster->GetAstronautState(entry->astronautName) == AstronautState::Available)
                names.push_back(entry->astronautName);
    return names;
}

// A seat

void CrewModule::Seat::SetAstronaut(const std::string& name, double fuel) {
    // Expects a free seat: a name already there would be overwritten without going back to the
    // roster. Where there is no roster, the seat takes the name all the same.
    if (AstronautManager::main) AstronautManager::AddCrew(name);
    Astronaut = name;
    if (externalSeat) fuelPercent = fuel;
    RefreshModel();
    onChange();
}

void CrewModule::Seat::RemoveAstronaut() {
    // The roster needs the name, so it is cleared only afterwards.
    if (AstronautManager::main) AstronautManager::ReturnCrew(Astronaut);
    Astronaut.clear();
    RefreshModel();
    onChange();
}

// An empty name, as saved for a free seat, changes nothing. Without a roster any name is accepted;
// with one, somebody who isn't available is logged and the seat stays as it is.
void CrewModule::Seat::Load(const std::string& name) {
    if (name.empty()) return;
    const AstronautManager* roster = AstronautManager::main.get();
    if (!roster || roster->GetAstronautState(name) == AstronautState::Available) return SetAstronaut(name, 1);
    Log::Info("Astronaut " + name + " is not available");
}

// Whether the figure shows depends on the seat alone; its suit also needs a roster that knows the
// name.
void CrewModule::Seat::RefreshModel() {
    if (!astronautModel) return;
    astronautModel->model->SetActive(HasAstronaut());
    if (!HasAstronaut() || !AstronautManager::main) return;
    if (const auto entry = AstronautManager::main->GetAstronautByName(Astronaut))
        astronautModel->SetSuitAndColor(*entry);
}

// All seats

void CrewModule::Initialize() {
    for (Seat& seat : seats) {
        seat.RefreshModel();
        seat.onChange.Add(this, &CrewModule::OnSeatChanged);
    }
    OnSeatChanged();
}

void CrewModule::OnSeatChanged() {
    if (!part) return;
    // Where nobody keeps a roster, cabins fly themselves.
    if (HasControlSwitch* control = object().Get<HasControlSwitch>(); control && (HasCrew() || AstronautManager::main))
        control->SetHasControl(HasCrew());
    // Counted anew from baseMass each time, so repeated calls don't add up: 3 tonnes with two on
    // board give 3.4.
    part->mass = baseMass + massOfOne * float(CrewCount());
}

int CrewModule::CrewCount() const { return int(std::ranges::count_if(seats, &Seat::HasAstronaut)); }

std::vector<std::string> CrewModule::CrewNames() const {
    std::vector<std::string> names;
    for (const Seat& seat : seats)
        if (seat.HasAstronaut()) names.push_back(seat.Astronaut);
    return names;
}

std::vector<std::string> CrewModule::NamesAboard(const Rocket& rocket) {
    std::vector<std::string> names;
    for (const CrewModule* crew : rocket.GetModules<CrewModule>())
        for (const std::string& name : crew->CrewNames()) names.push_back(name);
    return names;
}

// Empties seat by seat through RemoveAstronaut, so roster, figures, mass and control all follow.
void CrewModule::SendHome(const Rocket& rocket) {
    for (CrewModule* crew : rocket.GetModules<CrewModule>())
        for (Seat& seat : crew->seats)
            if (seat.HasAstronaut()) seat.RemoveAstronaut();
}

void CrewModule::PartDestroyed() {
    AstronautManager* roster = AstronautManager::main.get();
    for (Seat& seat : seats) {
        // Cleared directly rather than by RemoveAstronaut, so no figure is refreshed and onChange
        // isn't raised. The seat is emptied even where there is no roster.
        const std::string name = std::exchange(seat.Astronaut, "");
        if (name.empty() || !roster) continue;
        AstronautManager::ReturnCrew(name);
        const auto entry = roster->GetAstronautByName(name);
        // Outside a world scene the crew just go back to the roster, alive.
        if (!entry || !SceneState::IsWorldScene()) continue;
        entry->alive = false;
        const Rocket* rocket = object().GetAbove<Rocket>(true);
        // For the player's own rocket, no message is shown from here.
        if (!rocket || !rocket->IsPlayer()) MsgDrawer::ShowMsg(Loc::An_Astronaut_Has_Died());
    }
}

// Ways on and out

std::vector<HatchModule*> CrewModule::AllAccessibleHatches() const {
    std::vector<HatchModule*> hatches;
    // Skips missing hatches and those already listed, since one hatch can be reached by several
    // ways, such as an airlock and a cabin that share it.
    const auto add = [&](const Ref<HatchModule>& hatch) {
        if (hatch && std::ranges::find(hatches, hatch.get()) == hatches.end()) hatches.push_back(hatch.get());
    };
    add(builtInHatch);
    TraversableModule* inside = object().Get<TraversableModule>();
    // Without a way through the interior, the built-in hatch is the only one.
    if (!inside) return hatches;
    for (const TraversableModule* room : inside->GetInteriorallyConnectedModulesInNetwork()) {
        if (const AirlockModule* airlock = room->object().Get<AirlockModule>()) add(airlock->hatch);
        if (const CrewModule* crew = room->object().Get<CrewModule>()) add(crew->builtInHatch);
    }
    return hatches;
}

std::vector<CrewModule*> CrewModule::GetWalkableCrewModules() const {
    std::vector<CrewModule*> others;
    if (TraversableModule* inside = object().Get<TraversableModule>())
        for (const TraversableModule* room : inside->GetInteriorallyConnectedModulesInNetwork())
            if (CrewModule* crew = room->object().Get<CrewModule>(); crew && crew != this) others.push_back(crew);
    return others;
}

// Saved variables

SavedValues CrewModule::Saved() {
    // The entries hold references into seats, so the vector must not grow or shrink while a table
    // is in use.
    SavedValues table;
    for (Seat& seat : seats) {
        const std::string name = "seat" + std::to_string(&seat - seats.data());
        // The name has to stand before the fuel, because Load fills the jetpack. For a seat in the
        // open with 0.4 saved, Load sets 1 and the next entry then puts 0.4 in place.
        table.push_back({name + "_Astronaut", [&seat] { return seat.Astronaut; },
                         [&seat](const std::string& astronaut) { seat.Load(astronaut); }});
        SavedValue fuel = SavedShare(name + "_Fuel", seat.fuelPercent);
        // The entry stays in the table even so, as values are matched by position: each seat takes
        // two places, and seat1_Astronaut is at index 2. Reading is replaced too, because
        // ReadNumber would refuse "NaN" and log a warning on every load.
        if (!seat.externalSeat) {  // nobody inside has a jetpack on
            fuel.write = [] { return "NaN"; };
            fuel.read = [](const std::string&) {};
        }
        table.push_back(std::move(fuel));
    }
    return table;
}

void CrewModule::ValuesMissing() {
    // Listed once before anybody sits down, as SetAstronaut changes the roster. Two free people
    // and three seats fill seats 0 and 1.
    const std::vector<std::string> free = WhoIsFree();
    for (std::size_t i = 0; i < std::min(free.size(), seats.size()); ++i) seats[i].SetAstronaut(free[i], 1);
}
