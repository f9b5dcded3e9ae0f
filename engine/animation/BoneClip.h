// How a skeleton moves: turns of its bones over time. Plain data that any number of figures share.
#pragma once

#include <filesystem>
#include <memory>
#include <string>
#include <vector>

#include "engine/math/Rotation.h"

// One moment of a skeleton, in the order of its bones
struct BonePose {
    Double3 rootShift;            // of the first bone from its place at rest; metres
    std::vector<Rotation> turns;  // against the bone above
};

class BoneClip {
public:
    struct Event {
        double time = 0;  // seconds
        std::string name;
    };
    struct Track {
        std::size_t bone = 0;
        std::vector<double> times;  // seconds; between them it turns the short way, before and after they hold
        std::vector<Rotation> turns;
    };

    std::string name;
    double length = 0;  // seconds
    bool loops = false;
    std::size_t boneCount = 0;  // of the skeleton
    std::vector<Event> events;  // by time
    std::vector<Track> tracks;  // bones without one are left alone
    std::vector<double> shiftTimes;
    std::vector<Double3> shifts;  // of the first bone

    void Sample(double time, BonePose& pose) const;

    // All clips of a file; `bones` are the names of the skeleton's. Throws with file and place when it is broken.
    static std::vector<std::shared_ptr<const BoneClip>> Load(const std::filesystem::path& file,
                                                             const std::vector<std::string>& bones);
};
