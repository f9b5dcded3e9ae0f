// Offers a way back after the player's vessel was lost. First form: it takes the call.
#pragma once

class Player;
enum class DestroyReason : int;

struct RevertMenu {
    static void OnPlayerDestroyed(Player&, DestroyReason) {}
};
