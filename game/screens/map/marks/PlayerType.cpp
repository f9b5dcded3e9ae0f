/*
 * Sorts players into kinds, names the icon of a kind and lists the players of the world.
 */
#include "game/screens/map/marks/PlayerType.h"

#include "game/ships/astronauts/Astronaut_EVA.h"
#include "game/ships/players/WorldSimulation.h"
#include "game/ships/rockets/Rocket.h"

PlayerType GetPlayerType(const Player& player) {
    if (const auto* rocket = dynamic_cast<const Rocket*>(&player))
        return rocket->IsDebri() ? PlayerType::Debri : PlayerType::Rocket;
    // Whatever isn't a rocket is told apart by its physics alone.
    return player.physics ? PlayerType::Astronaut : PlayerType::Flag;  // flags never move
}

const char* GetMarkIcon(PlayerType type) {
    // In the order of PlayerType, whose value is the index.
    constexpr const char* icons[] = {"mark-vessel", "mark-astronaut", "mark-flag", "mark-debris"};
    return icons[int(type)];
}

// Built anew in each call, rockets first, then astronauts, then flags; the pointers own nothing.
std::vector<Player*> GetAllPlayers() {
    const WorldSimulation& world = *WorldSimulation::main;
    std::vector<Player*> players;
    for (Rocket* rocket : world.rockets()) players.push_back(rocket);
    for (Astronaut_EVA* astronaut : world.astronauts()) players.push_back(astronaut);
    for (Player* flag : world.flags()) players.push_back(flag);
    return players;
}
