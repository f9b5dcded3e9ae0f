// What the game was asked for on the command line.
#pragma once

#include <string>
#include <vector>

struct Options {
    std::string drive;      // script file that plays the game
    std::string scene;      // where to begin; empty: the usual road
    std::string data;       // storage folder in place of the player's own
    std::string platform;   // layout: "Steam_PC" (also the default) or "Mobile"
    bool headless = false;  // no window: as fast as it can, every frame 1/60 s
    bool help = false;
    bool hasSize = false;  // asked for: then the settings don't change it at the start
    int width = 1920, height = 1080;

    // Throws with the words to show the player.
    static Options Parse(const std::vector<std::string>& words);
    static const char* Help();
};
