/*
 * Reads the bodies, checks them, builds a Planet for each and works out their places. The bodies
 * vector owns the planets, while planets, rootPlanet, originPlanet and the satellite lists only
 * point to them. Positions are worked out from the root down the satellite tree, parents first,
 * because each moon's solar system position adds to its parent's. New data takes full effect only
 * after DirectInitialize.
 */
#include "game/space/planets/Planetarium.h"

#include <nlohmann/json.hpp>

#include "engine/files/Files.h"
#include "game/space/planets/PlanetCheck.h"
#include "game/tools/settings/DevToggles.h"

namespace {
// content/planets/Planetarium.json: which bodies there are, in order
struct BodyList {
    std::vector<std::string> planets;
    std::string originPlanet;
    FIELDS(BodyList, planets, originPlanet)
};

// T must offer Fields(). Errors from reading the file itself arise outside the try and pass
// through unchanged.
template <class T> T ReadRecord(const std::filesystem::path& file) {
    const std::string text = Files::ReadText(file);
    try {
        T record;
        T::Fields().Read(ParseJson(text), &record);
        return record;
    } catch (const JsonError& error) { throw std::runtime_error(file.string() + ": " + error.what()); }
}

std::vector<PlanetData> ReadBodies(const std::filesystem::path& folder, const BodyList& list) {
    std::vector<PlanetData> bodies;
    for (const std::string& name : list.planets) {
        bodies.push_back(ReadRecord<PlanetData>(folder / (name + ".json")));
        // Set after reading, as the record's field list has no name. Other bodies refer to it in
        // their parentBody.
        bodies.back().name = name;
        if (DevToggles::disableAtmospheres) bodies.back().hasAtmosphere = false;
        if (DevToggles::disableClouds) bodies.back().hasClouds = false;
        if (DevToggles::disableOceans) bodies.back().hasOceans = false;
    }
    return bodies;
}

// A body, its moons above it, theirs beside them, and so on.
void LayOut(Planet& planet, double offset, bool along, double time) {
    const Double3 axis = along ? Double3::right : Double3::up;
    // Edge is where the next moon's space begins. Radius 100 with moons of 10 and 20 starts at
    // 120: the first centre is at 140, edge moves to 160, and the second centre is at 200.
    double edge = offset + 1.2 * planet.radius;
    for (Planet* moon : planet.satellites) {
        moon->location = {time, &planet, false, axis * (edge + 2 * moon->radius), Double3::zero};
        moon->solarSystemPosition = planet.solarSystemPosition + moon->location.pos;
        LayOut(*moon, 0, !along, time);
        edge += 4 * moon->radius;
    }
}

// A moon's own position must be stored before the call for its satellites, which add to it.
void MoveMoons(const Planet& planet, double time) {
    for (Planet* moon : planet.satellites) {
        moon->location = moon->orbit.GetLocation(time);
        moon->solarSystemPosition = planet.solarSystemPosition + moon->location.pos;
        MoveMoons(*moon, time);
    }
}

void CountDepth(Planet& planet, int depth) {
    planet.orbitalDepth = depth;
    for (Planet* moon : planet.satellites) CountDepth(*moon, depth + 1);
}
}

Planetarium::Planetarium(const std::filesystem::path& folder) {
    // The temporary is moved in, and the planets stay where they are on the heap, so pointers to
    // them remain valid.
    const auto list = ReadRecord<BodyList>(folder / "Planetarium.json");
    *this = Planetarium(ReadBodies(folder, list), list.originPlanet);
}

Planetarium::Planetarium(std::vector<PlanetData> data, std::string_view origin) {
    CheckPlanets(data);
    for (PlanetData& body : data) {
        planets.push_back(bodies.emplace_back(std::make_unique<Planet>(std::move(body))).get());
        if (!planets.back()->hasOrbit) rootPlanet = planets.back();
    }
    // Needs the filled list. An unknown origin throws here, as does an empty list, before
    // DirectInitialize would use the missing root.
    originPlanet = &GetPlanet(origin);
    DirectInitialize();
}

Planet& Planetarium::GetPlanet(std::string_view name) const {
    for (Planet* planet : planets)
        if (planet->name == name) return *planet;
    throw std::runtime_error("There is no planet called " + std::string(name));
}

std::vector<Planet*> Planetarium::GetPlanetsInOrder() const {
    std::vector<Planet*> ordered;
    for (Planet* planet : rootPlanet->satellites) {
        ordered.push_back(planet);
        ordered.insert(ordered.end(), planet->satellites.begin(), planet->satellites.end());
    }
    return ordered;
}

// Names come from the planets in memory, not from the list file, so data[i] belongs to planets[i].
void Planetarium::ReadAgain(const std::filesystem::path& folder) {
    BodyList same;
    for (const Planet* planet : planets) same.planets.push_back(planet->name);
    std::vector<PlanetData> data = ReadBodies(folder, same);
    CheckPlanets(data);
    // Runs only once every file has been read and checked, so a failure leaves the old data whole.
    // Only the PlanetData part is replaced; the objects keep their addresses.
    for (std::size_t i = 0; i < planets.size(); ++i) static_cast<PlanetData&>(*planets[i]) = std::move(data[i]);
}

// Each pass covers all planets before the next begins, so a body may stand before its parent in
// the list. Day lengths follow the orbits because some rotation types depend on them.
void Planetarium::DirectInitialize() {
    for (Planet* planet : planets) planet->Initialize();
    for (Planet* planet : planets)
        if (planet->hasOrbit) planet->SetupOrbit(GetPlanet(planet->orbitData.parentBody));
    for (Planet* planet : planets) planet->SetupDayLength();
    CountDepth(*rootPlanet, 0);
    // The root is its own reference body. MoveMoons writes only satellites, so nothing else would
    // set this.
    rootPlanet->location = {.planet = rootPlanet};
    UpdatePlanetLocations(0);
}

void Planetarium::UpdatePlanetLocations(double time) { MoveMoons(*rootPlanet, time); }

void Planetarium::UpdatePlanetLocations_ForObservatory(double time) { LayOut(*rootPlanet, 0, true, time); }
