// How astronauts are built and how they move, as content/astronauts/astronaut.json says.
#pragma once

#include <map>
#include <string>
#include <vector>

#include "engine/math/Double3.h"
#include "engine/math/Motion.h"

struct AstronautDesign {
    struct Bone {
        std::string name, parent;
        Double3 joint;  // in the upright figure
    };
    struct Body {  // of the ragdoll: an upright capsule
        std::string bone;
        double mass = 0, from = 0, to = 0, radius = 0;  // tonnes; metres above the soles
        Double3 lowest, highest;                        // degrees
    };
    struct Nozzle {
        Double3 place, exhaust;  // from the soles
    };
    struct Seat {
        Double3 place;  // of the figure's origin, within the part
        double heading = 0;
    };
    struct Suit {
        std::string suitID, suitDisplayName;
        std::string defaultPrimaryColor, defaultSecondaryColor;  // "#F4EFE4"
    };
    struct Pose {
        Double3 rootShift;
        std::map<std::string, Double3> turns;  // by bone, degrees
    };

    std::vector<Bone> bones;
    std::vector<Body> ragdoll;
    std::vector<Suit> suits;
    std::vector<std::string> jetpackAvatarMask;
    std::vector<Nozzle> jetpackNozzles;
    Curve walkSpeed, jumpVelocity, swimmingSpeed;  // by gravity / 9.8
    double walkJumpVelocity = 0;
    std::map<std::string, Pose, std::less<>> poses;
    std::map<std::string, std::vector<Seat>, std::less<>> seats;  // by the shape of the part
    struct {
        std::string bone;
        Double3 at, turn;
    } flagInHand;
    std::vector<std::string> firstCrew, names;

    static const AstronautDesign& Get();
};
