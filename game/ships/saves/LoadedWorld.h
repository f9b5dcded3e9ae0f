// Marks a flight world that was brought back whole: only such a world is ever saved.
// Keeps those records of its save that belong to nobody in the flight yet.
#pragma once

#include "engine/scene/ComponentType.h"
#include "game/ships/saves/GameSave.h"

class LoadedWorld : public Component {
public:
    std::string world;  // whose flight this is
    GameSave rest;

    static LoadedWorld* OfFlight();  // none while a world is on its way, or where none runs
    static void Remember(GameSave save);
    static void Forget();
};
