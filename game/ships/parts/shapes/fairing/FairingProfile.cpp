/*
 * Turns the layers and the nose that the player sets into one list of stations, from the base up.
 * A layer keeps only its own height, so places are found by summing. The pulling methods change
 * the stored values within bounds; Stations reads them later and sets the nose on the last layer,
 * scaled to its width.
 */
#include "game/ships/parts/shapes/fairing/FairingProfile.h"

#include <algorithm>
#include <cmath>
#include <glm/common.hpp>

// Counting in int lets skipLast exceed the number of layers: the loop then doesn't run and the
// result is 0.
float FairingProfile::GetHeight(int skipLast) const {
    float height = 0;
    for (int i = 0; i < int(points.size()) - skipLast; ++i) height += points[std::size_t(i)].height;
    return height;
}

namespace {
// A value below both bounds becomes the lower one, even if that is the larger.
bool Pull(float& value, float step, float lowest, float highest) {
    const float before = value;
    // std::clamp would be undefined where lowest exceeds highest, as in PullWidth with a
    // baseRadius of 0.2: the bounds are 0.5 and 0.4, and the width becomes 0.5.
    value = std::max(std::min(value + step, highest), lowest);
    return value != before;
}

// Half of a round bend each: every piece has three control points and shares the last one with the next.
std::vector<Vector2> SampleCurve(const std::vector<Vector2>& controls, std::initializer_list<int> counts) {
    std::vector<Vector2> samples;
    std::size_t first = 0;
    for (const int count : counts) {
        const Vector2 &a = controls[first], &b = controls[first + 1], &c = controls[first + 2];
        // Later pieces leave out their first sample, which the piece before has already given:
        // counts of 4 and 3 make 6 points. A count has to be at least 2, as t divides by count -
        // 1.
        for (int i = first ? 1 : 0; i < count; ++i) {
            const float t = float(i) / float(count - 1);
            samples.push_back(glm::mix(glm::mix(a, b, t), glm::mix(b, c, t), t));
        }
        first += 2;
    }
    return samples;
}
}

bool FairingProfile::PullHeight(float step) {
    if (coneMode != ConeMode::None) return Pull(coneHeight, step, TopWidth(), 2 * TopWidth() + 5);
    return !points.empty() && Pull(points.back().height, step, 0.25f, 10);
}

bool FairingProfile::PullWidth(float step) {
    return !points.empty() && Pull(points.back().width, step, 0.5f, 2 * baseRadius);
}

void FairingProfile::SetConeMode(ConeMode mode) {
    coneMode = mode;
    // Rounded to quarters: a width of 1.1 gives 2.2, times 4 is 8.8, so 9 / 4 = 2.25. A height
    // pulled before is lost.
    coneHeight = std::nearbyint(TopWidth() * 2 * 4) / 4;  // halves to even
}

std::vector<Vector2> FairingProfile::GetConeProfile(float w, bool simplified) const {
    const float c = coneHeight;
    if (coneMode == ConeMode::Rounded) {
        const std::vector<Vector2> bends = {
            {w, 0}, {w, 0.5384616f * c}, {0.2325581f * w, 0.9384615f * c}, {0.09302326f * w, c}, {0, c}};
        return simplified ? SampleCurve(bends, {4, 3}) : SampleCurve(bends, {10, 5});
    }
    std::vector<Vector2> straight = {{w, 0}};
    const std::vector<Vector2> tip = SampleCurve({{0.25f * w, 0.9f * c}, {0.12f * w, c}, {0, c}}, {simplified ? 3 : 5});
    straight.insert(straight.end(), tip.begin(), tip.end());
    return straight;
}

bool FairingProfile::GoesOnSmoothly() const {
    if (coneMode != ConeMode::Rounded || points.empty()) return false;
    const float before = points.size() > 1 ? points[points.size() - 2].width : baseRadius;
    // A width that goes from 1 to 1.02 over a height of 0.5 changes by 0.04 and counts as smooth;
    // 1.03 gives 0.06 and doesn't.
    return std::abs((points.back().width - before) / points.back().height) < 0.05f;
}

std::vector<FairingProfile::Station> FairingProfile::Stations(bool simplified) const {
    const bool hasCone = coneMode != ConeMode::None;
    std::vector<Station> stations{{baseRadius, 0}};
    float height = 0;
    for (std::size_t i = 0; i < points.size(); ++i) {
        height += points[i].height;
        const bool coneBegins = hasCone && i + 1 == points.size();  // its first point stands for this one
        if (!coneBegins) stations.push_back({points[i].width, height});
    }
    if (!hasCone) return stations;
    bool smooth = GoesOnSmoothly();
    for (const Vector2& at : GetConeProfile(TopWidth(), simplified)) {
        stations.push_back({at.x, height + at.y, wall, smooth});
        smooth = true;
    }
    return stations;
}
