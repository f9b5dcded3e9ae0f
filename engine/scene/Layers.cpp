/*
 * Turns layer names into numbers and bit masks; the names stand in the order of the enum, so a
 * name's index is its layer.
 */
#include "engine/scene/Layers.h"

namespace Layer {
int Find(std::string_view name) {
    static constexpr std::string_view names[] = {"Default",       "Terrain Collider", "UI",  "Part Icon",  "Interior",
                                                 "Collider Mesh", "Scaled",           "Map", "Ignore Rays"};
    for (int i = 0; i < int(std::size(names)); ++i)
        if (names[i] == name) return i;
    return -1;
}
int Mask(std::string_view name) {
    const int layer = Find(name);
    return layer < 0 ? 0 : Mask(layer);
}
}
