// Opens saves over ground that may have changed since: heights are finer or coarser at another quality of the terrain,
// so what stood on the ground could float or sink. The player is asked before, and what rests is set down anew.
#pragma once

#include <functional>

#include "game/world/StationaryData.h"

class ObjectPhysics;
class StaticObject;
struct GameSave;
struct Location;

enum class HeightmapChangeChoice { Convert, OldSettings, Unchanged };

class WorldLoader {
public:
    struct Asking {
        bool isChangingScene = false;  // the caller goes to another scene anyway
        bool offersBackup = false;
    };
    using Continue = std::function<void(HeightmapChangeChoice)>;
    // Continues at once unless the quality has changed. "Cancel" never continues.
    static void CheckHeightmapChange(const GameSave& save, const Continue& onContinue, Asking asking);

    // Replaces the flight that runs. If the save can't be brought back whole, that flight is there again,
    // and the player reads why.
    static bool TryLoadIntoFlight(const GameSave& save);

    // How things rest on the ground that is there now
    static StationaryData GetStationaryData(const Location& location, const Double3& rotation,
                                            const StationaryData& before);
    static StationaryData GetStationaryData(const ObjectPhysics& object);  // as it has to be saved
    static StationaryData GetStationaryData(const StaticObject& object);

    // Sets down anew what rests on the ground and was put there at another quality. True when it was moved.
    static bool ConvertToCurrentTerrain(Location& location, Double3& rotation, StationaryData& record);
};
