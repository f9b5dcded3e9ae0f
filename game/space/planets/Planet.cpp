/*
 * Turns a planet's data into its place among the others, and answers questions about its gravity,
 * air and size. The order of setup matters: Initialize sets the mass and empties the satellites,
 * SetupOrbit needs the masses of both bodies and enters this one in its parent's list, and
 * SetupDayLength may read the orbit's period or that of the first satellite. So a parent must be
 * initialized before its moons are attached, or it would lose them again.
 */
#include "game/space/planets/Planet.h"

#include "engine/log/Log.h"
#include "game/space/orbits/Kepler.h"
#include "game/tools/core/RichText.h"
#include "game/tools/localisation/Loc.h"
#include "game/tools/localisation/Zarvo_Translation.h"

Planet::Planet(PlanetData data) : PlanetData(std::move(data)) {}

// A name without a translation is shown as its code name.
TranslationText Planet::GetDisplayName(const std::string& codeName) {
    const auto& texts = Loc::GetTranslation().fields;
    const auto found = texts.find(codeName);
    return found == texts.end() ? TranslationText::FromString(codeName) : found->second;
}

TranslationText Planet::GetColouredName() const {
    const Colour& colour = mapData.textColor;
    TranslationText::Variants forms = GetDisplayName(name).variants();
    // Each grammatical form is coloured by itself, 15 percent brighter than on the map.
    for (auto& [number, form] : forms)
        form = RichText::WithColor(form, Colour(colour.r * 1.15f, colour.g * 1.15f, colour.b * 1.15f));
    return TranslationText(std::move(forms));
}

void Planet::Initialize() {
    if (!Loc::GetTranslation().fields.contains(name)) Log::Error("Missing localization for celestial body: " + name);
    // Gravity times distance squared, with the gravitational constant included; dividing by
    // radius² gives the surface gravity back.
    mass = gravity * radius * radius;
    satellites.clear();
    resourceLoadState = LoadingState::Unloaded;
    worldLoaded = mapLoaded = false;
    // Until SetupOrbit gives it an orbit, the body stands still at its own centre.
    location = {0, this};
    trajectory = Trajectory(location);
}

void Planet::SetupOrbit(Planet& parent) {
    const OrbitData& o = orbitData;
    parentBody = &parent;
    orbit = Orbit(o.semiMajorAxis, o.eccentricity, o.argumentOfPeriapsis, o.inclination, o.longitudeOfAscendingNode,
                  parent);
    trajectory = Trajectory(orbit);
    SOI = Kepler::GetSphereOfInfluence(o.semiMajorAxis, mass, parent.mass, o.SOI_Multiplier);
    parent.satellites.push_back(this);
}

// Regular keeps the day from the data; the others derive it from an orbit. Dividing by 1.5 makes
// three turns in two orbits: a period of 90 gives a day of 60. Locking to the first moon needs at
// least one satellite, whose own orbit is already set up.
void Planet::SetupDayLength() {
    switch (rotationType) {
        case RotationType::Regular: break;
        case RotationType::TidallyLocked: dayLength = orbit.period; break;
        case RotationType::VenusRotation: dayLength = orbit.period * 1.2; break;
        case RotationType::MercuryRotation: dayLength = orbit.period / 1.5; break;
        case RotationType::TidallyLockedToFirstMoon: dayLength = satellites.front()->orbit.period; break;
    }
    rotationRate = -2 * pi / dayLength;
    axis = AngleAxis(-rightAscension_Degrees, Double3::up) * AngleAxis(axialTilt_Degrees, Double3::right);
}

// Measured from where the body is now, so the position has to be of the same moment.
bool Planet::IsInsideSOI(const Double3& positionAroundParent) const {
    return (positionAroundParent - location.pos).IsShorterThan(SOI);
}

Double3 Planet::GetGravity(const Double3& position) const {
    return position.normalized() * -GetGravity(position.magnitude());
}

// Subtracting exp(-curve) brings the density to exactly 0 at the top of the atmosphere; without it
// the air would end in a step. Below the radius the density goes on rising.
float Planet::GetAirDensity(const Double3& position) const {
    const double height = position.magnitude() - radius;
    if (!hasAtmosphere || height > atmosphere.height) return 0;
    const double curve = atmosphere.densityCurve;
    return float((std::exp(-curve * height / atmosphere.height) - std::exp(-curve)) * atmosphere.density) * 0.001f;
}

bool Planet::CanUseVacuumEngines(const Double3& position) const {
    return !hasAtmosphere || position.magnitude() - radius > atmosphere.vacuumEngineHeight;
}

// Without terrain, or before a height generator is there, the bare radius stands in.
double Planet::MinSurfaceRadius() const {
    return hasTerrain && heightGenerator ? radius + heightGenerator->minTerrainHeight : radius;
}

// Counts the tiles around the equator, or groups of 300 of them: 1000 tiles make 3 groups, while
// 100 round to 0 and are raised to 1, so a texture is repeated at least once.
int Planet::SizeToRepeatCount(double tileSize, bool by300) const {
    const int count = int(radius * 2 * pi / tileSize);
    return std::max(1, by300 ? int(std::nearbyint(float(count) / 300)) : count);
}
