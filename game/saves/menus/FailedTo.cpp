/*
 * Puts the translated Failed_To before the deed, whose first letter is lowered if it is A to Z.
 */
#include "game/saves/menus/FailedTo.h"

#include "game/localisation/Loc.h"

std::string FailedTo(std::string deed) {
    if (!deed.empty() && deed[0] >= 'A' && deed[0] <= 'Z') deed[0] = char(deed[0] - 'A' + 'a');
    return Loc::Failed_To().ToString() + " " + deed;
}
