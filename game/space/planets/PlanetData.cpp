/*
 * Lists the record fields that are read from and written to files, and turns rotation types into
 * text and back. PlanetData's list leaves out name, which Planetarium sets from the file's name.
 */
#include "game/space/planets/PlanetData.h"

DEFINE_FIELDS(OrbitData, parentBody, semiMajorAxis, eccentricity, inclination, longitudeOfAscendingNode,
              argumentOfPeriapsis, SOI_Multiplier)
DEFINE_FIELDS(AtmosphereData, height, density, densityCurve, surfacePressure, shockwaveOpacity,
              minHeatingVelocityMultiplier, vacuumEngineHeight, upperAtmosphereHeight)
DEFINE_FIELDS(PlanetData, gravity, radius, rotationType, dayLength, axialTilt_Degrees, rightAscension_Degrees,
              timewarpHeight_Ascend, timewarpHeight_Descend, hasOrbit, orbitData, hasAtmosphere, atmosphere,
              atmosphereSettings, hasTerrain, hasDust, generateNormals, doNotUnload, hasOceans, oceanData, hasClouds,
              clouds, hasRings, ringData, isSun, sunData, isAsteroid, mapData, groundLighting)

namespace {
// Rows must stand in the order of the enum: Write uses the type's value as an index, so
// VenusRotation, value 2, takes the third row. Read searches by text and would not notice a wrong
// order.
constexpr std::pair<RotationType, std::string_view> rotationTypes[] = {
    {RotationType::Regular, "Regular"},
    {RotationType::TidallyLocked, "TidallyLocked"},
    {RotationType::VenusRotation, "VenusRotation"},
    {RotationType::MercuryRotation, "MercuryRotation"},
    {RotationType::TidallyLockedToFirstMoon, "TidallyLockedToFirstMoon"},
};
}

std::string TextForm<RotationType>::Write(RotationType type) { return std::string(rotationTypes[int(type)].second); }

// The match is exact, so "regular" throws. ReadRecord catches the JsonError and puts the file's
// path in front.
RotationType TextForm<RotationType>::Read(std::string_view text) {
    for (const auto& [type, name] : rotationTypes)
        if (name == text) return type;
    throw JsonError("there is no rotation type called " + std::string(text));
}
