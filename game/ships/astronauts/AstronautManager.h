// The roster of the open world: who there is, in which suit, and who still lives.
#pragma once

#include <memory>
#include <string>
#include <vector>

#include "engine/scene/ComponentType.h"
#include "game/ships/astronauts/AstronautRegisterEntry.h"
#include "game/ships/astronauts/figure/SuitsData.h"

struct Astronaut_EVA_Save;
struct CrewWorldSave_ReadOnly;
struct GameSave;
struct TrackerState;

enum class AstronautState { Available, CrewBuild, EVA, CrewWorld, Deceased };

class AstronautManager : public Component {
public:
    static inline Ref<AstronautManager> main;
    AstronautManager();
    ~AstronautManager() override;

    SuitsData suits;

    // Whoever holds an entry may change it, then calls SaveRegistry.
    using Entry = std::shared_ptr<AstronautRegisterEntry>;
    std::vector<Entry> astronautRegistry;
    Entry GetAstronautByName(const std::string& name) const;  // none: nobody is called so

    // Where they are
    AstronautState GetAstronautState(const std::string& name) const;
    const CrewWorldSave_ReadOnly* GetAstronautCrew(const std::string& name) const;
    const Astronaut_EVA_Save* GetAstronautEvaSave(const std::string& name) const;
    static std::string GetAstronautStateText(AstronautState state, bool choosingForSeat, const TrackerState& tracker);

    // Changes. Each one is saved at once.
    void CreateAstronaut(AstronautRegisterEntry entry);  // tells the player what is wrong with the name
    void DischargeAstronaut(const std::string& name);
    void OnAstronautSuitEdited() { SaveRegistry(); }
    bool SaveRegistry();  // false: the player was told why not

    // Whoever takes a seat or leaves it, in the building bay or in the world
    static void AddCrew(const std::string& name);
    static void ReturnCrew(const std::string& name);

    // Saves
    void LoadPersistentState_ForBuild();
    void Load(const GameSave& save);  // a flight begins
    void AddTo(GameSave& save) const;

    // Astronauts seated in the vessels of the running world, and in the building bay
    std::vector<CrewWorldSave_ReadOnly>& crew_World();
    std::vector<std::string>& crew_Build();

private:
    struct Saved;  // what the building bay knows of the world
    std::unique_ptr<Saved> saved;
    bool isRead = false;  // else the roster is empty for want of a file, and never saved
};
