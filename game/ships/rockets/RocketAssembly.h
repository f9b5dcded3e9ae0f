// The only road by which rockets come into being, split, join and end.
#pragma once

#include <functional>

#include "game/ships/blueprint/BuildSave.h"
#include "game/ships/rockets/JointGroup.h"
#include "game/space/world/ObjectPhysics.h"
#include "game/space/world/places/LaunchLocation.h"

enum class Crew : int;

class RocketAssembly {
public:
    // Every tree of the blueprint that doesn't wait aside stands up as a rocket at the launch location.
    // Returns the one to fly, or none. A broken blueprint throws before anything is built.
    static Rocket* CreateRocketFromBlueprint(const BuildSave& save, const LaunchLocation& launch);

    // A piece that came off: it flies on as it flew, where it was.
    static Rocket& CreateSplitRocket(JointGroup group, Rocket& parent);
    // `b` becomes part of `a` through a new joint.
    static void MergeRockets(Rocket& a, Part& partA, Rocket& b, Part& partB, const std::string& magnetA,
                             const std::string& magnetB);
    static void DestroyRocket(Rocket& rocket, DestroyReason reason, Crew crew);

    // What all of these share. The parts stand where they are to be.
    struct Plan {
        std::string name;
        JointGroup group;
        Rotation rotation = NoRotation();  // of the rocket's frame, in the scene
        Double3 angularVelocity;
        PhysicsLoadState state = PhysicsLoadState::Loaded_Physics;
        StationaryData stationaryData;
        std::function<Location(const Rocket&)> location;  // asked when the rocket knows its centre of mass
        std::optional<Double3> savedRotation{};           // degrees in the location's frame; else that of the scene
    };
    static Rocket& AssembleRocket(Plan plan);

private:
    static void RenumberSymmetryGroups(const Rocket& a, const Rocket& b);
};
