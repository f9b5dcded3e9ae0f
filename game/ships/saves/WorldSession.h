// Knows which world is open. Lives in the base scene.
#pragma once

#include <memory>
#include <optional>

#include "engine/scene/ComponentType.h"
#include "engine/tasks/Task.h"
#include "game/ships/saves/WorldFolder.h"

class Planetarium;

class WorldSession : public Component {
public:
    static inline Ref<WorldSession> main;
    WorldSession();
    ~WorldSession() override;

    // The open world. Whoever changes a record writes it back through `reference`.
    bool IsInsideWorld() const { return bool(reference); }
    std::optional<WorldFolder> reference;
    WorldSettings settings;
    CheatsState& cheats = CheatsState::current;
    WorldState state;

    // A name without a folder opens as a new world. Goes on to the space centre unless it is to stay in this scene.
    // Throws when the disk refuses a file of it; then none is open.
    void EnterWorld(const std::string& name, bool stayInScene);
    void EnterFirstWorld();  // makes one when there is none; stays in the scene
    void ExitWorld();
    // Throws when the folder can't be written.
    static void CreateWorld(const std::string& name, const WorldSettings& settings = {}, const CheatsState& cheats = {},
                            const WorldState& state = {});

    // The solar system of the program, unless there is one.
    void StartPlanetarium();

    void OnStart() override;
    void OnFrame() override;

private:
    Task<> CountPlaytime();
    void NotePlayed(double seconds);
    void CloseWorld();
    std::unique_ptr<Planetarium> planetarium;
};
