// The suits that astronauts can wear, from content. First form: a single plain one.
#pragma once

#include <string>
#include <vector>

#include "game/paint/ColorExtended.h"

struct SuitsData {
    struct Suit {
        std::string suitID, suitDisplayName;
        ColorExtended defaultPrimaryColor{0, 0, 1}, defaultSecondaryColor{0, 0, 1};
    };
    std::vector<Suit> suits{Suit{}};

    // An unknown name means the first one, so everybody can be dressed.
    const Suit& GetSuit(const std::string& id) const {
        for (const Suit& suit : suits)
            if (suit.suitID == id) return suit;
        return suits.front();
    }
};
