// How scripts bring a flight where something can be seen, without flying there:
//
//   orbit 60         # the player circles his planet, 60 km up
//   over Moon 10 90 3000   # the player hangs above a place on a planet: latitude, longitude, metres above its ground
//   throw 10 0 50 30 0 90   # at latitude 10, longitude 0, 50 m up, he falls at 30 m/s, goes 0 m/s east, and lies
//   companion 40     # the rocket of the building bay stands 40 m ahead of him, and is his target
//   plan 30 120      # a burn of 30 m/s along the flight, in 120 s
//   break "Long_Tank 1"    # that part bursts
//   view 40 10 90    # the camera stands 40 m away, 10 degrees above, turned by 90
//   tap "Main_Engine 1"   # a part of the player's rocket, the first of that name
//   tap "Main_Engine"     # one of them that can be seen
#include <cmath>
#include <sstream>

#include <nlohmann/json.hpp>

#include "engine/graphics/Camera.h"
#include "engine/physics/Collider.h"
#include "engine/physics/Physics.h"
#include "engine/scene/AtStart.h"
#include "engine/scene/Layers.h"
#include "game/screens/flight/GameManager.h"
#include "game/screens/flight/cameras/WorldCameraController.h"
#include "game/ships/cameras/GameCamera.h"
#include "game/ships/players/DestroyReason.h"
#include "game/ships/players/PlayerController.h"
#include "game/ships/rockets/FlightState.h"
#include "game/ships/rockets/Rocket.h"
#include "game/ships/rockets/RocketAssembly.h"
#include "game/ships/saves/PersistentSaves.h"
#include "game/space/environment/WorldEnvironment.h"
#include "game/space/planets/Planetarium.h"
#include "game/space/planning/Navigation.h"
#include "game/space/planning/TeleportTarget.h"
#include "game/space/time/TimewarpManager.h"
#include "game/space/world/WorldView.h"
#include "game/space/world/places/SpaceCenter.h"

namespace {
using Command = DrivingScript::Command;
using FlightState::Flown;

void Numbers(const Command& command) {
    for (std::size_t i = 1; i < command.words.size(); ++i) DrivingScript::Number(command, i);
}

Task<> PutInOrbit(DrivingScript&, Command command) {
    Rocket& rocket = Flown(command);
    Planet& planet = *rocket.location->planet;
    const double radius = planet.radius + DrivingScript::Number(command, 1) * 1000;
    const Location place{
        TimewarpManager::WorldTime(), &planet, false, {0, 0, -radius}, {std::sqrt(planet.mass / radius), 0, 0}};
    rocket.throttle.throttleOn = false;
    rocket.physics->SetLocationAndState(place, {}, {}, PhysicsLoadState::Unloaded);
    GameManager::main->gameCamerasManager->FixCameraRotation();
    co_await RealSeconds(0.5);
}

Task<> PutOver(DrivingScript&, Command command) {
    Rocket& rocket = Flown(command);
    const TeleportTarget target{.planet = &Planetarium::main->GetPlanet(command.words[1]),
                                .latitude = DrivingScript::Number(command, 2),
                                .longitude = DrivingScript::Number(command, 3),
                                .surfaceHeight = DrivingScript::Number(command, 4)};
    const auto arrive = [&] {
        rocket.throttle.throttleOn = false;
        rocket.physics->SetLocationAndState(target.GetLocation(TimewarpManager::WorldTime(), 0), {}, {},
                                            PhysicsLoadState::Unloaded);
        GameManager::main->gameCamerasManager->FixCameraRotation();
    };
    const Location there = target.GetLocation(TimewarpManager::WorldTime(), 0);
    WorldEnvironment& environment = *GameManager::main->worldEnvironment;
    if (environment.IsPlanetLoaded(*target.planet)) arrive();
    else co_await environment.InstantLoadTerrainIE(there.GetSolarSystemPosition(), arrive);
    co_await RealSeconds(0.1);
}

// Latitude, longitude, height over ground or sea, speeds down and east over the ground, and how far the ship leans east
Task<> Throw(DrivingScript&, Command command) {
    Rocket& rocket = Flown(command);
    const auto number = [&](std::size_t word) { return DrivingScript::Number(command, word); };
    const TeleportTarget target{
        .planet = rocket.location->planet, .latitude = number(1), .longitude = number(2), .surfaceHeight = number(3)};
    const Double3 up = target.SurfaceDirection(), east = Double3::Cross(up, Double3::up).normalized();
    Location place = target.GetLocation(TimewarpManager::WorldTime(), 0);
    place.vel = east * number(5) - up * number(4);
    const Rotation upright =
        FromTo(rocket.GetControlTransform()->transform.up(), up) * rocket.rb->transform().rotation();
    const Rotation rotation = AngleAxis(number(6), Double3::Cross(up, east)) * upright;
    rocket.physics->stationaryData = StationaryData::New();
    rocket.physics->SetLocationAndState(place, ToEuler(rotation), {}, PhysicsLoadState::Unloaded);
    GameManager::main->gameCamerasManager->FixCameraRotation();
    co_await NextFrame();
}

Task<> AddCompanion(DrivingScript&, Command command) {
    Rocket& own = Flown(command);
    const auto build = PersistentSaves::main->TryLoadBuildPersistent();
    const LaunchLocation pad = GameManager::main->spaceCenter->GetLaunchLocation(LaunchLocationId::LaunchPad_1);
    Rocket* other = build ? RocketAssembly::CreateRocketFromBlueprint(*build, pad) : nullptr;
    if (!other) throw DrivingScript::Wrong(command, "the building bay holds no rocket");
    Location place = own.physics->GetLocation();
    place.pos += own.GetControlTransform()->transform.up() * DrivingScript::Number(command, 1);
    const Rotation turned = AngleAxis(180, own.GetControlTransform()->transform.forward());  // nose to nose
    other->physics->SetLocationAndState(place, ToEuler(turned * own.rb->transform().rotation()), {},
                                        PhysicsLoadState::Unloaded);
    Navigation::main->SetTarget(other);
    co_await RealSeconds(0.5);
}

Task<> PlanBurn(DrivingScript&, Command command) {
    Rocket& rocket = Flown(command);
    const double time = TimewarpManager::WorldTime() + DrivingScript::Number(command, 2);
    const Orbit* orbit = rocket.GetTrajectory().GetOrbit(time);
    if (!orbit) throw DrivingScript::Wrong(command, "the rocket is on no orbit");
    rocket.maneuvers.InsertNode(*orbit, time, nullptr)
        .SetLocalDeltaV({.prograde = float(DrivingScript::Number(command, 1))});
    co_await NextFrame();
}

// "Main_Engine 2" is one of the player's parts, "Main_Engine" are all of that name.
std::vector<Part*> PartsOfPlayer(const std::string& text) {
    const Rocket* rocket = PlayerController::ActiveRocket();
    if (!rocket) return {};
    std::istringstream words(text);
    std::string name;
    std::size_t number = 0;
    words >> name >> number;
    std::vector<Part*> parts;
    for (Part* part : rocket->jointGroup.parts)
        if (part->object().name == name) parts.push_back(part);
    if (!number) return parts;
    return number > parts.size() ? std::vector<Part*>() : std::vector{parts[number - 1]};
}

// Where a tap hits it: in its middle, or else where it looks out from behind others.
std::optional<Vector2> FindSeen(const Part& part, const Camera& camera) {
    constexpr double reach = 1000, step = 8;  // metres; pixels from ring to ring around the middle
    constexpr int rings = 20;
    const Double3 middle = camera.WorldToScreen(part.transform().PointToWorld(Double3(part.centerOfMass)));
    for (int ring = 0; ring <= rings; ++ring)
        for (int i = 0; i < std::max(1, 6 * ring); ++i) {
            const double angle = 2 * pi * i / std::max(1, 6 * ring);
            const Vector2 pixel(middle.x + ring * step * std::cos(angle), middle.y + ring * step * std::sin(angle));
            const Ray ray = camera.ScreenToRay(pixel);
            const auto hit = Physics::FirstRayHit(ray.origin, ray.direction, reach, Layer::forRays);
            if (hit && hit->collider->object().GetAbove<Part>(true) == &part) return pixel;
        }
    return {};
}

std::optional<Vector2> FindPart(const std::string& text) {
    if (!GameManager::main || !GameManager::main->cameras) return {};
    for (const Part* part : PartsOfPlayer(text))
        if (const auto pixel = FindSeen(*part, *GameManager::main->worldCamera().cam)) return pixel;
    return {};
}

Task<> Break(DrivingScript&, Command command) {
    const auto parts = PartsOfPlayer(command.words[1]);
    if (parts.empty()) throw DrivingScript::Wrong(command, "the rocket has no such part");
    parts.front()->DestroyPart(DestroyReason::TerrainCollision);
    co_return;
}

Task<> TurnView(DrivingScript&, Command command) {
    const auto number = [&](std::size_t word) { return DrivingScript::Number(command, word); };
    if (!GameManager::main || !GameManager::main->cameras) throw DrivingScript::Wrong(command, "nobody flies here");
    GameCamera& camera = GameManager::main->worldCamera();
    camera.distance = number(1);
    camera.cameraHolder->transform.SetLocalRotation(FromEuler({number(2), number(3), 0}));
    co_return;
}

// Where the camera looks over the ground: degrees from north
Json Heading() {
    if (!GameManager::main || !GameManager::main->cameras) return {};
    const Double3 up = WorldView::main->viewLocation.pos.normalized(), north = Double3::ProjectOnPlane(Double3::up, up),
                  ahead = GameManager::main->worldCamera().cam->transform().forward();
    return std::atan2(Double3::Dot(ahead, Double3::Cross(up, north)), Double3::Dot(ahead, north)) / degrees;
}

AT_START {
    FlightState::Add("heading", Heading);
    DrivingScript::AddCommand({"orbit", "orbit KILOMETRES", 1, 1, Numbers, PutInOrbit});
    DrivingScript::AddCommand({"over", "over PLANET LATITUDE LONGITUDE METRES", 4, 4, {}, PutOver});
    DrivingScript::AddCommand({"throw", "throw LATITUDE LONGITUDE METRES DOWN EAST LEAN", 6, 6, Numbers, Throw});
    DrivingScript::AddCommand({"companion", "companion METRES", 1, 1, Numbers, AddCompanion});
    DrivingScript::AddCommand({"plan", "plan METRES_A_SECOND SECONDS", 2, 2, Numbers, PlanBurn});
    DrivingScript::AddCommand({"break", "break \"PART NUMBER\"", 1, 1, {}, Break});
    DrivingScript::AddCommand({"view", "view METRES HEIGHT HEADING", 3, 3, Numbers, TurnView});
    DrivingScript::AddPlaces(FindPart);
};
}
