// One of the roster: everyone who ever flew in a world.
#pragma once

#include "game/tools/paint/ColorExtended.h"

struct AstronautRegisterEntry {
    std::string astronautName, suitID;
    ColorExtended suitPrimaryColor{0, 0, 1}, suitSecondaryColor{0, 0, 1};
    bool alive = false;
    FIELDS(AstronautRegisterEntry, astronautName, suitID, suitPrimaryColor, suitSecondaryColor, alive)
};
