// Brings what the ground of planets needs into memory and lets go of it: one planet after the other, in the order of
// asking. A load belongs to its planet, not to who asked: several views may wait for the same one.
// Lives in the base scene, so that the next scene finds the home planet loaded.
//
// Rooms that have something to load add a step:
//
//   PlanetLoader::AddStep({PlanetLoader::Heights, LoadHeights, UnloadHeights});
#pragma once

#include <functional>
#include <map>
#include <memory>
#include <vector>

#include "engine/scene/ComponentType.h"
#include "engine/tasks/Task.h"
#include "game/space/planets/Planet.h"

class PlanetLoader : public Component {
public:
    static inline Ref<PlanetLoader> main;
    PlanetLoader() { main = this; }

    // Ends when the planet's load has ended, whoever began it and however it went: see resourceLoadState.
    Task<> LoadAsync(Planet& planet, bool showLoadingScreen);
    void UnloadPlanet(Planet& planet);  // also while it loads: then whoever waits for it goes on
    void CancelAll();

    struct Progress {
        int done = 0, total = 0;
    };
    enum Stage { Heights, Landmarks, Textures };  // in this order
    struct Step {
        Stage stage;
        // On the main thread; may move to workers. Looks at the token between its pieces. What fails is logged,
        // and the planet does without.
        std::function<Task<>(Planet&, CancelToken, Progress&)> load;
        std::function<void(Planet&)> unload;  // also after a load that was cancelled half way
    };
    static void AddStep(Step step);

    void OnDestroyed() override { CancelAll(); }

private:
    struct Load {
        Ref<Planet> planet;  // the solar system may end first
        bool showLoadingScreen;
        CancelToken token{};
        Progress progress{};
        bool ended = false;
    };
    using LoadPointer = std::shared_ptr<Load>;
    LoadPointer Find(const Planet& planet) const;
    Task<> RunQueue();
    Task<> RunSteps(LoadPointer load);
    static void Release(Planet& planet);
    bool IsOutdated(const Planet& planet) const;

    std::vector<LoadPointer> queue;            // the first one runs
    std::map<const Planet*, int> skippedMips;  // of the maps that were loaded, as the settings then wanted
    Routine running;
};
