// The places of the space centre where a flight can begin.
#pragma once

#include <vector>

#include "engine/scene/SceneObject.h"
#include "game/space/world/places/LaunchLocation.h"

class SpaceCenter : public Component {
public:
    Ref<SceneObject> site;  // its launch places are children, named by their id

    std::vector<LaunchLocation> launchLocationsNew() const;  // as they stand now
    LaunchLocation GetLaunchLocation(LaunchLocationId id) const;
};
