// What a file in content/planets says about a body. Metres and seconds; authored angles are degrees;
// heights count from the planet's radius.
#pragma once

#include <string>

#include "game/space/planets/AtmosphereRules.h"

enum class RotationType { Regular, TidallyLocked, VenusRotation, MercuryRotation, TidallyLockedToFirstMoon };
template <> struct TextForm<RotationType> {
    static std::string Write(RotationType type);
    static RotationType Read(std::string_view text);
};

struct OrbitData {
    std::string parentBody;  // its code name
    double semiMajorAxis = 0;
    double eccentricity = 0;
    double inclination = 0;
    double longitudeOfAscendingNode = 0;
    double argumentOfPeriapsis = 0;
    double SOI_Multiplier = 1;  // on the sphere of influence that the masses give
    static const FieldList& Fields();
};

struct AtmosphereData {
    double height = 20000;  // no air above it
    double density = 1;     // kg/m³ near the ground
    double densityCurve = 8;
    double surfacePressure = 0;  // atmospheres, for the eye only
    float shockwaveOpacity = 1;
    float minHeatingVelocityMultiplier = 1;
    float vacuumEngineHeight = 0;  // vacuum engines work above it
    double upperAtmosphereHeight = 10000;
    static const FieldList& Fields();
};

struct PlanetData {
    std::string name;    // its code name: "Earth"
    double gravity = 0;  // m/s² at the radius
    double radius = 0;   // sea level
    RotationType rotationType = RotationType::Regular;
    double dayLength = 3600;  // negative: turns the other way; other types than Regular work it out
    double axialTilt_Degrees = 0;
    double rightAscension_Degrees = 0;
    double timewarpHeight_Ascend = 5000;
    double timewarpHeight_Descend = 5000;

    // What it has. The record beside a flag counts only when the flag is set.
    bool hasOrbit = false;  // only the root has none
    OrbitData orbitData;
    bool hasAtmosphere = false;
    AtmosphereData atmosphere;           // what slows and heats
    AtmosphereRules atmosphereSettings;  // what is seen
    bool hasTerrain = false;
    bool hasDust = true;           // bare ground, raised by wheels and bumps
    bool generateNormals = false;  // the ground's shading comes from its triangles
    bool doNotUnload = false;      // the ground stays in memory when nobody sees it
    bool hasOceans = false;
    OceanData oceanData;
    bool hasClouds = false;
    CloudData clouds;
    bool hasRings = false;
    RingData ringData;
    bool isSun = false;
    SunData sunData;
    bool isAsteroid = false;  // lists show these apart

    MapData mapData;
    GroundLighting groundLighting;
    static const FieldList& Fields();
};
