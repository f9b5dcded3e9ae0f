// Brings the ground of planets into memory and lets go of it. First form: smooth balls, there at once.
#pragma once

#include "engine/tasks/Task.h"
#include "game/planets/Planet.h"

struct PlanetLoader {
    static Task<> LoadAsync(Planet& planet, bool /*showLoadingScreen*/) {
        planet.resourceLoadState = LoadingState::Loaded;
        co_return;
    }
    static void UnloadPlanet(Planet& planet) { planet.resourceLoadState = LoadingState::Unloaded; }
};
