// How much of an object exists, by its distance from the view.
#pragma once

#include "engine/scene/ComponentType.h"
#include "game/space/orbits/Location.h"

class WorldLocation;

enum class PhysicsLoadState {
    Loaded_Physics,  // a body among bodies
    Loaded_Rails,    // follows its orbit, and is shown
    Unloaded         // follows its orbit unseen
};

class DistanceLoader : public Component {
public:
    Ref<WorldLocation> location;
    double loadDistance_Physics = 5000, loadDistance_Visuals = 15000;  // metres
    PhysicsLoadState state = PhysicsLoadState::Unloaded;               // written by ObjectPhysics alone

    bool IsLoaded() const { return state != PhysicsLoadState::Unloaded; }
    PhysicsLoadState GetNewState(const Location& viewLocation) const;

    FIELDS(DistanceLoader, loadDistance_Physics, loadDistance_Visuals)
};
