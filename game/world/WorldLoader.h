// Opens saves over ground that may have changed since: at another quality of the terrain its heights are finer or
// coarser, so what stood there could float or sink. The player is asked before, and what rests is set down anew.
//
// The ground's part is in WorldLoader.cpp, the rest in game/saves/OpeningSaves.cpp.
#pragma once

#include <functional>

#include "game/orbits/Location.h"
#include "game/world/StationaryData.h"

class ObjectPhysics;
class StaticObject;
struct GameSave;

enum class HeightmapChangeChoice { Convert, OldSettings, Unchanged };

struct WorldLoader {
    // Opening saves
    struct Asking {
        bool isChangingScene = false;  // the caller goes to another scene anyway
        bool offersBackup = false;
    };
    using Continue = std::function<void(HeightmapChangeChoice)>;
    // Continues at once unless the quality has changed. "Cancel" never continues.
    static void CheckHeightmapChange(const GameSave& save, const Continue& onContinue, Asking asking);
    // Replaces the flight that runs. If the save can't be brought back whole, that flight is there again, and the
    // player reads why.
    static bool TryLoadIntoFlight(const GameSave& save);

    // How it rests there now. Degrees, in the frame that turns with the ground. Without loaded ground: as before.
    static StationaryData GetStationaryData(const Location& location, const Double3& rotation,
                                            const StationaryData& previous);
    // As they have to be saved: what hasn't been set down anew yet keeps its record.
    static StationaryData GetStationaryData(const ObjectPhysics& object);
    static StationaryData GetStationaryData(const StaticObject& object);

    // True: it was moved and turned.
    static bool ConvertToCurrentTerrain(Location& location, Double3& rotation, StationaryData& record);
    static void ConvertObjectToCurrentTerrain(ObjectPhysics& object);  // nothing happens to what flies

    // The level of worlds that were saved when planets were smooth outside their launch site.
    static constexpr int smoothPlanet = -1;
    static StationaryData MarkIfFromSmoothPlanet(const StationaryData& record);
};
