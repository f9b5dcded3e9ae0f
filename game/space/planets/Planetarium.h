// The solar system: every body, set up from content/planets and moved along its orbit as time passes.
#pragma once

#include <filesystem>
#include <memory>
#include <string_view>
#include <vector>

#include "game/space/planets/Planet.h"

class Planetarium {
public:
    static inline Planetarium* main = nullptr;  // the one of the program

    // Throws with the name of the body and the field of the first fault.
    explicit Planetarium(const std::filesystem::path& folder);
    Planetarium(std::vector<PlanetData> bodies, std::string_view origin);

    std::vector<Planet*> planets;    // in the order of their list
    Planet* rootPlanet = nullptr;    // the star: the only one without an orbit, at the origin of the solar system
    Planet* originPlanet = nullptr;  // where the space centre stands

    Planet& GetPlanet(std::string_view name) const;  // throws for a name that no body has
    std::vector<Planet*> GetPlanetsInOrder() const;  // those around the star, each followed by its moons

    // The files of the same bodies, which developers may have changed. Throws like the first reading, and then nothing
    // has changed. DirectInitialize comes next.
    void ReadAgain(const std::filesystem::path& folder);

    // Works out all that follows from the planets' data. Again after a change of them.
    void DirectInitialize();
    void UpdatePlanetLocations(double time);
    void UpdatePlanetLocations_ForObservatory(double time);  // side by side

private:
    std::vector<std::unique_ptr<Planet>> bodies;
};
