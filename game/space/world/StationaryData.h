// How an object rests on the ground, so that it can be set down again when the ground is drawn finer or coarser.
#pragma once

#include "engine/fields/Fields.h"
#include "engine/fields/TextForms.h"

struct StationaryData {
    float terrainHeight = 0;  // metres, when it was set down
    Vector3 fromToUp{0};      // its turn against the slope, degrees
    int terrainMip = 0;       // quality level of the ground at that time
    bool isFromFile = false;  // the ground may have changed since; never saved

    static StationaryData New();  // has not rested anywhere yet
    bool HasRested() const { return terrainHeight != 0 || fromToUp != Vector3(0); }
    FIELDS(StationaryData, terrainHeight, fromToUp, terrainMip)
};
