// What the shapes of one page share: materials, kits and how edges are treated (content/shapes/*.kits).
#pragma once

#include <map>

#include "engine/shapes/RecipeLine.h"
#include "engine/shapes/ShapeMaterial.h"

struct Kits {
    std::map<std::string, ShapeMaterial, std::less<>> materials;
    std::map<std::string, RecipeLine, std::less<>> kits;
    double bevel = 0;              // of edges and corners that don't say theirs
    double detail = 0.01;          // how far a drawn curve may stray from the true one
    std::vector<double> afar;      // the same for coarser copies, which are drawn where nobody sees the difference
    const Kits* others = nullptr;  // taken over with "use"

    const ShapeMaterial* Material(std::string_view name) const;  // null when there is none
    const RecipeLine* Kit(std::string_view name) const;

    void Use(const Kits& others);
    bool Take(const RecipeLine& line);  // false when the line doesn't belong to kits
};
