// A sound, known by its name in content/sound/sounds.txt. No name, no sound.
#pragma once

#include "engine/fields/Fields.h"

struct AudioClip {
    std::string name;
};

template <> struct TextForm<AudioClip> {
    static std::string Write(const AudioClip& clip) { return clip.name; }
    static AudioClip Read(std::string_view name) { return {std::string(name)}; }
};
