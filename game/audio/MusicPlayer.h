// Plays the music of the game, a list of pieces at a time. First form: it takes every call and stays silent.
#pragma once

#include <string>

class MusicPlayer {
public:
    static void PlayMusicPlaylist(const std::string& /*playlist*/) {}  // "home", "homeReturn" ...; ends the one before
    static void PlayLaunchStarted() {}                                 // a rocket leaves its pad
};
