/*
 * Turns a platform's name into the value that the rest of the game asks for.
 */
#include "game/tools/core/Platform.h"

#include <stdexcept>
#include <string>

void Platform::Use(std::string_view name) {
    // Same order as PlatformType, because the index is cast to it.
    const char* names[] = {"Mobile", "Steam_PC", "Steam_SteamDeck", "Switch"};
    for (int type = 0; type < 4; ++type)
        if (name == names[type]) {
            current = PlatformType(type);
            return;
        }
    throw std::runtime_error("there is no platform \"" + std::string(name) + "\", only Mobile and Steam_PC");
}
