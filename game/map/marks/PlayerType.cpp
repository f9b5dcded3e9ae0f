/*
 * Sorts players into kinds and names the icon for each kind.
 */
#include "game/map/marks/PlayerType.h"

#include "game/rockets/Rocket.h"

PlayerType GetPlayerType(const Player& player) {
    if (const auto* rocket = dynamic_cast<const Rocket*>(&player))
        return rocket->IsDebri() ? PlayerType::Debri : PlayerType::Rocket;
    return player.physics ? PlayerType::Astronaut : PlayerType::Flag;  // flags never move
}

const char* GetMarkIcon(PlayerType type) {
    // In the order of PlayerType, which is the index: Debri is 3 and gives "mark-debris". A new
    // kind needs its icon at the same position.
    constexpr const char* icons[] = {"mark-vessel", "mark-astronaut", "mark-flag", "mark-debris"};
    return icons[int(type)];
}
