// The real planets of the game.
#pragma once

#include <filesystem>

#include "tests/SourceFolder.h"
#include "tests/game/space/planets/TestSystem.h"

inline constexpr double newWorld = 1'003'200;  // the time at which it begins
inline const std::filesystem::path planetFolder = std::filesystem::path(sourceFolder) / "content/planets";
