// How recipes of sounds and music become sound files, one for each, in a folder named like the recipes' file.
#pragma once

#include "engine/baking/Baker.h"

void BakeSounds(BakeJob& job);
void BakeMusic(BakeJob& job);
