// How an astronaut plants a flag: there must be room before him, and ground to take it.
#include "engine/physics/Collider.h"
#include "engine/physics/Physics.h"
#include "game/ships/astronauts/EVASpawner.h"
#include "game/ships/astronauts/animation/AstronautAnimator.h"
#include "game/ships/logbook/FlightLogs.h"
#include "game/ships/players/Flag.h"
#include "game/ships/players/PlayerController.h"
#include "game/ships/players/WorldSimulation.h"
#include "game/space/time/TimewarpManager.h"
#include "game/space/world/WorldLoader.h"
#include "game/space/world/WorldView.h"
#include "game/space/world/places/StaticObject.h"
#include "game/tools/localisation/Loc.h"
#include "game/tools/ui/MsgDrawer.h"

namespace {
// Both are measured in his own frame, forward and to the right, so a negative `aside` lies to his
// left.
constexpr double ahead = 0.699, aside = -0.017;  // metres from his soles: where the clip lets go
constexpr double room = 0.2, reach = 2;          // metres around the way, and along it
constexpr double slope = 1;                      // metres up and down within which the ground is looked for

// Soil or concrete: what can move is no ground.
std::optional<Double3> GroundBelow(const Double3& place, const Double3& up, double length) {
    // Only the first hit counts. A vessel lying over soil therefore means no ground, even when the
    // soil is within reach.
    const auto hit = Physics::FirstRayHit(place, -up, length);
    if (!hit || hit->collider->body()) return {};
    return hit->point;
}
}

Flag& EVASpawner::CreateFlag(const std::string& name, const Location& location, const Vector3& rotation,
                             const StationaryData& stationaryData) {
    Flag& flag = Flag::New();
    flag.location->SetValue(location);
    flag.staticObject->rotation = rotation;
    flag.staticObject->stationaryData = stationaryData;
    flag.SetCustomName(name);
    return flag;
}

void EVASpawner::TryPlantFlag() {
    auto* astronaut = dynamic_cast<Astronaut_EVA*>(PlayerController::ActivePlayer());
    if (!astronaut) return;
    if (!astronaut->CanPlantFlag()) return MsgDrawer::ShowMsg(Loc::Flag_Cannot_Place());
    const Transform& body = astronaut->rb->transform();
    // The point lies 1 m ahead at half the capsule's height, clear of his own body.
    const Double3 before = body.position() + body.forward() + body.up() * (astronaut->capsuleCollider->height / 2);
    // The sweep runs 2 m on from there, so it covers about 1 to 3 m in front of him, 0.2 m to
    // every side.
    if (!Physics::SphereHits(before, room, body.forward(), reach, Layer::forRays, 1).empty())
        return MsgDrawer::ShowMsg(Loc::Flag_Is_Blocked());
    // The ray starts at half height, not at his soles: with a capsule 1.6 m high it begins 0.8 m
    // up and ends 1.2 m below them.
    if (!GroundBelow(before, body.up(), reach)) return MsgDrawer::ShowMsg(Loc::Flag_No_Surface_Detected());
    astronaut->PlantFlag();
}

void EVASpawner::SpawnFlagAtAstronaut(Astronaut_EVA& astronaut) {
    const Transform& body = astronaut.rb->transform();
    const Double3 beside = body.position() + body.forward() * ahead + body.right() * aside;
    // Starting 1 m above his soles and reaching 2 m down finds ground up to 1 m higher or lower
    // than he stands. Without a hit the flag goes level with his soles.
    const auto ground = GroundBelow(beside + body.up() * slope, body.up(), 2 * slope);
    const Double3 place = WorldView::ToPlanet_Pos(ground.value_or(beside));
    const Location location{TimewarpManager::WorldTime(), astronaut.location->planet, true, place, {}};
    // The place is measured from the planet, so as the up direction it sets the pole upright
    // there, whatever the slope, while the flag faces as he does.
    const Double3 rotation = ToEuler(LookRotation(body.forward(), place));
    CreateFlag("", location, rotation, WorldLoader::GetStationaryData(location, rotation, StationaryData::New()));
    astronaut.flightLogs->Log_PlantFlag();
}

// He must be in control, on his feet, slower than 1 m/s and have the jetpack off; 0.9 m/s passes,
// 1 m/s doesn't.
bool Astronaut_EVA::CanPlantFlag() const {
    return hasControl && grounded && rb->velocity().IsShorterThan(1) && !state.jetpackMode;
}

void Astronaut_EVA::PlantFlag() {
    // The handle is stored before UpdateControl runs, and PlantFlagIE likewise clears it before
    // calling it again at the end.
    plantRoutine = Start(PlantFlagIE());
    UpdateControl();
}

Task<> Astronaut_EVA::PlantFlagIE() {
    // He takes the speed of what he stands on, so he doesn't slide across it while the clip plays.
    rb->SetVelocity(surfaceVelocity);
    co_await animator->PlayPlantFlagIE();
    plantRoutine = {};
    UpdateControl();
}
