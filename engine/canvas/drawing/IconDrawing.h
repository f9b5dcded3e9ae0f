// Icons of content/icons in any size, as sharp as if they had been drawn for it.
#pragma once

#include <string>

#include "engine/text/FontFace.h"

FontFace::Picture DrawIcon(const std::string& name, int pixels);
