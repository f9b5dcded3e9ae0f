// Does what can fail for reasons outside the game: a full disk, a folder that can't be written.
// The player reads why, and the log keeps it.
#pragma once

#include <functional>

bool TryOrTell(const std::function<void()>& act);  // false when it failed
