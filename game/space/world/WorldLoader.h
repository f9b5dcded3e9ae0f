// Sets down anew what rests on ground that has changed since it was saved: at another quality of the terrain its
// heights are finer or coarser, and each version of the game may know it better. What stood there could float or sink.
#pragma once

#include "game/space/orbits/Location.h"
#include "game/space/world/StationaryData.h"

class ObjectPhysics;
class SceneObject;
class StaticObject;

struct WorldLoader {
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
    // From a file
    static StationaryData AsRead(const StationaryData& record, bool stands);
    static StationaryData AsReadOfFlag(const StationaryData& record, const Location& place);

    // Metres from the middle of what is below `holder` to its lowest point, once `up` points up
    static double ReachBelow(const SceneObject& holder, const Double3& middle, const Double3& up);
};
