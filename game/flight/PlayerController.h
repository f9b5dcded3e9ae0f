// Who is flown, and the view on it. First form: what parts and players ask of it; the flight scene fills it in.
#pragma once

#include <vector>

#include "engine/math/Double3.h"
#include "engine/scene/Ref.h"

class Player;
class Rocket;

class PlayerController {
public:
    static inline Ref<Player> player;
    static Player* ActivePlayer() { return player.get(); }
    static void SetPlayer(Player* next);

    static void SetPlayerToBestControllable(const std::vector<Rocket*>&) {}
    static void SetOffset(const Vector3& /*offset*/, float /*dampingTime*/) {}  // glides there instead of jumping
    static void CreateShakeEffect(float /*strength*/, float /*seconds*/, const Double3& /*position*/) {}
};
