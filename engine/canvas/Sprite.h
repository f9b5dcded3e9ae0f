// A white picture to be tinted: a round shape, sharp at any size, or an icon.
#pragma once

#include <string>

class FieldList;

struct Sprite {
    enum class Shape { Box, Ring, Icon };
    Shape shape = Shape::Box;
    float radius = 0;  // of the corners, canvas units; never more than half the smaller side
    float line = 0;    // width of a ring
    std::string icon;  // the name of a file in content/icons

    static Sprite Box(float radius = 0) { return {Shape::Box, radius, 0, {}}; }
    static Sprite Ring(float radius, float line = 2) { return {Shape::Ring, radius, line, {}}; }
    static Sprite Disc() { return {Shape::Box, 1e6f, 0, {}}; }  // a pill where it is not square
    static Sprite Icon(std::string name) { return {Shape::Icon, 0, 0, std::move(name)}; }
    bool operator==(const Sprite&) const = default;
    static const FieldList& Fields();
};
