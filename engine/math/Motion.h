// Values that move by themselves: smoothing, stepping, curves.
#pragma once

#include <vector>

#include "engine/math/Rotation.h"

// Critically damped: reaches the target soon, never swings past it. `speed` is kept between calls.
float SmoothDamp(float value, float target, float& speed, float smoothTime, float seconds, float maxSpeed = 1e30f);
Double3 SmoothDamp(const Double3& value, const Double3& target, Double3& speed, float smoothTime, float seconds);

double MoveTowards(double value, double target, double maxStep);
double MoveTowardsAngle(double value, double target, double maxStep);  // degrees, the short way
double DeltaAngle(double from, double to);                             // degrees, -180 to 180

// A value over time (or anything else), given at keys with their slopes. Holds the end values outside them.
struct Curve {
    struct Key {
        float time = 0, value = 0, slopeIn = 0, slopeOut = 0;
    };
    std::vector<Key> keys;  // in order of time
    float At(float time) const;
    static Curve Linear(float timeA, float valueA, float timeB, float valueB);
};

float PerlinNoise(float x, float y);  // 0 to 1, repeats every 256
