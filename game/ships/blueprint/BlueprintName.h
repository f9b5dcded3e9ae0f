// Blueprints keep their names on disk. Those that the game brought are called something in every language.
#pragma once

#include <string>

std::string ShownBlueprintName(const std::string& name);
