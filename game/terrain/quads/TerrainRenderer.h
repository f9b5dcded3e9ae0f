// The ground of one planet as it is seen, finer the nearer it is. First form: none is made.
#pragma once

#include "engine/math/Double3.h"
#include "engine/scene/ComponentType.h"
#include "engine/tasks/Task.h"

class TerrainRenderer : public Component {
public:
    void SetViewPosition(const Double3& /*fromCentre*/) {}  // metres, turning with the ground
    Task<> SyncLoad() { co_return; }                        // until all that is seen from there is drawn
    void DestroyTerrain() {}
};
