// Keeps what stands on the ground standing on it, when that is loaded finer or coarser than it was.
#pragma once

#include "game/orbits/Location.h"
#include "game/world/StationaryData.h"

class ObjectPhysics;

struct WorldLoader {
    // How it rests there now. Degrees, in the frame that turns with the ground. Without loaded ground: as before.
    static StationaryData GetStationaryData(const Location& location, const Double3& rotation,
                                            const StationaryData& previous);
    static StationaryData GetStationaryData(const ObjectPhysics& object);

    // True: it was moved and turned.
    static bool ConvertToCurrentTerrain(Location& location, Double3& rotation, StationaryData& record);
    static void ConvertObjectToCurrentTerrain(ObjectPhysics& object);

    // The level of worlds that were saved when planets were smooth outside their launch site.
    static constexpr int smoothPlanet = -1;
    static StationaryData MarkIfFromSmoothPlanet(const StationaryData& record);
};
