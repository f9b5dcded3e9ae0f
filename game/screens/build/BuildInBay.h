// Between a blueprint and the building bay.
#pragma once

#include <exception>

#include "game/ships/blueprint/BuildSave.h"

namespace BuildInBay {
// What lies there now, under that name
BuildSave Create(const std::optional<std::string>& saveName);
// Throws when the record is broken or names a part that this game lacks.
void CheckForBay(const BuildSave& save);
// Takes the place of what lies there. Checks first: when that throws, the bay is as it was.
void Load(const BuildSave& save);
// Why that failed, in the player's language; the problem itself belongs in the log.
std::string ReasonFor(const std::exception& problem);
}
