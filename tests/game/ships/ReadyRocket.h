// A rocket that comes with the game, as its file in content/blueprints tells it.
#pragma once

#include <nlohmann/json.hpp>

#include "engine/files/Files.h"
#include "game/ships/blueprint/BuildSave.h"

inline BuildSave ReadyRocket(const std::string& name) {
    BuildSave build;
    BuildSave::Fields().Read(ParseJson(Files::ReadText(Files::Content() / "blueprints" / (name + ".json"))), &build);
    return build;
}
