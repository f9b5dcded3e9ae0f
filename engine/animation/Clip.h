// Poses, colours and opacities over time, of an object and what is below it. It holds nothing of the object:
// sampling sets every value of that moment at once, so a clip can be shown at any time, in any order.
//
//   Clip door;
//   door.rotations = {{"hinge", {{0, {0, 0, 0}}, {2, {0, 110, 0}}}}};
//   door.Sample(capsule, door.length() / 2);
#pragma once

#include "engine/graphics/Colour.h"
#include "engine/math/Double3.h"

class SceneObject;

template <class T> struct ClipKey {
    double time = 0;  // seconds
    T value{};
    FIELDS(ClipKey, time, value)
};

template <class T> struct ClipTrack {
    std::string path;              // from the sampled object: "door/handle"; "" is the object itself
    std::vector<ClipKey<T>> keys;  // by time; between them it glides
    FIELDS(ClipTrack, path, keys)
};

class Clip {
public:
    std::vector<ClipTrack<Double3>> positions, rotations, scales;  // against the parent; degrees
    std::vector<ClipTrack<Vector2>> places;                        // of interface elements, from their anchors
    std::vector<ClipTrack<Colour>> colours;                        // of pictures and texts
    std::vector<ClipTrack<float>> opacities;                       // of groups
    FIELDS(Clip, positions, rotations, scales, places, colours, opacities)

    double length() const;  // seconds
    void Sample(SceneObject& root, double time) const;
};
