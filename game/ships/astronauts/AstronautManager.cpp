/*
 * Keeps the register of astronauts and works out where each of them is: seated in a build, seated
 * in flight, outside, free or dead. The register comes from a world's save through Load and goes
 * back through AddTo; creating or discharging somebody saves it at once. Who sits where is held
 * apart from it, in Saved, and the scene decides which lists count: running ones in the world,
 * copies from the save elsewhere. Seats report through AddCrew and ReturnCrew, so a state is only
 * as right as those calls.
 */
#include "game/ships/astronauts/AstronautManager.h"

#include <algorithm>

#include "engine/log/Log.h"
#include "game/ships/astronauts/Astronaut_EVA.h"
#include "game/ships/logbook/LogText.h"
#include "game/ships/players/WorldSimulation.h"
#include "game/ships/saves/GameSave.h"
#include "game/ships/saves/PersistentSaves.h"
#include "game/space/planets/Planet.h"
#include "game/tools/core/files/FileNameRules.h"
#include "game/tools/core/scene/SceneState.h"
#include "game/tools/localisation/Loc.h"
#include "game/tools/ui/dialogs/TextPopupMenu.h"

COMPONENT(AstronautManager)

struct AstronautManager::Saved {
    // Filled by seats while the world runs; Load empties it.
    std::vector<CrewWorldSave_ReadOnly> crew_World;  // of the running world
    std::vector<std::string> crew_Build;
    // This list and the next are copies from the save, for use while no world runs.
    // LoadPersistentState_ForBuild fills them, and they don't follow later changes.
    std::vector<CrewWorldSave_ReadOnly> crewWorld_ReadOnly;
    std::vector<Astronaut_EVA_Save> astronauts_EVA_ReadOnly;
};

namespace {
// Points into the list itself, so the result holds only until the list changes.
template <class T> const T* FindByName(const std::vector<T>& list, const std::string& name) {
    const auto found = std::ranges::find(list, name, &T::astronautName);
    return found == list.end() ? nullptr : &*found;
}

bool IsOutside(const std::string& name) {
    return std::ranges::any_of(WorldSimulation::main->astronauts(),
                               [&](const Astronaut_EVA* one) { return one->astronaut->astronautName == name; });
}

bool WaitsOnPad(const GameSave& world, const std::string& name) {
    // True when a rocket that has not flown yet has a seat with this name in it.
    return std::ranges::any_of(world.rocketSaves, [&](const RocketSave& rocket) {
        return !rocket.hasFlown &&
               std::ranges::any_of(rocket.parts, [&](const PartSave& part) { return part.Seats(name); });
    });
}

// As it was meant: nothing that would mark up a text, no space around it.
std::string Cleaned(std::string name) {
    // Bytes are taken as unsigned so that letters outside ASCII, whose UTF-8 bytes lie above 0x7f,
    // are kept and not mistaken for control characters. " <b>Amara " becomes "bAmara": the
    // brackets go, not what stood between them.
    std::erase_if(name, [](unsigned char byte) { return byte < ' ' || byte == 0x7f || byte == '<' || byte == '>'; });
    const std::size_t first = name.find_first_not_of(' ');
    return first == std::string::npos ? "" : name.substr(first, name.find_last_not_of(' ') - first + 1);
}
}

AstronautManager::AstronautManager() : suits(SuitsData::Load()), saved(std::make_unique<Saved>()) { main = this; }
// Defined here because Saved is complete only in this file, and the unique_ptr needs its full type
// to delete it.
AstronautManager::~AstronautManager() = default;

// Hands out the shared entry, not a copy: changes to it, such as a death, show in the register.
// Null for an unknown name.
AstronautManager::Entry AstronautManager::GetAstronautByName(const std::string& name) const {
    const auto found = std::ranges::find(astronautRegistry, name, [](const Entry& one) { return one->astronautName; });
    return found == astronautRegistry.end() ? nullptr : *found;
}

// Where they are

AstronautState AstronautManager::GetAstronautState(const std::string& name) const {
    // The first match wins, so the order matters: a seat in the current build comes before one in
    // flight, that before being outside, and the register is asked last. A name that is nowhere,
    // not even in the register, counts as deceased.
    if (SceneState::IsBuildScene() && std::ranges::count(saved->crew_Build, name)) return AstronautState::CrewBuild;
    const bool inWorld = SceneState::IsWorldScene();
    if (FindByName(inWorld ? saved->crew_World : saved->crewWorld_ReadOnly, name)) return AstronautState::CrewWorld;
    if (inWorld ? IsOutside(name) : bool(FindByName(saved->astronauts_EVA_ReadOnly, name))) return AstronautState::EVA;
    const Entry entry = GetAstronautByName(name);
    return entry && entry->alive ? AstronautState::Available : AstronautState::Deceased;
}

const CrewWorldSave_ReadOnly* AstronautManager::GetAstronautCrew(const std::string& name) const {
    return FindByName(saved->crewWorld_ReadOnly, name);
}
const Astronaut_EVA_Save* AstronautManager::GetAstronautEvaSave(const std::string& name) const {
    Log::Info("Astronauts " + std::to_string(saved->astronauts_EVA_ReadOnly.size()));
    return FindByName(saved->astronauts_EVA_ReadOnly, name);
}

std::string AstronautManager::GetAstronautStateText(AstronautState state, bool choosingForSeat,
                                                    const TrackerState& tracker) {
    // Picks the wording for landed or in orbit and puts in the planet's name. Without a planet the
    // place in the text is filled with nothing, so no raw marker is shown.
    const auto where = [&](const TranslationText& onPlanet, const TranslationText& inOrbit) -> std::string {
        const auto about = [&](const TranslationText& text) {
            return tracker.planetName.empty() ? text.Inject("", "planet")
                                              : text.InjectPlanet(Planet::GetDisplayName(tracker.planetName));
        };
        return tracker.landed ? about(onPlanet) : OrbitStateText::InjectOrbitState(about(inOrbit), tracker.orbitState);
    };
    switch (state) {
        case AstronautState::Available: return choosingForSeat ? Loc::Available() : Loc::Awaiting_Mission();
        case AstronautState::CrewBuild: return choosingForSeat ? Loc::Assigned() : Loc::Awaiting_Launch();
        case AstronautState::EVA:
            return where(Loc::Performing_A_Spacewalk_On_Planet(), Loc::Performing_A_Spacewalk_In_Orbit_Planet());
        case AstronautState::CrewWorld: return where(Loc::In_Flight_On_Planet(), Loc::In_Flight_In_Orbit_Planet());
        case AstronautState::Deceased: return Loc::Deceased();
    }
    // Reached only by a value outside the states listed above.
    return "No valid status";
}

// Changes

void AstronautManager::CreateAstronaut(AstronautRegisterEntry entry) {
    // Cleaning comes before both checks, so "Amara" with a space behind it is recognised as the
    // Amara who already exists.
    entry.astronautName = Cleaned(std::move(entry.astronautName));
    if (!FileNameRules::IsValidName(entry.astronautName)) return TextPopupMenu::ShowText(Loc::Invalid_Astronaut_Name);
    if (GetAstronautByName(entry.astronautName)) return TextPopupMenu::ShowText(Loc::An_Astronaut_With_This);
    astronautRegistry.push_back(std::make_shared<AstronautRegisterEntry>(std::move(entry)));
    SaveRegistry();
}

void AstronautManager::DischargeAstronaut(const std::string& name) {
    // Only the register loses the name; seats and saved crews that hold it are left alone.
    std::erase_if(astronautRegistry, [&](const Entry& entry) { return entry->astronautName == name; });
    SaveRegistry();
}

// A file that can't be read may still be mended by hand: nothing takes its place.
bool AstronautManager::SaveRegistry() {
    // Reads the save afresh and replaces only its register, so the rest of the world is written
    // back as it was. If the register itself didn't come from a readable file, nothing is written
    // either: an empty list would wipe out the real one.
    const auto save = PersistentSaves::main->TryLoadWorldPersistent(false);
    if (!save || !isRead) return TextPopupMenu::ShowText(Loc::Roster_Not_Saved), false;
    AddTo(*save);
    PersistentSaves::main->SaveWorldPersistent(std::move(*save), {.keep = true, .clearRevertStack = true});
    return true;
}

// In any scene other than build and world nothing is noted.
void AstronautManager::AddCrew(const std::string& name) {
    if (SceneState::IsBuildScene()) main->saved->crew_Build.push_back(name);
    else if (SceneState::IsWorldScene()) main->saved->crew_World.push_back({name, {}});
}

void AstronautManager::ReturnCrew(const std::string& name) {
    if (SceneState::IsBuildScene()) {
        auto& crew = main->saved->crew_Build;
        // Takes out one entry, so a name that was added twice stays assigned once. In the world
        // all entries with the name go.
        if (const auto found = std::ranges::find(crew, name); found != crew.end()) crew.erase(found);
    } else if (SceneState::IsWorldScene()) {
        std::erase_if(main->saved->crew_World, [&](const auto& one) { return one.astronautName == name; });
    }
}

// Saves

// Whoever sits in a rocket that hasn't left its pad may still fly with the next one.
void AstronautManager::LoadPersistentState_ForBuild() {
    const auto read = PersistentSaves::main->TryLoadWorldPersistent(false);
    GameSave save = read ? std::move(*read) : GameSave();  // nobody, rather than those of the last world
    // Striking them from the crew makes GetAstronautState report them as available again.
    std::erase_if(save.crewWorld_ReadOnly, [&](const auto& one) { return WaitsOnPad(save, one.astronautName); });
    Load(save);
    // Has to follow Load, which sets the flag to true even for the empty save that stands in for
    // an unreadable one. SaveRegistry relies on it.
    isRead = bool(read);
    saved->crewWorld_ReadOnly = std::move(save.crewWorld_ReadOnly);
    saved->astronauts_EVA_ReadOnly = std::move(save.astronauts_EVA);
}

// Replaces the register with new entries. Whoever still holds an old entry keeps it alive, but
// changes to it no longer reach the register.
void AstronautManager::Load(const GameSave& save) {
    saved->crew_World.clear();  // seats fill it as their rockets come back
    astronautRegistry.clear();
    isRead = true;
    for (const AstronautRegisterEntry& entry : save.astronautRegistry)
        astronautRegistry.push_back(std::make_shared<AstronautRegisterEntry>(entry));
}

// Copies the entries as they are now, deaths included, and replaces what the save listed before.
void AstronautManager::AddTo(GameSave& save) const {
    save.astronautRegistry.clear();
    for (const Entry& entry : astronautRegistry) save.astronautRegistry.push_back(*entry);
}

// Hands out the list itself, so callers change it directly.
std::vector<CrewWorldSave_ReadOnly>& AstronautManager::crew_World() { return saved->crew_World; }
std::vector<std::string>& AstronautManager::crew_Build() { return saved->crew_Build; }
