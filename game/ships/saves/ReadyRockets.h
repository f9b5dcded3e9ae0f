// Rockets that players find among their blueprints: at first all of them, later the new ones. Those that a player has
// left as they came follow the game's; what he has changed or deleted stays so.
#pragma once

class ReadyRockets {
public:
    static void PutOut();
};
