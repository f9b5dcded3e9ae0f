/*
 * Checks how SDL's finger events become touches. Fingers get small numbers in place of SDL's own,
 * and places turn from shares of the window, counted from the upper left, into pixels counted from
 * the lower left. Each test pushes events, reads a frame and compares touches as text.
 */
#include "engine/input/WindowInput.h"

#include <SDL.h>
#include <gmock/gmock.h>

#include "tests/engine/input/WindowEvents.h"

namespace {
using testing::ElementsAre;

std::vector<std::string> Fingers() {
    std::vector<std::string> fingers;
    for (const Touch& touch : Input::touches()) {
        const char* phases[] = {"began", "moved", "stationary", "ended", "cancelled"};
        fingers.push_back(std::to_string(touch.id) + " " + phases[int(touch.phase)] + " " +
                          std::to_string(int(touch.position.x)) + "," + std::to_string(int(touch.position.y)));
    }
    return fingers;
}

TEST(WindowInput, CountsTheFingersOnTheScreenFromZero) {
    WindowEvents window({1000, 500});
    window.Finger(SDL_FINGERDOWN, 70001, {0.1f, 0.2f});
    window.Finger(SDL_FINGERDOWN, 70002, {0.5f, 0.5f});
    window.Read();
    // 0.1 of 1000 is 100 across. Heights are turned over: (1 - 0.2) * 500 = 400.
    EXPECT_THAT(Fingers(), ElementsAre("0 began 100,400", "1 began 500,250"));
    EXPECT_FALSE(Input::IsHeld(Key::MouseLeft));
    window.Finger(SDL_FINGERUP, 70001, {0, 0});
    window.Finger(SDL_FINGERMOTION, 70002, {0.6f, 1.2f});  // beyond the lower edge
    window.Read();
    // The place sent with the lifting is ignored and the last one kept. A finger beyond the edge
    // is not held back at it: (1 - 1.2) * 500 = -100.
    EXPECT_THAT(Fingers(), ElementsAre("0 ended 100,400", "1 moved 600,-100"));
    window.Finger(SDL_FINGERDOWN, 70003, {0.3f, 0.2f});
    window.Read();
    // The new finger takes 0, free since the first one lifted, but comes last in the list, which
    // follows the order of landing.
    EXPECT_THAT(Fingers(), ElementsAre("1 stationary 600,-100", "0 began 300,400"));
}

TEST(WindowInput, LetsGoOfFingersWhenTheWindowLosesTheFocus) {
    WindowEvents window({1000, 500});
    for (int i = 0; i < 12; ++i) window.Finger(SDL_FINGERDOWN, i, {0.1f, 0.2f});
    window.Read();
    EXPECT_EQ(Input::touches().size(), 12u);
    window.LoseFocus();
    window.Finger(SDL_FINGERMOTION, 3, {0.4f, 0.2f});
    window.Read();
    // The move came after the loss of focus, so it must neither revive the finger nor shift it
    // from 100 to 400.
    EXPECT_EQ(Fingers()[3], "3 cancelled 100,400");
    window.Read();
    EXPECT_TRUE(Input::touches().empty());
}
}
