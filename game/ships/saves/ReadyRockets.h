// Rockets that a new player finds among the blueprints. Who deletes one has deleted it.
#pragma once

class ReadyRockets {
public:
    static void PutOutForNewPlayers();  // when there is no folder of blueprints yet
};
