/*
 * Checks what a game sees of its input from frame to frame, with a script in place of keyboard,
 * mouse, fingers and gamepads. Events from the script show after the next Input::Read, or a later
 * one when they cannot share a frame with those before them. The helpers turn the state of a frame
 * into short text, so that a test can compare a whole sequence at once. The order of the script's
 * calls between two reads is therefore part of each test.
 */
#include <gmock/gmock.h>

#include "engine/input/ScriptedInput.h"

namespace {
using testing::ElementsAre;

class InputTest : public testing::Test {
protected:
    ScriptedInput script;

    // Joins what is true of the key in this frame, each word with a space behind it. A key that is
    // pressed counts as down and held at once; one at rest gives an empty text.
    std::string KeyStates(int key) {
        std::string states;
        if (Input::WentDown(key)) states += "down ";
        if (Input::IsHeld(key)) states += "held ";
        if (Input::WentUp(key)) states += "up ";
        return states;
    }
    static std::vector<std::string> Touches() {
        // The phase is used as an index, so these words must stand in the order of its enum.
        static constexpr const char* phases[] = {"began", "moved", "stationary", "ended", "cancelled"};
        std::vector<std::string> touches;
        for (const Touch& touch : Input::touches())
            touches.push_back(std::to_string(touch.id) + " " + phases[int(touch.phase)] + " " +
                              std::to_string(int(touch.position.x)));
        return touches;
    }
};

TEST_F(InputTest, GivesEveryKeyChangeAFrameOfItsOwn) {
    for (const bool down : {true, false, true}) script.SetKey(Key::Space, down);  // all between two frames
    std::vector<std::string> frames;
    for (int i = 0; i < 4; ++i) {
        Input::Read();
        frames.push_back(KeyStates(Key::Space));
    }
    // Three changes take three frames, and the fourth shows what remains. If they were merged into
    // one, the first press and its release would be lost.
    EXPECT_THAT(frames, ElementsAre("down held ", "up ", "down held ", "held "));
}

// A slow frame must not turn a click into a drag, or into a click on something else.
TEST_F(InputTest, ClicksWhereTheMouseWas) {
    script.MoveMouse({10, 0});
    for (const bool down : {true, false}) script.SetKey(Key::MouseLeft, down);
    script.MoveMouse({500, 0});
    std::vector<int> places;
    for (int i = 0; i < 3; ++i) {
        Input::Read();
        places.push_back(int(Input::mousePosition().x));
    }
    // Press and release take a frame each, both at 10. The move came after the release and so has
    // to wait for the third frame.
    EXPECT_THAT(places, ElementsAre(10, 10, 500));
}

TEST_F(InputTest, FollowsEachFingerFromLandingToLifting) {
    script.Touch(7, {10, 0});
    script.Touch(2, {500, 0});
    script.Lift(2);
    Input::Read();
    // Finger 2 has already lifted, but a landing and a lifting cannot share a frame, so its end is
    // held back for the next one.
    EXPECT_THAT(Touches(), ElementsAre("7 began 10", "2 began 500"));
    script.Touch(7, {30, 0});
    Input::Read();
    EXPECT_THAT(Touches(), ElementsAre("7 moved 30", "2 ended 500"));
    // With true the touch ends as cancelled instead of ended. A lift brings no place, so the last
    // one, 30, stays.
    script.Lift(7, true);
    script.Touch(2, {90, 0});
    Input::Read();
    // Finger 2 was shown as ended in the frame before, so its number is free to begin again.
    EXPECT_THAT(Touches(), ElementsAre("7 cancelled 30", "2 began 90"));
    Input::Read();
    // A finger that has ended or been cancelled is listed for that one frame and then gone.
    EXPECT_THAT(Touches(), ElementsAre("2 stationary 90"));
}

TEST_F(InputTest, LetsGoOfAGamepadThatIsUnplugged) {
    script.Connect("Blue pad");
    script.SetAxis("Roll", -0.75f);
    script.SetKey(Key::Gamepad0, true);
    Input::Read();
    EXPECT_THAT(Input::gamepads(), ElementsAre("Blue pad"));
    EXPECT_FLOAT_EQ(Input::Axis("Roll"), -0.75f);
    EXPECT_TRUE(Input::IsHeld(Key::Gamepad0));
    script.Disconnect("Blue pad");
    Input::Read();
    EXPECT_TRUE(Input::gamepads().empty());
    EXPECT_EQ(Input::Axis("Roll"), 0);
    // The button was held when the pad went, so the game must still see it go up; otherwise it
    // would seem held with nothing left to release it.
    EXPECT_EQ(KeyStates(Key::Gamepad0), "up ");
}

TEST_F(InputTest, ForgetsWheelAndTypingAfterOneFrame) {
    script.TurnWheel(1);
    script.TurnWheel(0.5f);
    script.Type("Mü");
    script.Type("n");
    Input::Read();
    // Turns between two reads add up, 1 + 0.5, and typed pieces are joined in their order.
    EXPECT_EQ(Input::wheel(), 1.5f);
    EXPECT_EQ(Input::typed(), "Mün");
    Input::Read();
    EXPECT_EQ(Input::wheel(), 0);
    EXPECT_EQ(Input::typed(), "");
}

// Saved key bindings hold these numbers.
TEST_F(InputTest, KeepsTheSavedNumbersOfKeys) {
    // Add keys freely, but a number changed here would make saved bindings mean another key.
    const struct {
        const char* name;
        int number;
    } keys[] = {{"A", 97},
                {"Z", 122},
                {"Return", 13},
                {"Escape", 27},
                {"Space", 32},
                {",", 44},
                {".", 46},
                {"[", 91},
                {"]", 93},
                {"Delete", 127},
                {"Up", 273},
                {"Down", 274},
                {"Right", 275},
                {"Left", 276},
                {"F5", 286},
                {"F9", 290},
                {"KeypadEnter", 271},
                {"RightShift", 303},
                {"LeftShift", 304},
                {"LeftControl", 306},
                {"MouseLeft", 323},
                {"MouseRight", 324},
                {"Gamepad0", 330},
                {"Gamepad9", 339}};
    // Looks in both directions, so two keys listed with the same number would fail.
    for (const auto& [name, number] : keys) {
        EXPECT_EQ(Key::Find(name), number) << name;
        EXPECT_EQ(Key::Name(number), name);
    }
}
}
