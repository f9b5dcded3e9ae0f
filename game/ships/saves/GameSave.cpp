/*
 * Turns the running flight world into a GameSave and back. Create starts from what LoadedWorld
 * kept of the last save and adds the vessels, flags, crew and logs that exist now. Load works the
 * other way: it takes the mark of a whole world away, clears the scene, tidies the record, builds
 * everything and sets the mark again only at the end. Addresses name vessels by their index in the
 * lists, so whatever drops an entry must also call Renumber.
 */
#include "game/ships/saves/GameSave.h"

#include <algorithm>
#include <map>
#include <tuple>

#include "engine/log/Log.h"
#include "game/ships/astronauts/AstronautManager.h"
#include "game/ships/astronauts/Astronaut_EVA.h"
#include "game/ships/astronauts/figure/AstronautDesign.h"
#include "game/ships/logbook/BranchManager.h"
#include "game/ships/parts/crew/CrewModule.h"
#include "game/ships/players/Flag.h"
#include "game/ships/players/PlayerController.h"
#include "game/ships/players/WorldSimulation.h"
#include "game/ships/rockets/Rocket.h"
#include "game/ships/saves/LoadedWorld.h"
#include "game/ships/saves/PlayerAddress.h"
#include "game/space/planets/Planetarium.h"
#include "game/space/time/TimewarpManager.h"
#include "game/space/world/WorldView.h"
#include "game/space/world/places/StaticObject.h"
#include "game/tools/settings/Settings.h"

namespace {
constexpr double startOfHistory = 1003200;  // seconds: a morning at the space centre
const CameraSave worldCameraAtStart{{15, -20, 0}, 80};

// The view goes to the player's place as the save tells it, so no vessel has to exist yet. The
// backup location serves only as the fallback.
void ShowPlace(const GameSave& save) {
    std::optional<Location> fallback;
    if (save.viewLocation_Backup) fallback = save.viewLocation_Backup->ToLocation(save.worldTime);
    const Location view = PlayerAddress::GetPlayerLocation(save, fallback);
    WorldView::main->SetViewLocation(view);
    StaticObject::PositionAll(view);
}

void BringBack(const GameSave& save) {
    // Clock and planets come first, because the view and all vessels are placed for this moment.
    TimewarpManager::main->Load(save.worldTime, 0);
    Planetarium::main->UpdatePlanetLocations(save.worldTime);
    ShowPlace(save);
    BranchManager::OfFlight().branches = save.branches;
    if (AstronautManager::main) AstronautManager::main->Load(save);  // first: seats and spacewalkers are filled from it
    for (const RocketSave& rocket : save.rocketSaves) rocket.CreateRocket(save.worldTime);
    for (const Astronaut_EVA_Save& astronaut : save.astronauts_EVA) astronaut.CreateAstronaut(save.worldTime);
    for (const FlagSave& flag : save.flags) flag.CreateFlag(save.worldTime);
    // Addresses are resolved only now, when the rockets and astronauts that they count have been
    // created.
    PlayerController::SetPlayer(PlayerAddress::ParsePlayer(save.playerAddress));
    PlayerController::leftForDebris = PlayerAddress::ParsePlayer(save.leftForDebrisAddress);
    GameSave::onLoad(save);
}
}

bool GameSave::CanCreate() { return LoadedWorld::OfFlight(); }

GameSave GameSave::Create() {
    const LoadedWorld* world = LoadedWorld::OfFlight();
    if (!world) throw std::runtime_error("this world was not loaded whole: it is not saved");
    // The copy brings along what the flight doesn't own, such as wayBack and lastLaunch. Its
    // rockets, astronauts and flags are empty, since LoadedWorld::Remember cleared them, so the
    // loops below don't double anything.
    GameSave save = world->rest;
    save.worldTime = TimewarpManager::WorldTime();
    save.viewLocation_Backup = LocationSave(WorldView::main->viewLocation);
    save.playerAddress = PlayerAddress::FromPlayer(PlayerController::ActivePlayer());
    save.leftForDebrisAddress = PlayerAddress::FromPlayer(PlayerController::leftForDebris.get());
    save.terrainMip = Settings::graphicsSettings.terrainTextures;
    // This list is still in the copy from the last load and would otherwise grow with each save.
    save.crewWorld_ReadOnly.clear();
    save.rocketSaves.reserve(WorldSimulation::main->rockets().size());
    // The order must stay that of the world, since addresses such as "rocket:2" count in it.
    for (const Rocket* rocket : WorldSimulation::main->rockets()) {
        save.rocketSaves.emplace_back(*rocket);
        for (const std::string& name : CrewModule::NamesAboard(*rocket))
            save.crewWorld_ReadOnly.push_back({name, save.rocketSaves.back().trackerState});
    }
    for (const Astronaut_EVA* astronaut : WorldSimulation::main->LivingAstronauts())
        save.astronauts_EVA.emplace_back(*astronaut);
    for (const Flag* flag : WorldSimulation::main->flags()) save.flags.emplace_back(*flag);
    if (AstronautManager::main) AstronautManager::main->AddTo(save);
    BranchManager& logs = BranchManager::OfFlight();
    logs.ClearBranches();
    save.branches = logs.branches;
    onCreate(save);
    return save;
}

// Takes a copy because it changes the save before use: repeated rockets and lost astronauts go,
// and the view may be reset. If building fails, the half-made world is cleared and the exception
// goes on to the caller.
void GameSave::Load(GameSave save, bool resetView) {
    // Without the mark CanCreate is false, so nothing can save the world while it is being built
    // or after a failure.
    LoadedWorld::Forget();
    WorldSimulation::main->ClearWorld();
    save.DropRepeatedRockets();
    save.DropLostAstronauts();
    if (resetView) save.ResetView();
    try {
        BringBack(save);
    } catch (...) {
        WorldSimulation::main->ClearWorld();
        throw;
    }
    // Comes last: it marks the world as whole, and the save is moved away here.
    LoadedWorld::Remember(std::move(save));
}

GameSave GameSave::CreateNewWorld() {
    GameSave save;
    save.worldTime = startOfHistory;
    save.worldCamera = worldCameraAtStart;
    save.worldCameraFraming = Vector2(0.5f);
    save.mapCamera.distance = 300;
    save.terrainMip = Settings::graphicsSettings.terrainTextures;
    // The first crew is only registered, as alive. No vessels or flags are made, so HasPlayers is
    // false for a new world.
    for (const std::string& name : AstronautDesign::Get().firstCrew) {
        AstronautRegisterEntry& astronaut = save.astronautRegistry.emplace_back();
        astronaut.astronautName = name;
        astronaut.alive = true;
    }
    return save;
}

void GameSave::Check() const {
    constexpr double latest = 1e12, fastest = 1e7, mostSpin = 1e3;  // seconds, metres and radians a second
    // Written as a negated range so that NaN is refused too: each comparison with it is false.
    if (!(worldTime >= 0 && worldTime <= latest)) throw std::runtime_error("worldTime: there is no such time");
    const auto checkPlace = [](const std::string& whose, const LocationSave& place) {
        // Half the radius leaves room for ground below the nominal surface. On a planet with a
        // radius of 300,000 m a place 140,000 m from the centre is refused, one at 160,000 m
        // passes.
        if (place.ToLocation(0).pos.IsShorterThan(place.ToLocation(0).planet->radius / 2))
            throw std::runtime_error(whose + " lies inside " + place.planet);
        if (place.velocity.IsLongerThan(fastest)) throw std::runtime_error(whose + ": nothing flies so fast");
    };
    for (std::size_t i = 0; i < rocketSaves.size(); ++i) {
        checkPlace("rocketSaves[" + std::to_string(i) + "]", rocketSaves[i].location);
        if (glm::length(rocketSaves[i].angularVelocity) > mostSpin) throw std::runtime_error("nothing turns so fast");
        PartSave::CheckPlaces(rocketSaves[i].parts);
    }
    for (const Astronaut_EVA_Save& astronaut : astronauts_EVA) checkPlace(astronaut.astronautName, astronaut.location);
    for (const FlagSave& flag : flags) checkPlace(flag.flagName, flag.location);
    if (viewLocation_Backup) checkPlace("viewLocation_Backup", *viewLocation_Backup);
}

// Of those who are left out, `newNumbers` says who stands for them, or that nobody does.
void GameSave::Renumber(const std::string& kind, const std::vector<std::optional<std::size_t>>& newNumbers) {
    // The index into `newNumbers` is the old number, the value the new one. With {0, 0, 1},
    // "rocket:1" becomes "rocket:0" and "rocket:2" becomes "rocket:1". An entry without a value
    // clears the address, and addresses of another kind, such as "planet:", match nothing and
    // stay.
    for (auto* address : {&playerAddress, &leftForDebrisAddress, &mapFocusAddress, &targetAddress})
        for (std::size_t i = 0; *address && i < newNumbers.size(); ++i) {
            if (**address != kind + std::to_string(i)) continue;
            if (newNumbers[i]) *address = kind + std::to_string(*newNumbers[i]);
            else address->reset();
            // Each address is translated once; going on would compare its new number with later
            // old ones.
            break;
        }
}

bool GameSave::DropRepeatedRockets() {
    const auto identityOf = [](const RocketSave& rocket) {  // two ships may share a place, but never a flight log
        const Double3& place = rocket.location.position;
        return std::tuple(rocket.branch, rocket.location.planet, place.x, place.y, place.z);
    };
    // The element in decltype is never evaluated, so an empty list does no harm.
    std::map<decltype(identityOf(rocketSaves[0])), std::size_t> numbers;  // among those that stay
    std::vector<std::optional<std::size_t>> newNumbers;
    std::vector<RocketSave> kept;
    for (std::size_t i = 0; i < rocketSaves.size(); ++i) {
        // For a new identity this stores the index that the rocket is about to get in `kept`. For
        // a repeated one emplace changes nothing and returns the first one's entry, so its
        // addresses pass to the rocket that stays.
        const auto [first, isNew] = numbers.emplace(identityOf(rocketSaves[i]), kept.size());
        if (isNew) kept.push_back(std::move(rocketSaves[i]));
        newNumbers.emplace_back(first->second);
    }
    Renumber("rocket:", newNumbers);
    // Moved-from rockets still count in the old list, so its size is valid until the assignment
    // below.
    const bool hasFewer = kept.size() < rocketSaves.size();
    rocketSaves = std::move(kept);
    return hasFewer;
}

void GameSave::DropLostAstronauts() {
    const auto isDead = [&](const std::string& name) {
        const auto entry = std::ranges::find(astronautRegistry, name, &AstronautRegisterEntry::astronautName);
        // A name that the registry doesn't hold isn't dead, so that astronaut stays.
        return entry != astronautRegistry.end() && !entry->alive;
    };
    std::map<std::string, std::size_t> numbers;  // by name, among those that stay
    std::vector<std::optional<std::size_t>> newNumbers;
    std::vector<Astronaut_EVA_Save> kept;
    for (Astronaut_EVA_Save& astronaut : astronauts_EVA) {
        const std::string name = astronaut.astronautName;
        if (isDead(name)) {
            // The empty entry keeps the numbering in step and makes Renumber clear addresses of
            // the dead. For one dead and then the same living astronaut twice the list is {none,
            // 0, 0}, so "astronaut:2" becomes "astronaut:0".
            newNumbers.emplace_back();
            continue;
        }
        const auto [first, isNew] = numbers.emplace(name, kept.size());
        if (isNew) kept.push_back(std::move(astronaut));
        else Log::Warning("The save holds " + name + " twice: the second one is left out");
        newNumbers.emplace_back(first->second);
    }
    Renumber("astronaut:", newNumbers);
    astronauts_EVA = std::move(kept);
}

void GameSave::ResetView() {
    // Both addresses must go before the location is looked up below, because that search reads
    // this same save and could still find the old player.
    playerAddress.reset();
    leftForDebrisAddress.reset();
    viewLocation_Backup = LocationSave(PlayerAddress::GetPlayerLocation(*this, {}));
    worldCamera = worldCameraAtStart;
    worldCameraFraming = Vector2(0.5f);
    mapMode = false;
    mapFocusAddress = "planet:" + Planetarium::main->originPlanet->name;
    mapCamera = {{25, 0, 0}, 5};
    targetAddress.reset();
    isTargetRelative = false;
}
