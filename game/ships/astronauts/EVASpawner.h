// Puts astronauts and flags into the world and takes them out again.
#pragma once

#include "game/ships/astronauts/Astronaut_EVA.h"
#include "game/space/world/StationaryData.h"

class Flag;

struct EVASpawner {
    // Angles in degrees, radians a second, both in the frame of the location. Fuel is the share of a full jetpack.
    // Whoever isn't in the roster joins it.
    static Astronaut_EVA* CreateAstronaut(const std::string& name, const Location& location, const Double3& rotation,
                                          const Double3& angularVelocity, double fuel, float temperature,
                                          const StationaryData& stationaryData, EVA_State state = {});
    // `died`: the roster remembers it, and who flew him is offered a way back. Else he is home, or has gone aboard.
    static void DestroyAstronaut(Player& astronaut, bool died);

    // Flags. They stand in the ground.
    static Flag& CreateFlag(const std::string& name, const Location& location, const Vector3& rotation,
                            const StationaryData& stationaryData);
    static void TryPlantFlag();  // the astronaut who is the player; tells him when he can't
    static void SpawnFlagAtAstronaut(Astronaut_EVA& astronaut);
};
