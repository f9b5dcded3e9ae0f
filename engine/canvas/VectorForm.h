/*
 * Stores a Vector2 in JSON as a list of two numbers, x first, and reads it back as an array of
 * two.
 */
#pragma once
#include "engine/fields/Fields.h"
#include "engine/math/Double3.h"
template <> struct FieldForm<Vector2> : PlainForm<Vector2> {
    static bool Write(const Vector2& v, Json& json) { return FieldForm<std::vector<float>>::Write({v.x, v.y}, json); }
    static void Read(const Json& json, Vector2& v, RefFinder*) {
        std::array<float, 2> read;
        FieldForm<std::array<float, 2>>::Read(json, read, nullptr);
        v = {read[0], read[1]};
    }
};
