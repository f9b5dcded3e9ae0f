#include "game/space/terrain/quads/paint/DetailFrame.h"

#include <gtest/gtest.h>

// A low flight over a pole: 20 km, in the steps of a fast frame.
TEST(DetailFrame, LeavesEveryStoneWhereItLies) {
    constexpr double radius = 3e5, height = 500, step = 30;
    DetailFrame frame;
    Double3 stone;
    Double2 place;
    for (int i = 0; i < 700; ++i) {
        const double angle = (i - 350) * step / radius;
        const Double3 up(std::sin(angle), std::cos(angle), 0);
        frame.MoveTo(up * (radius + height), radius);
        if (i > 0) { ASSERT_LT((frame.PlaceOf(stone) - place).magnitude(), 0.001) << i; }
        stone = up * radius;
        place = frame.PlaceOf(stone);
    }
}
