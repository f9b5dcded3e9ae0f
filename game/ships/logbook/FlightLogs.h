// Writes down what a vessel or an astronaut lives through: it looks again and again, and notes what has changed.
// The records lie in the branches of the world (BranchManager); most are told to whoever flies it.
#pragma once

#include "engine/scene/SceneObject.h"
#include "engine/tasks/Task.h"
#include "game/ships/logbook/LogRecord.h"
#include "game/space/world/places/LaunchLocation.h"

class Player;

class FlightLogs : public Component {
public:
    int branch = -1;  // where the records go
    const TrackerState& GetTrackerState() const;

    // How its log begins, one of these
    void NewSpawn(LaunchLocationId place);               // at a launch place
    void Load(int savedBranch);                          // from a file; a branch that is missing there begins anew
    static void OnSplit(Player& first, Player& second);  // the second one came off the first
    static void OnMerge(Player& first, Player& second);  // the second one becomes part of the first

    // At the moment they happen
    void Log_Launch();
    void Log_Docking();  // of the vessel that goes on, after the merge
    void Log_SpaceWalk();
    void Log_PlantFlag();

    void Record();  // one look; by itself every 0.75 s

    void OnStart() override;

private:
    Task<> KeepRecording();
    Player& player() const;
    TrackerState& state() const;
    void SetBranch(int id) { branch = id; }
    void AddLog(LogType type, bool isTold, std::vector<std::string> data = {});

    void SeeFirst();
    void Record_PlanetChange();
    void Record_Landed();
    void Record_Height();
    void Record_Orbit();
    void Record_Atmosphere();
    bool IsLandedNow() const;
    bool IsAtHome() const;
    AtmosphereState GetState() const;
    OrbitState GetState(bool landed) const;
};
