/*
 * Gathers frame rates and frame times into two lists that reach back one second, and works out its
 * figures from them when asked. AddFrame feeds both lists, while Keep drops what has grown too
 * old. All figures are 0 as long as their list is empty.
 */
#include "game/screens/developer/FrameStatistics.h"

#include <algorithm>
#include <cmath>
#include <vector>

// Begins a new count but keeps the samples gathered so far.
void FrameStatistics::Restart(double now) {
    frameCount = 0;
    windowStart = now;
}

void FrameStatistics::AddFrame(double now, double seconds) {
    constexpr double window = 0.25;
    ++frameCount;
    if (const double counted = now - windowStart; counted > window) {
        // Divides by the time that really passed, not by the nominal window: 15 frames in 0.26 s
        // give 57.7, kept as 58.
        Keep(fpsSamples, {std::nearbyint(frameCount / counted), now});
        Restart(now);
    }
    Keep(frameTimeSamples, {seconds * 1000, now});
}

void FrameStatistics::Keep(std::deque<Sample>& samples, Sample next) {
    constexpr double memory = 1;  // seconds
    // The new sample has an age of 0, so the loop stops at it at the latest and never empties the
    // list.
    samples.push_back(next);
    while (next.time - samples.front().time > memory) samples.pop_front();
}

double FrameStatistics::Mean(const std::deque<Sample>& samples) {
    double sum = 0;
    for (const Sample& sample : samples) sum += sample.value;
    return samples.empty() ? 0 : sum / double(samples.size());
}

double FrameStatistics::GetCurrentFps() const { return fpsSamples.empty() ? 0 : fpsSamples.back().value; }
double FrameStatistics::GetAverageFps() const { return Mean(fpsSamples); }
double FrameStatistics::GetMinFps() const { return GetLowFps(0); }

double FrameStatistics::GetLowFps(double share) const {
    if (fpsSamples.empty()) return 0;
    std::vector<double> rates;
    for (const Sample& sample : fpsSamples) rates.push_back(sample.value);
    std::sort(rates.begin(), rates.end());
    // At least one sample counts, which is why a share of 0 gives the minimum. The share must not
    // exceed 1, or the loop would read past the end.
    const int count = std::max(int(std::nearbyint(double(rates.size()) * share)), 1);
    double sum = 0;
    for (int i = 0; i < count; ++i) sum += rates[i];
    return sum / count;
}

double FrameStatistics::GetCurrentFrameTime() const {
    return frameTimeSamples.empty() ? 0 : frameTimeSamples.back().value;
}
double FrameStatistics::GetAverageFrameTime() const { return Mean(frameTimeSamples); }

double FrameStatistics::GetMaxFrameTime() const {
    double longest = 0;
    for (const Sample& sample : frameTimeSamples) longest = std::max(longest, sample.value);
    return longest;
}

// The root of the mean squared distance from the average: 10 and 20 ms have a mean of 15 and a
// deviation of 5.
double FrameStatistics::GetFrameTimeDeviation() const {
    const double mean = GetAverageFrameTime();
    double squares = 0;
    for (const Sample& sample : frameTimeSamples) squares += (sample.value - mean) * (sample.value - mean);
    return frameTimeSamples.empty() ? 0 : std::sqrt(squares / double(frameTimeSamples.size()));
}
