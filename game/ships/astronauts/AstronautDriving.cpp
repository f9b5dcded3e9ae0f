// What scripts can ask of an astronaut outside, and how they put one there:
//
//   astronaut Amara 3 0     # stands 3 m ahead of the player and 0 m to his right, and is the player
//   astronaut Amara 3 0 50  # 50 m above the ground there
//   push 0 5 8              # the player gets so much faster: right, up, ahead; m/s
#include <algorithm>

#include <nlohmann/json.hpp>

#include "engine/physics/Physics.h"
#include "engine/scene/AtStart.h"
#include "game/ships/astronauts/EVASpawner.h"
#include "game/ships/astronauts/JetpackThrusters.h"
#include "game/ships/astronauts/animation/AstronautAnimator.h"
#include "game/ships/logbook/FlightLogs.h"
#include "game/ships/players/PlayerController.h"
#include "game/ships/rockets/FlightState.h"
#include "game/space/planets/Planet.h"
#include "game/space/time/TimewarpManager.h"
#include "game/space/world/ObjectPhysics.h"
#include "game/space/world/WorldView.h"
#include "game/tools/driving/DrivingScript.h"

namespace {
using Command = DrivingScript::Command;

// The order decides the answer: a dead player is limp as well, yet reports as dead, and a limp one
// never reports the clip his animator last played.
const char* NameOf(const Astronaut_EVA& astronaut) {
    if (!astronaut.IsAlive()) return "Dead";
    if (astronaut.State().ragdollState == RagdollState::Ragdoll) return "Ragdoll";
    if (astronaut.State().ragdollState == RagdollState::Pickup) return "PickingUp";
    // Picked by the number of the animation state, so this list has to keep the order of that enum
    // and grow with it.
    static constexpr const char* names[] = {"Grounded", "Jumping",  "Falling",       "PickingUp",
                                            "Landing",  "Swimming", "SpaceFloating", "JumpWalk"};
    if (astronaut.animator->state.isPlantingFlag) return "PlantingFlag";
    return names[int(astronaut.animator->animationState)];
}

// Throws instead of handing back null, so the commands can use the result without a check.
Player& Flown(const Command& command) {
    Player* player = PlayerController::ActivePlayer();
    if (!player) throw DrivingScript::Wrong(command, "nobody is flown");
    return *player;
}

// Of whatever can be stood on there: a launch pad, the ground, the sea
double GroundRadius(const Location& place) {
    // The ray starts 30 m over the place and runs 300 m down, so it finds ground up to 270 m
    // below. Where it hits nothing, the terrain's computed height stands in. Over oceans the
    // result is at least sea level, which puts him on the water and not on the sea floor.
    constexpr double above = 30;  // metres
    const Double3 up = place.pos.normalized(), eye = WorldView::FromPlanet_Pos(place.pos + up * above);
    const auto hit = Physics::FirstRayHit(eye, -up, 10 * above);
    const double sea = place.planet->radius,
                 ground = hit ? WorldView::ToPlanet_Pos(hit->point).magnitude() : sea + place.GetTerrainHeight();
    return place.planet->hasOceans ? std::max(ground, sea) : ground;
}

// Over ground he stands on it, in space he floats at the player's speed.
Task<> PutOutside(DrivingScript&, Command command) {
    const Player& from = Flown(command);
    // Numbers left out count as 0, which is what makes UP optional.
    const auto number = [&](std::size_t at) {
        return command.words.size() > at ? DrivingScript::Number(command, at) : 0;
    };
    Location place = from.physics->GetLocationNow();
    place.time = TimewarpManager::WorldTime();
    const Double3 up = place.pos.normalized();
    // Ahead is the planet's y axis laid flat on the ground. Near the poles that axis points
    // straight up or down and leaves almost nothing to normalise, so the z axis serves there.
    Double3 ahead = Double3::ProjectOnPlane(Double3::up, up);
    if (!ahead.IsLongerThan(1e-3)) ahead = Double3::ProjectOnPlane(Double3::forward, up);
    ahead = ahead.normalized();
    place.pos += ahead * number(2) + Double3::Cross(up, ahead) * number(3);
    if (place.surfaceRelative) {
        place.vel = {};
        // A step along the flat plane leads away from the round planet, so only the direction is
        // kept and the distance is set anew. With UP 50 his middle ends 51.05 m over the ground.
        // In space this branch is skipped: UP has no effect and he keeps the player's velocity.
        place.pos = place.pos.normalized() * (GroundRadius(place) + 1.05 + number(4));
    }
    Astronaut_EVA* made = EVASpawner::CreateAstronaut(command.words[1], place, ToEuler(LookRotation(ahead, up)), {}, 1,
                                                      0, StationaryData::New());
    made->flightLogs->Load(-1);
    PlayerController::SetPlayer(made);
    // Gives the game a moment of real time with the new player before the script goes on.
    co_await RealSeconds(0.2);
}

// The push is given along his body's axes and turned into the world's, so the same command moves
// him elsewhere once he has turned.
Task<> Push(DrivingScript&, Command command) {
    auto* astronaut = dynamic_cast<Astronaut_EVA*>(&Flown(command));
    if (!astronaut) throw DrivingScript::Wrong(command, "no astronaut is flown");
    const Transform& body = astronaut->rb->transform();
    const Double3 push(DrivingScript::Number(command, 1), DrivingScript::Number(command, 2),
                       DrivingScript::Number(command, 3));
    astronaut->SetVelocity(astronaut->Velocity() + body.DirectionToWorld(push));
    co_await NextFrame();
}

// Registers an answer about the current player that stays empty when he isn't an astronaut, so
// scripts can ask at any time.
void AddOfAstronaut(const char* name, std::function<Json(const Astronaut_EVA&)> answer) {
    FlightState::AddOfPlayer(name, [answer](Player& player) -> Json {
        const auto* astronaut = dynamic_cast<const Astronaut_EVA*>(&player);
        return astronaut ? answer(*astronaut) : Json();
    });
}

// Runs at program start, so the commands and answers exist before a script needs them. The two
// numbers are the fewest and the most words that may follow a command's name.
AT_START {
    DrivingScript::AddCommand({"astronaut", "astronaut NAME AHEAD RIGHT [UP]", 3, 4, {}, PutOutside});
    DrivingScript::AddCommand({"push", "push RIGHT UP AHEAD", 3, 3, {}, Push});
    AddOfAstronaut("astronaut", [](const Astronaut_EVA& astronaut) { return NameOf(astronaut); });
    AddOfAstronaut("grounded", [](const Astronaut_EVA& astronaut) { return astronaut.IsGrounded(); });
    AddOfAstronaut("jetpackFuel", [](const Astronaut_EVA& astronaut) { return astronaut.jetpack->fuelPercent; });
};
}
