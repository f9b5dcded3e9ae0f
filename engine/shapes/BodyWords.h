// The words of recipes that draw a body.
#pragma once

#include "engine/shapes/Body.h"
#include "engine/shapes/RecipeLine.h"

struct Finish {
    double bevel;
    Detail detail;
    bool forCollider = false;  // plain, with round things outside their circle
};

bool IsBodyWord(const std::string& word);
Body MakeBody(const RecipeLine& line, const Finish& finish);
