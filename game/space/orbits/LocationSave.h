// A place and speed in a file. The time is that of the file's world.
#pragma once

#include <string>

#include "engine/fields/Needed.h"
#include "engine/fields/TextForms.h"
#include "game/space/orbits/Location.h"

struct LocationSave {
    std::string planet;  // its code name
    Double3 position, velocity;
    bool surfaceRelative = false;

    LocationSave() = default;
    explicit LocationSave(const Location& location);
    Location ToLocation(double time) const;  // throws for a planet that there is none of

    FIELDS(LocationSave, planet, position, velocity, surfaceRelative)
    static constexpr const char* needed[] = {"planet", "position"};
};
template <> struct FieldForm<LocationSave> : NeededFields<LocationSave> {};
