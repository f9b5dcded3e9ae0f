// The suits that astronauts can wear, in a fixed order.
#pragma once

#include <memory>
#include <string>
#include <vector>

#include "game/tools/paint/ColorExtended.h"

class Material;
class Mesh;

struct AstronautSuit {
    std::string suitID, suitDisplayName;
    ColorExtended defaultPrimaryColor, defaultSecondaryColor;
    std::shared_ptr<Material> material;

    // For the bones of AstronautFigure; from level 0, the finest, to 2. Made when first asked for.
    std::shared_ptr<Mesh> GetMesh(int level, bool withBackpack) const;
    std::string GetDisplayName() const;  // for the player, in his language
};

struct SuitsData {
    using Suit = AstronautSuit;
    std::vector<Suit> suits;

    static SuitsData Load();                           // throws when there is none
    const Suit& GetSuit(const std::string& id) const;  // an unknown one is the first, so everybody can be dressed
};
