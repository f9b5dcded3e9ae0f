/*
 * Moves values towards targets, with a damped spring or in limited steps, reads curves between
 * keys and makes smooth noise. The caller keeps the state: SmoothDamp needs the same speed
 * variable back at every call, as it reads and rewrites it. Only the noise has a table of its own,
 * made at first use.
 */
#include "engine/math/Motion.h"

#include <algorithm>
#include <array>

float SmoothDamp(float value, float target, float& speed, float smoothTime, float seconds, float maxSpeed) {
    if (seconds <= 0) return value;
    smoothTime = std::max(0.0001f, smoothTime);
    const float omega = 2 / smoothTime, x = omega * seconds;
    // Comes close to e to the power -x without calling exp: x = 1 gives 1 / 2.715 = 0.368. It
    // stays between 0 and 1 for long frames too, so the spring can't blow up.
    const float decay = 1 / (1 + x + 0.48f * x * x + 0.235f * x * x * x);
    const float reach = maxSpeed * smoothTime;
    // Limits the speed by bringing the goal nearer when the target is far away.
    const float change = std::clamp(value - target, -reach, reach);
    const float goal = value - change;
    const float push = (speed + omega * change) * seconds;
    speed = (speed - omega * push) * decay;
    float next = goal + (change + push) * decay;
    // Both sides agree when the step has crossed the target: from 0 to 10, a next of 10.2 is set
    // to 10 and the speed to 0.
    if ((target - value > 0) == (next > target)) {  // it would swing past
        next = target;
        speed = 0;
    }
    return next;
}

// Each axis has its own spring. The places pass through floats, so large ones lose their fine
// digits.
Double3 SmoothDamp(const Double3& value, const Double3& target, Double3& speed, float smoothTime, float seconds) {
    Double3 next;
    for (double Double3::*axis : {&Double3::x, &Double3::y, &Double3::z}) {
        float change = float(speed.*axis);
        next.*axis = SmoothDamp(float(value.*axis), float(target.*axis), change, smoothTime, seconds);
        speed.*axis = change;
    }
    return next;
}

double MoveTowards(double value, double target, double maxStep) {
    // The last step lands exactly on the target: with steps of 2, 3 goes to 5 on its way to 10,
    // and 9 goes to 10.
    return std::abs(target - value) <= maxStep ? target : value + std::copysign(maxStep, target - value);
}

double DeltaAngle(double from, double to) {
    // The short way round, within -180 to 180: from 350 to 10, fmod leaves -340, and adding 360
    // makes it 20.
    double delta = std::fmod(to - from, 360);
    if (delta > 180) delta -= 360;
    if (delta < -180) delta += 360;
    return delta;
}

double MoveTowardsAngle(double value, double target, double maxStep) {
    const double delta = DeltaAngle(value, target);
    // The result isn't wrapped: 350 towards 10 in steps of 20 or more gives 10, in steps of 15 it
    // gives 365.
    return std::abs(delta) <= maxStep ? target : value + std::copysign(maxStep, delta);
}

float Curve::At(float time) const {
    // No keys give 0, and outside the keys the first or last value holds.
    if (keys.empty()) return 0;
    if (time <= keys.front().time) return keys.front().value;
    if (time >= keys.back().time) return keys.back().value;
    const auto after =
        std::upper_bound(keys.begin(), keys.end(), time, [](float t, const Key& key) { return t < key.time; });
    // Keys must be sorted by time. The returns above ensure a key on either side, and a.time <=
    // time < b.time keeps the span above zero.
    const Key &b = *after, &a = *(after - 1);
    const float span = b.time - a.time, t = (time - a.time) / span, t2 = t * t, t3 = t2 * t;
    // A cubic through both values with both slopes; the span turns slopes per unit of time into
    // slopes per t. Values 0 and 1 with flat slopes give 0.5 halfway.
    return (2 * t3 - 3 * t2 + 1) * a.value + (t3 - 2 * t2 + t) * span * a.slopeOut + (3 * t2 - 2 * t3) * b.value +
           (t3 - t2) * span * b.slopeIn;
}

Curve Curve::Linear(float timeA, float valueA, float timeB, float valueB) {
    // Equal slopes at both ends make the cubic a straight line. The two times must differ.
    const float slope = (valueB - valueA) / (timeB - timeA);
    return {{{timeA, valueA, slope, slope}, {timeB, valueB, slope, slope}}};
}

namespace {
// A shuffled table of 0 to 255, made once from a fixed seed so that noise is the same everywhere.
const std::array<std::uint8_t, 512>& Shuffled() {
    static const auto table = [] {
        std::array<std::uint8_t, 512> made{};
        for (int i = 0; i < 256; ++i) made[i] = std::uint8_t(i);
        std::uint32_t seed = 20261231;
        for (int i = 255; i > 0; --i) {
            seed = seed * 1664525u + 1013904223u;
            // Swapping keeps each number in the table exactly once. Any change to the seed, the
            // factors or the order changes all noise.
            std::swap(made[i], made[(seed >> 16) % (i + 1)]);
        }
        // The second copy saves wrapping: the highest index that PerlinNoise asks for is 255 + 255
        // + 1 = 511.
        std::copy_n(made.begin(), 256, made.begin() + 256);
        return made;
    }();
    return table;
}
// Three bits of the hash choose one of eight slopes: 0 gives x + y / 2, 5 gives x / 2 - y.
float Corner(int hash, float x, float y) {
    const float u = hash & 4 ? y : x, v = hash & 4 ? x : y;
    return (hash & 1 ? -u : u) + (hash & 2 ? -0.5f * v : 0.5f * v);
}
}

float PerlinNoise(float x, float y) {
    const auto& p = Shuffled();
    const float floorX = std::floor(x), floorY = std::floor(y);
    // Wraps negative cells as well, -1 to 255, so the noise repeats every 256.
    const int ix = int(std::int64_t(floorX) & 255), iy = int(std::int64_t(floorY) & 255);
    const float fx = x - floorX, fy = y - floorY;
    // Flat at 0 and 1, so that neighbouring cells join without a crease.
    const auto fade = [](float t) { return t * t * t * (t * (t * 6 - 15) + 10); };
    const auto mix = [](float a, float b, float t) { return a + (b - a) * t; };
    const int a = p[ix] + iy, b = p[ix + 1] + iy;
    const float value = mix(mix(Corner(p[a], fx, fy), Corner(p[b], fx - 1, fy), fade(fx)),
                            mix(Corner(p[a + 1], fx, fy - 1), Corner(p[b + 1], fx - 1, fy - 1), fade(fx)), fade(fy));
    // Brings the value around 0.5 and into 0 to 1. At whole coordinates the corner gives 0, so the
    // result there is exactly 0.5.
    return std::clamp(0.5f + value / 1.5f, 0.0f, 1.0f);
}
