/*
 * Takes the running world down into a save and builds a world up from one. Create starts from what
 * LoadedWorld keeps of the last load and fills in the present state. Load forgets that record
 * first and remembers the new one only once everything is back, so a world that came back half
 * cannot be saved. Rockets are addressed by their number in the list, which ties the clean-up of
 * the list to the addresses.
 */
#include "game/saves/GameSave.h"

#include <map>
#include <tuple>

#include "game/astronauts/AstronautDesign.h"
#include "game/astronauts/AstronautManager.h"
#include "game/flight/GameManager.h"
#include "game/flight/controls/PlayerController.h"
#include "game/logbook/BranchManager.h"
#include "game/planets/Planetarium.h"
#include "game/rockets/Rocket.h"
#include "game/saves/LoadedWorld.h"
#include "game/saves/PlayerAddress.h"
#include "game/settings/Settings.h"
#include "game/time/TimewarpManager.h"
#include "game/world/StaticObject.h"
#include "game/world/WorldSimulation.h"
#include "game/world/WorldView.h"

namespace {
constexpr double startOfHistory = 1003200;  // seconds: a morning at the space centre
const CameraSave worldCameraAtStart{{15, -20, 0}, 80};

void ShowPlace(const GameSave& save) {
    // The backup place serves only as a fallback for the player's own location; without one the
    // fallback stays empty.
    std::optional<Location> fallback;
    if (save.viewLocation_Backup) fallback = save.viewLocation_Backup->ToLocation(save.worldTime);
    const Location view = PlayerAddress::GetPlayerLocation(save, fallback);
    WorldView::main->SetViewLocation(view);
    StaticObject::PositionAll(view);
}

void BringBack(const GameSave& save) {
    // Time comes first, then the planets' places at that time, and only then the view, which is
    // set among them.
    TimewarpManager::main->Load(save.worldTime, 0);
    Planetarium::main->UpdatePlanetLocations(save.worldTime);
    ShowPlace(save);
    BranchManager::OfFlight().branches = save.branches;
    if (AstronautManager::main) AstronautManager::main->Load(save);  // first: seats and spacewalkers are filled from it
    for (const RocketSave& rocket : save.rocketSaves) rocket.CreateRocket(save.worldTime);
    // Astronauts and flags come back here.
    PlayerController::SetPlayer(PlayerAddress::ParsePlayer(save.playerAddress));
    // Listeners are called last, when rockets and player are there.
    GameSave::onLoad(save);
}

void ClearWorld() {
    PlayerController::SetPlayer(nullptr);  // first: nobody has lost this rocket
    GameManager::main->ClearWorld();
}
}

bool GameSave::CanCreate() { return LoadedWorld::OfFlight(); }

GameSave GameSave::Create() {
    const LoadedWorld* world = LoadedWorld::OfFlight();
    if (!world) throw std::runtime_error("this world was not loaded whole: it is not saved");
    // Starts as a copy, so whatever is not set below passes through from the loaded save
    // unchanged.
    GameSave save = world->rest;
    save.worldTime = TimewarpManager::main->worldTime;
    save.viewLocation_Backup = LocationSave(WorldView::main->viewLocation);
    save.playerAddress = PlayerAddress::FromPlayer(PlayerController::ActivePlayer());
    save.terrainMip = Settings::graphicsSettings.terrainTextures;
    for (const Rocket* rocket : WorldSimulation::main->rockets()) save.rocketSaves.emplace_back(*rocket);
    if (AstronautManager::main) AstronautManager::main->AddTo(save);
    BranchManager& logs = BranchManager::OfFlight();
    logs.ClearBranches();
    // Copied after ClearBranches, so that the save holds what that leaves.
    save.branches = logs.branches;
    onCreate(save);
    return save;
}

void GameSave::Load(GameSave save, bool resetView) {
    LoadedWorld::Forget();
    ClearWorld();
    // Must come before anything reads an address or creates a rocket, as it changes the numbers of
    // the rockets.
    save.DropRepeatedRockets();
    if (resetView) save.ResetView();
    try {
        BringBack(save);
    } catch (...) {
        // Removes what was built before the failure. The record stays forgotten, so CanCreate says
        // no until a load succeeds.
        ClearWorld();
        throw;
    }
    LoadedWorld::Remember(std::move(save));
}

GameSave GameSave::CreateNewWorld() {
    GameSave save;
    save.worldTime = startOfHistory;
    save.worldCamera = worldCameraAtStart;
    save.worldCameraFraming = Vector2(0.5f);
    save.mapCamera.distance = 300;
    save.terrainMip = Settings::graphicsSettings.terrainTextures;
    for (const std::string& name : AstronautDesign::Get().firstCrew) {
        AstronautRegisterEntry& astronaut = save.astronautRegistry.emplace_back();
        astronaut.astronautName = name;
        astronaut.alive = true;
    }
    return save;
}

// Keeps the first rocket at each place and points the addresses to the new numbers. Rockets at A,
// A and B leave A and B: "rocket:1" becomes "rocket:0" and "rocket:2" becomes "rocket:1". Only
// exactly equal coordinates on the same planet count as one place. Returns whether any rocket was
// dropped.
bool GameSave::DropRepeatedRockets() {
    const auto placeOf = [](const RocketSave& rocket) {
        const Double3& place = rocket.location.position;
        return std::tuple(rocket.location.planet, place.x, place.y, place.z);
    };
    std::map<decltype(placeOf(rocketSaves[0])), std::size_t> numbers;  // by place, among those that stay
    std::map<std::string, std::string> addresses;
    std::vector<RocketSave> kept;
    for (std::size_t i = 0; i < rocketSaves.size(); ++i) {
        // For a new place, the size of kept is the number the rocket is about to get; for a known
        // one, emplace leaves the old entry alone.
        const auto [first, isNew] = numbers.emplace(placeOf(rocketSaves[i]), kept.size());
        if (isNew) kept.push_back(std::move(rocketSaves[i]));
        addresses["rocket:" + std::to_string(i)] = "rocket:" + std::to_string(first->second);
    }
    for (auto* address : {&playerAddress, &mapFocusAddress, &targetAddress})
        if (*address && addresses.contains(**address)) *address = addresses[**address];
    // Compared before the list is replaced: moving rockets out of it has not changed its length.
    const bool hasFewer = kept.size() < rocketSaves.size();
    rocketSaves = std::move(kept);
    return hasFewer;
}

void GameSave::ResetView() {
    playerAddress.reset();
    // The player address is already empty here, so this gives the place for a save without a
    // player, not the old rocket's.
    viewLocation_Backup = LocationSave(PlayerAddress::GetPlayerLocation(*this, {}));
    worldCamera = worldCameraAtStart;
    worldCameraFraming = Vector2(0.5f);
    mapMode = false;
    mapFocusAddress = "planet:" + Planetarium::main->originPlanet->name;
    mapCamera = {{25, 0, 0}, 5};
    targetAddress.reset();
}
