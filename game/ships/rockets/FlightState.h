// What scripts can ask of a flight, beside what any scene answers. Rooms add answers in files of their own.
#pragma once

#include <functional>

#include "engine/fields/Json.h"
#include "game/tools/driving/DrivingScript.h"

class Player;
class Rocket;

namespace FlightState {
// Asked while a flight runs; the others only while there is a player, or while that is a rocket.
void Add(const char* name, std::function<Json()> answer);
void AddOfPlayer(const char* name, std::function<Json(Player&)> answer);
void AddOfRocket(const char* name, std::function<Json(Rocket&)> answer);

Rocket& Flown(const DrivingScript::Command& command);  // for those that need one: fails when none is flown
}
