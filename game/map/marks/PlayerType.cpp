#include "game/map/marks/PlayerType.h"

#include "game/rockets/Rocket.h"
#include "game/world/ObjectPhysics.h"
#include "game/world/WorldSimulation.h"

PlayerType GetPlayerType(const Player& player) {
    if (const auto* rocket = dynamic_cast<const Rocket*>(&player))
        return rocket->IsDebri() ? PlayerType::Debri : PlayerType::Rocket;
    return player.physics ? PlayerType::Astronaut : PlayerType::Flag;  // flags never move
}

const char* GetMarkIcon(PlayerType type) {
    constexpr const char* icons[] = {"mark-vessel", "mark-astronaut", "mark-flag", "mark-debris"};
    return icons[int(type)];
}

std::vector<Player*> GetAllPlayers() {
    const WorldSimulation& world = *WorldSimulation::main;
    const auto rockets = world.rockets();
    std::vector<Player*> players(rockets.begin(), rockets.end());
    for (const ObjectPhysics* body : world.physicsObjects())
        if (auto* player = body->object().Get<Player>(); player && GetPlayerType(*player) == PlayerType::Astronaut)
            players.push_back(player);
    for (Player* flag : world.flags()) players.push_back(flag);
    return players;
}
