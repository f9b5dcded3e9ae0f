#include "game/space/world/WorldLoader.h"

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
    if (object.stationaryData.terrainMip != Settings::graphicsSettings.terrainTextures) return object.stationaryData;
    return GetStationaryData(object.location->Value(), Double3(object.rotation), object.stationaryData);
}

StationaryData WorldLoader::MarkIfFromSmoothPlanet(const StationaryData& record) {
    StationaryData marked = record;
    if (!record.HasRested()) marked.terrainMip = smoothPlanet;
    return marked;
}

bool WorldLoader::ConvertToCurrentTerrain(Location& location, Double3& rotation, StationaryData& record) {
    const int level = Settings::graphicsSettings.terrainTextures;
    if (record.terrainMip == level || !HasGround(*location.planet) || !location.surfaceRelative) return false;
    const bool wasSmooth = record.terrainMip == smoothPlanet;
    const double rise = location.GetTerrainHeight() - record.terrainHeight;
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

void WorldLoader::ConvertObjectToCurrentTerrain(ObjectPhysics& object) {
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
