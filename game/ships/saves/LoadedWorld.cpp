/*
 * Holds the mark of a whole world as a component on the simulation's own object, so without a
 * simulation there is none. Remember expects a running simulation and strips the save of what now
 * flies.
 */
#include "game/ships/saves/LoadedWorld.h"

#include "engine/scene/SceneObject.h"
#include "game/ships/players/WorldSimulation.h"
#include "game/ships/saves/WorldSession.h"

COMPONENT(LoadedWorld)

LoadedWorld* LoadedWorld::OfFlight() {
    return WorldSimulation::main ? WorldSimulation::main->object().Get<LoadedWorld>() : nullptr;
}

void LoadedWorld::Remember(GameSave save) {
    save.rocketSaves.clear();  // they fly now, and all others live on as well
    save.astronauts_EVA.clear();
    save.flags.clear();
    LoadedWorld& loaded = WorldSimulation::main->object().Add<LoadedWorld>();
    loaded.rest = std::move(save);
    if (WorldSession::main && WorldSession::main->reference) loaded.world = WorldSession::main->reference->worldName;
}

void LoadedWorld::Forget() {
    // Destroyed at once, so OfFlight finds nothing right afterwards.
    if (LoadedWorld* old = OfFlight()) old->DestroyNow();
}
