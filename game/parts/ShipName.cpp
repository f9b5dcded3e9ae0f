#include "game/parts/ShipName.h"

#include "game/parts/SavedValues.h"

COMPONENT(ShipName)

// In quotes, since a ship without a name is docked as well.
SavedValues ShipName::Saved() {
    return {{"shipName", [this] { return kept ? '"' + *kept + '"' : ""; },
             [this](const std::string& text) {
                 kept.reset();
                 if (text.size() >= 2) kept = text.substr(1, text.size() - 2);
             }}};
}
