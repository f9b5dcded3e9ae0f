#include "game/space/world/WorldLoader.h"

#include "engine/physics/Collider.h"
#include "game/space/planets/Planetarium.h"
#include "game/space/world/ObjectPhysics.h"
#include "game/space/world/WorldView.h"
#include "game/space/world/places/StaticObject.h"
#include "game/tools/settings/Settings.h"

namespace {
constexpr double leastMove = 0.1;   // metres
constexpr double unevenness = 0.5;  // metres between the ground that is known and the one that is solid
constexpr double siteReach = 1300;  // metres around the launch site that are as they always were

// Up along the ground's normal, forward as far as can be along z
Rotation GroundFrame(const Double3& normal) {
    Double3 forward = Double3::ProjectOnPlane(Double3::forward, normal);
    if (!forward.IsLongerThan(1e-5)) forward = Double3::ProjectOnPlane(Double3::right, normal);
    return LookRotation(forward, normal);
}

bool IsAtLaunchSite(const Location& location) {
    const Planet& home = *Planetarium::main->originPlanet;
    return location.planet == &home &&
           (location.pos.normalized() * home.radius + Double3(0, 0, home.radius)).IsShorterThan(siteReach);
}

Double3 NormalAt(const Location& location) {
    return Double3(location.planet->heightGenerator->GetTerrainNormal(location.pos));
}

// What floats keeps its height, whatever lies below it.
double GroundOrSea(const Planet& planet, double ground) {
    return planet.hasOceans ? std::max(ground, HeightSource::seaLevel) : ground;
}

bool HasGround(const Planet& planet) {
    return planet.resourceLoadState == LoadingState::Loaded && planet.heightGenerator;
}
}

StationaryData WorldLoader::GetStationaryData(const Location& location, const Double3& rotation,
                                              const StationaryData& previous) {
    if (!HasGround(*location.planet) || !location.surfaceRelative) return previous;
    const Rotation onGround = Inverse(GroundFrame(NormalAt(location))) * FromEuler(rotation);
    return {float(location.GetTerrainHeight()), ToEuler(onGround), previous.terrainMip};
}

StationaryData WorldLoader::GetStationaryData(const ObjectPhysics& object) {
    if (!object.PhysicsMode()) return object.stationaryData;
    const Location place = object.location->Value();
    if (!ObjectPhysics::IsLanded(place, object.physicsObject->IsTouching())) return StationaryData::New();
    return GetStationaryData(place, object.GetRotationForSave(), object.stationaryData);
}

StationaryData WorldLoader::GetStationaryData(const StaticObject& object) {
    const StationaryData& record = object.stationaryData;
    if (record.isFromFile || record.terrainMip != Settings::graphicsSettings.terrainTextures) return record;
    return GetStationaryData(object.location->Value(), Double3(object.rotation), record);
}

StationaryData WorldLoader::AsRead(const StationaryData& record, bool stands) {
    StationaryData read = record;
    read.isFromFile = record.HasRested();
    if (stands && !record.HasRested()) read.terrainMip = smoothPlanet;
    return read;
}

// It stands on the ground, whatever its record says; at the launch site, on concrete.
StationaryData WorldLoader::AsReadOfFlag(const StationaryData& record, const Location& place) {
    StationaryData read = AsRead(record, true);
    if (read.isFromFile && !IsAtLaunchSite(place)) read.terrainHeight = float(place.Height());
    return read;
}

double WorldLoader::ReachBelow(const SceneObject& holder, const Double3& middle, const Double3& up) {
    constexpr double farAway = 10000;
    double lowest = 0;
    holder.ForEachBelow<Collider>([&](const Collider& collider) {
        if (collider.IsMarked()) return;
        lowest = std::min(lowest, Double3::Dot(collider.ClosestPoint(middle - up * farAway) - middle, up));
    });
    return -lowest;
}

bool WorldLoader::ConvertToCurrentTerrain(Location& location, Double3& rotation, StationaryData& record) {
    const int level = Settings::graphicsSettings.terrainTextures;
    const bool isUpToDate = record.terrainMip == level && !record.isFromFile;
    if (isUpToDate || !HasGround(*location.planet) || !location.surfaceRelative) return false;
    const bool wasSmooth = record.terrainMip == smoothPlanet;
    const double rise = GroundOrSea(*location.planet, location.GetTerrainHeight()) -
                        GroundOrSea(*location.planet, record.terrainHeight);
    // Flags were also saved without a record though they stood on real ground.
    const double height = location.Height() - location.GetTerrainHeight();
    const bool standsRight = wasSmooth && (IsAtLaunchSite(location) || std::abs(height) < unevenness);
    const bool moves = std::abs(rise) > leastMove && !standsRight;
    if (moves) {
        const Double3 up = location.pos.normalized();
        const Rotation onGround =
            wasSmooth ? Inverse(GroundFrame(up)) * FromEuler(rotation) : FromEuler(Double3(record.fromToUp));
        rotation = ToEuler(GroundFrame(NormalAt(location)) * onGround);
        location.pos = up * (location.pos.magnitude() + rise);
    }
    record.terrainMip = level;
    record = GetStationaryData(location, rotation, record);
    return moves;
}

namespace {
// Who sank into the planet once stands on it again.
bool Unearth(ObjectPhysics& object) {
    constexpr double deep = 10, room = 0.5;  // metres
    Location place = object.location->Value();
    if (!place.surfaceRelative || !HasGround(*place.planet)) return false;
    const double ground = place.GetTerrainHeight();
    if (place.Height() > ground - deep) return false;
    IPhysicsObject& body = *object.physicsObject;
    const Double3 up = place.pos.normalized();
    const double reach = WorldLoader::ReachBelow(body.HolderObject(), body.Position(), up);
    place.pos = up * (place.planet->radius + GroundOrSea(*place.planet, ground) + reach + room);
    place.vel = {};
    object.location->SetValue(place);
    object.stationaryData = StationaryData::New();
    body.SetPosition(WorldView::FromPlanet_Pos(place.pos));
    body.SetVelocity(WorldView::FromPlanet_Vel({}));
    body.SetAngularVelocity({});
    return true;
}
}

void WorldLoader::ConvertObjectToCurrentTerrain(ObjectPhysics& object) {
    if (Unearth(object)) return;
    if (!ObjectPhysics::IsLanded(object.location->Value())) {
        object.stationaryData = StationaryData::New();
        return;
    }
    if (!WorldView::main->viewLocation.surfaceRelative) return;
    Location place = object.location->Value().ToTargetRelative(true);
    Double3 rotation = object.physicsObject->Rotation();
    if (!ConvertToCurrentTerrain(place, rotation, object.stationaryData)) return;
    object.location->SetValue(place);
    object.physicsObject->SetPosition(WorldView::FromPlanet_Pos(place.pos));
    object.physicsObject->SetRotation(rotation);
}
