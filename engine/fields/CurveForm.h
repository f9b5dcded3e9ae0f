// Curves in files: "time,value,slope in,slope out" for each key, parted by ";".
#pragma once

#include "engine/fields/TextForms.h"
#include "engine/math/Motion.h"

template <> struct TextForm<Curve> {
    static std::string Write(const Curve& curve);
    static Curve Read(std::string_view text);
};
