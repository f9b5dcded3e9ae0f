/*
 * Feeds made-up frame times into the statistics and checks the figures against values worked out
 * by hand.
 */
#include "game/screens/developer/FrameStatistics.h"

#include <gtest/gtest.h>

TEST(FrameStatistics, TellHowTheLastSecondRan) {
    FrameStatistics statistics;
    EXPECT_EQ(statistics.GetMinFps(), 0);
    double now = 0;
    const auto run = [&](int frames, double seconds) {
        for (int i = 0; i < frames; ++i) statistics.AddFrame(now += seconds, seconds);
    };
    run(200, 0.1);  // long ago
    run(100, 0.01);
    run(1, 0.06);
    EXPECT_EQ(statistics.GetMinFps(), 81);  // 21 frames in 0.26 s
    EXPECT_EQ(statistics.GetLowFps(0.01), 81);
    // The last second holds the 60 ms frame and 94 of 10 ms, so 95 frames of about 10.5 ms.
    EXPECT_NEAR(statistics.GetAverageFps(), 95, 2);
    EXPECT_NEAR(statistics.GetCurrentFrameTime(), 60, 1e-9);
    EXPECT_NEAR(statistics.GetMaxFrameTime(), 60, 1e-9);
    EXPECT_NEAR(statistics.GetAverageFrameTime(), 10.5, 0.1);
    EXPECT_NEAR(statistics.GetFrameTimeDeviation(), 5.1, 0.1);
}
