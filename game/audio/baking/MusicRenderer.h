// Plays a piece of music into samples.
#pragma once

#include "game/audio/baking/MusicRecipe.h"
#include "game/audio/baking/SoundRenderer.h"

Samples RenderMusic(const MusicRecipe& piece, const Voices& voices, double rate);
