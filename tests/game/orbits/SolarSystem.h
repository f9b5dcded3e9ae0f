// The real planets of the game.
#pragma once

#include <filesystem>

#include "tests/game/orbits/TestSystem.h"

inline const std::filesystem::path planetFolder = std::filesystem::path(SOURCE_FOLDER) / "content/planets";
