// An astronaut outside, in the small world of the tests.
//
//   Outside world;
//   Astronaut_EVA& astronaut = world.PutOnGround();
//   astronaut.input.direction = {0, 0, 1};
//   world.Fly(2);
#pragma once

#include "engine/animation/Animator.h"
#include "game/ships/astronauts/AstronautManager.h"
#include "game/ships/astronauts/EVASpawner.h"
#include "game/ships/astronauts/JetpackThrusters.h"
#include "game/ships/astronauts/animation/AstronautAnimator.h"
#include "game/ships/logbook/FlightLogs.h"
#include "game/space/world/ObjectPhysics.h"
#include "tests/game/ships/saves/SavedWorld.h"

class Outside : public SavedWorld {
public:
    Outside() { Animator::Start(); }

    // Metres between his soles and the ground, and beside the middle of the pad
    Astronaut_EVA& PutOnGround(double height = 0, double aside = 0, const std::string& name = "Amara") {
        // His position is 1 m above his soles and up is -z here, hence -(1 + height). The rotation
        // of 270 degrees about x turns his own up, y, to -z.
        const Location place{time.worldTime, &earth(), true, padPosition() + Double3(aside, 0, -(1 + height)), {}};
        return Put(name, place, {270, 0, 0});
    }
    Location RoundOrbit() {
        // The speed of a circular orbit, sqrt(mass / radius), works without a gravitational
        // constant because mass already contains it.
        const double radius = earth().radius + 60000, speed = std::sqrt(earth().mass / radius);
        return {time.worldTime, &earth(), false, {0, 0, -radius}, {speed, 0, 0}};
    }
    Astronaut_EVA& PutInOrbit() { return Put("Amara", RoundOrbit(), {}); }
    Astronaut_EVA& Put(const std::string& name, const Location& place, const Double3& rotation) {
        Astronaut_EVA& made = *EVASpawner::CreateAstronaut(name, place, rotation, {}, 1, 0, StationaryData::New());
        made.flightLogs->Load(-1);
        PlayerController::SetPlayer(&made);
        // He has moved when the caller gets him: from a height he has fallen for 0.3 s, about 0.44
        // m at 9.8 m/s².
        Fly(0.3);
        return made;
    }
    // Finds him anew after a restart, when older references are dead. at throws if the world has
    // nobody.
    static Astronaut_EVA& astronaut() { return *WorldSimulation::main->astronauts().at(0); }
    static double Lean(const Astronaut_EVA& one) {  // degrees
        return AngleBetween(one.rb->transform().up(), one.location->pos);
    }
};
