/*
 * Looks for a place for a message beside or below the panels that cover the wanted one, and
 * compares the lower left corner found.
 */
#include "game/tools/ui/FreePlace.h"

#include <gtest/gtest.h>

TEST(FreePlace, MessagesMoveAsideNoFurtherThanTheyMust) {
    const Rect screen{0, 0, 100, 200}, wanted{30, 150, 40, 10};
    // The gap is 2 and y grows upwards. A panel ending at x = 40 moves the message to 42. One
    // ending at 70 would push it to 112, past the screen's 100, so it goes below: 130 - 2 - 10 =
    // 118.
    const struct {
        const char* name;
        std::vector<Rect> panels;
        Vector2 place;
    } cases[] = {
        {"nothing there", {{0, 0, 100, 100}}, {30, 150}},
        {"room beside it", {{0, 100, 40, 100}}, {42, 150}},
        {"too wide to pass: below", {{0, 130, 70, 70}}, {30, 118}},
        {"another one below", {{0, 130, 70, 70}, {0, 110, 100, 15}}, {30, 98}},
        {"no room at all", {{0, 0, 100, 200}}, {30, 150}},
    };
    for (const auto& [name, panels, place] : cases) {
        SCOPED_TRACE(name);
        const Rect found = FreePlace::Near(wanted, panels, screen, 2);
        EXPECT_EQ(Vector2(found.x, found.y), place);
    }
}
