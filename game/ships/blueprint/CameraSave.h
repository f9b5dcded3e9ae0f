// How a camera stood, in a file. Degrees and metres.
#pragma once

#include "engine/fields/Fields.h"
#include "engine/fields/TextForms.h"

struct CameraSave {
    Vector3 rotation{0};
    float distance = 0;
    FIELDS(CameraSave, rotation, distance)
};
