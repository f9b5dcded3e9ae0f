// How the makings of the interface are baked.
#pragma once

#include "engine/baking/Baker.h"

// A drawing becomes a picture of eight pixels for each of its units, which is enough for all sizes on screen.
void BakeIcon(BakeJob& job);

// A drawing becomes a .png of its own size.
void BakePicture(BakeJob& job);

// A .font file names a font file of the system; that one is copied.
void BakeFont(BakeJob& job);
