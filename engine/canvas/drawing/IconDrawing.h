// Icons of content/icons in any size, as sharp as if they had been drawn for it.
#pragma once

#include <string>

#include "engine/text/FontFace.h"

struct Image;

// A missing icon is logged once and shows nothing.
FontFace::Picture DrawIcon(const std::string& name, int pixels);

// An icon's file once it is baked: width, height and how much of each pixel is covered. Read in no time.
std::string PackIcon(const Image& picture);
