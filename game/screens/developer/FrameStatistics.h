// How smoothly the last second ran. Frame rates are counted over a quarter of a second each, frame times one by one.
#pragma once

#include <deque>

class FrameStatistics {
public:
    void AddFrame(double now, double seconds);  // every frame: the time, and how long it took
    void Restart(double now);                   // after a pause in which nobody counted

    // Frames a second; 0 before the first count
    double GetCurrentFps() const;
    double GetAverageFps() const;
    double GetMinFps() const;
    double GetLowFps(double share) const;  // mean of the slowest share, 0.01 for one in a hundred

    // Milliseconds
    double GetCurrentFrameTime() const;
    double GetAverageFrameTime() const;
    double GetMaxFrameTime() const;
    double GetFrameTimeDeviation() const;

private:
    struct Sample {
        double value, time;
    };
    static void Keep(std::deque<Sample>& samples, Sample next);
    static double Mean(const std::deque<Sample>& samples);

    std::deque<Sample> fpsSamples, frameTimeSamples;  // oldest first
    int frameCount = 0;
    double windowStart = 0;
};
