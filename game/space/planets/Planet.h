// A star, planet or moon: what its file says, and what follows from it.
// It has two frames: the space frame keeps to the stars, the surface frame turns with the ground.
// Positions are relative to its centre; times are world times.
#pragma once

#include <memory>
#include <vector>

#include "engine/math/Rotation.h"
#include "game/space/orbits/Trajectory.h"
#include "game/space/planets/HeightSource.h"
#include "game/space/planets/MapObjects.h"
#include "game/space/planets/PlanetData.h"
#include "game/tools/core/numbers/Matrix3x3_Double.h"
#include "game/tools/localisation/TranslationText.h"

class AtmosphereSettings;
struct TerrainGlobalData;

enum class LoadingState { Unloaded, Loading, Loaded };

class Planet final : public Object, public PlanetData, public ISelectable, public ITrajectoryProvider {
public:
    explicit Planet(PlanetData data);

    // Its name in the current language; the code name where the texts have none
    std::string DisplayName() const override { return GetDisplayName(name); }
    static TranslationText GetDisplayName(const std::string& codeName);
    TranslationText GetColouredName() const;  // as on the map, in all its forms

    // Its place in the solar system
    Planet* parentBody = nullptr;  // none for the root
    std::vector<Planet*> satellites;
    int orbitalDepth = 0;
    Orbit orbit;                                           // around the parent
    double SOI = std::numeric_limits<double>::infinity();  // radius of the sphere of influence
    bool IsOutsideSOI(const Double3& position) const { return position.IsLongerThan(SOI); }
    bool IsInsideSOI(const Double3& positionAroundParent) const;
    double lowestOrbit() const { return radius + timewarpHeight_Descend; }  // radius: lower, no time can be warped
    const Trajectory& GetTrajectory() override { return trajectory; }

    // Now: moved by the planetarium every frame
    Location location;  // around the parent; the root rests in its own middle
    Location GetLocation() const override { return location; }
    Double3 solarSystemPosition;

    // Pull and air
    double mass = 0;  // the gravitational parameter, m³/s²
    Double3 GetGravity(const Double3& position) const;
    double GetGravity(double radius) const { return mass / (radius * radius); }
    double GetEscapeVelocity(double radius) const { return std::sqrt(2 * mass / radius); }
    float GetAirDensity(const Double3& position) const;  // tonnes per m³
    bool CanUseVacuumEngines(const Double3& position) const;

    // Its turn: surface vectors into space and back
    double GetPlanetRotation(double time) const;  // radians since world time 0
    Matrix3x3_Double GetLocalToGlobalMatrix(double time) const;
    Rotation GetLocalToGlobalQuaternion(double time) const;
    Double3 SurfaceToSpace_Pos(const Double3& position, double time) const;
    Double3 SpaceToSurface_Pos(const Double3& position, double time) const;
    Double3 SurfaceToSpace_Vel(const Double3& velocity, const Double3& surfacePosition, double time) const;
    Double3 SpaceToSurface_Vel(const Double3& velocity, const Double3& spacePosition, double time) const;

    // The same, chosen by two flags: surface-relative before and after
    Double3 ToTargetRelative_Pos(bool from, bool to, const Double3& position, double time) const;
    Double3 ToTargetRelative_Vel(bool from, bool to, const Double3& velocity, const Double3& position,
                                 double time) const;
    Double3 ToTargetRelative_Rotation(bool from, bool to, const Double3& eulerDegrees, double time) const;
    Double3 ToTargetRelative_AngularVelocity(bool from, bool to, const Double3& angularVelocity, double time) const;

    // The ground
    static constexpr double surfaceRelative_Min = 3000;        // below it, seen from space: on rails
    static constexpr double surfaceRelative_Threshold = 5000;  // below it, the view turns with the ground
    std::shared_ptr<TerrainGlobalData> terrainData;            // what its ground is made up of; none: smooth
    std::unique_ptr<HeightSource> heightGenerator;             // none: smooth at the radius
    double MinSurfaceRadius() const;
    int SizeToRepeatCount(double tileSize, bool by300) const;  // tiles around the equator

    std::shared_ptr<AtmosphereSettings> atmosphereSettingsTemp;  // its air in pictures; none without air

    // Which views want the ground, and whether it is in memory
    LoadingState resourceLoadState = LoadingState::Unloaded;
    bool worldLoaded = false, mapLoaded = false;

private:
    friend class Planetarium;  // sets it up, in this order over all planets
    void Initialize();
    void SetupOrbit(Planet& parent);
    void SetupDayLength();

    Double3 GroundSpeed(const Double3& surfacePosition) const;
    double rotationRate = 0;  // radians a second; negative for a positive day
    Rotation axis = NoRotation();
    Trajectory trajectory;
};
