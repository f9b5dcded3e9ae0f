// Plays a piece of music into samples.
#pragma once

#include "game/tools/audio/baking/MusicRecipe.h"
#include "game/tools/audio/baking/SoundRenderer.h"

Samples RenderMusic(const MusicRecipe& piece, const Voices& voices, double rate);
