/*
 * Loads planets one at a time. LoadAsync puts a Load in the queue, or joins the one there, and
 * looks at its `ended` flag each frame. Meanwhile RunQueue takes the front load through the
 * registered steps in order of stage. UnloadPlanet cancels through the token that the steps look
 * at, and Release undoes what they did.
 */
#include "game/space/environment/PlanetLoader.h"

#include <algorithm>

#include "engine/graphics/Quality.h"
#include "engine/log/Log.h"
#include "game/space/environment/sky/AtmosphereSettings.h"
#include "game/tools/core/DeviceMemory.h"
#include "game/tools/localisation/Loc.h"
#include "game/tools/ui/dialogs/LoadingMenu.h"

COMPONENT(PlanetLoader)

namespace {
std::vector<PlanetLoader::Step>& Steps() {
    // Built at the first call, so steps can be added while static objects of other files are still
    // being initialised.
    static std::vector<PlanetLoader::Step> steps;
    return steps;
}

// The card lets go of textures with the next pictures.
Task<> GiveBackMemory() {
    co_await RealSeconds(0.5);
    DeviceMemory::GiveBackUnused();
}

LoadingMenu::Task Describe(const Planet& planet, std::shared_ptr<const PlanetLoader::Progress> progress) {
    // The captured pointer keeps the numbers alive as long as the menu can ask. 3 of 4 gives 0.75,
    // and a total of 0 gives 0 instead of a division by zero.
    const auto share = [progress] { return progress->total ? double(progress->done) / progress->total : 0; };
    return {.name = Loc::Loading_Planet().InjectPlanet(Planet::GetDisplayName(planet.name)), .progress = share};
}
}

void PlanetLoader::AddStep(Step step) {
    auto& steps = Steps();
    // Goes before the first step of a later stage, so steps of the same stage keep the order in
    // which they were added.
    const auto after = std::find_if(steps.begin(), steps.end(), [&](const Step& s) { return s.stage > step.stage; });
    steps.insert(after, std::move(step));
}

PlanetLoader::LoadPointer PlanetLoader::Find(const Planet& planet) const {
    const auto found = std::find_if(queue.begin(), queue.end(), [&](const LoadPointer& load) {
        // A cancelled load may still be at the front while its step winds down. Skipping it lets a
        // new request for the planet get a load of its own.
        return load->planet == &planet && !load->token.IsCancelled();
    });
    return found == queue.end() ? nullptr : *found;
}

Task<> PlanetLoader::LoadAsync(Planet& planet, bool showLoadingScreen) {
    if (IsOutdated(planet)) UnloadPlanet(planet);
    if (planet.resourceLoadState == LoadingState::Loaded) co_return;
    LoadPointer load = Find(planet);
    if (!load) {
        planet.resourceLoadState = LoadingState::Loading;
        queue.push_back(load = std::make_shared<Load>(Load{planet, showLoadingScreen}));
        // RunQueue ends when the queue is empty, so the next request has to start it again.
        if (!running.IsRunning()) running = Start(RunQueue());
    }
    while (!load->ended) co_await NextFrame();
}

Task<> PlanetLoader::RunQueue() {
    while (!queue.empty()) {
        const LoadPointer load = queue.front();
        co_await RunSteps(load);
        std::erase(queue, load);
        // Cleaned up here, after the steps have stopped writing. The state is left alone:
        // UnloadPlanet has set it, and a newer request may have made it Loading since.
        if (load->token.IsCancelled()) Release(*load->planet);  // what was there already
        else {
            load->planet->resourceLoadState = LoadingState::Loaded;
            skippedMips[load->planet.get()] = Quality::skippedHeightmapMips;
        }
        load->ended = true;
    }
}

Task<> PlanetLoader::RunSteps(LoadPointer load) {
    // Points at the progress inside the load but shares ownership of the whole load.
    const std::shared_ptr<const Progress> progress(load, &load->progress);
    std::optional<ShownTask> shown;
    if (load->showLoadingScreen) shown.emplace(Describe(*load->planet, progress));
    for (std::size_t i = 0; i < Steps().size() && !load->token.IsCancelled(); ++i) {
        try {
            co_await Steps()[i].load(*load->planet, load->token, load->progress);
        } catch (const Cancelled&) {
        } catch (const std::exception& problem) { Log::Error(load->planet->name + ": " + problem.what()); }
        // A step may end on a worker, also by throwing; what follows needs the main thread.
        co_await MainThread();
    }
}

// The home planet outlives scenes, but not a change of the settings.
bool PlanetLoader::IsOutdated(const Planet& planet) const {
    // A planet without an entry never went through the queue, such as one without terrain, and
    // can't be outdated.
    const auto known = skippedMips.find(&planet);
    return planet.resourceLoadState == LoadingState::Loaded && known != skippedMips.end() &&
           known->second != Quality::skippedHeightmapMips;
}

void PlanetLoader::UnloadPlanet(Planet& planet) {
    if (const LoadPointer load = Find(planet)) {
        load->token.Cancel();  // what it had loaded goes when its step has seen that
        load->ended = true;
        // The front load stays for RunQueue to release. One further back has loaded nothing yet
        // and can simply leave.
        if (load != queue.front()) std::erase(queue, load);
    } else if (planet.resourceLoadState == LoadingState::Loaded) Release(planet);
    planet.resourceLoadState = LoadingState::Unloaded;
}

void PlanetLoader::CancelAll() {
    // Goes through a copy, because UnloadPlanet erases from the queue.
    for (const LoadPointer& load : std::vector(queue))
        if (load->planet) UnloadPlanet(*load->planet);
}

void PlanetLoader::Release(Planet& planet) {
    // Backwards, so textures go before landmarks and those before heights.
    for (auto step = Steps().rbegin(); step != Steps().rend(); ++step)
        if (step->unload) step->unload(planet);
    if (planet.atmosphereSettingsTemp) planet.atmosphereSettingsTemp->Unload();
    Tasks::Start(GiveBackMemory());
}
