/*
 * Runs small driving scripts against a test scene and checks the keys they press, the values they
 * wait for and the messages they give for mistakes. Values reach a script through functions
 * registered under a name in GameState. The clock moves only through the frames that are run here,
 * so waits take no real time.
 */
#include "game/tools/driving/DrivingScript.h"

#include <nlohmann/json.hpp>

#include "engine/input/Input.h"
#include "game/tools/driving/GameState.h"
#include "tests/engine/TestScene.h"

namespace {
class DrivingScriptTest : public SceneTest {
protected:
    // Runs the script to its end and tells whether it succeeded. The 600 frames are 10 seconds; a
    // script still running by then fails the test. The counts of W add up over several calls
    // within one test.
    bool Play(const char* text, int frames = 600) {
        // Frames have to read the input themselves, or the keys that the script presses would not
        // show up in Input.
        Frame::services.readInput = Input::Read;
        DrivingScript script("test", text);
        script.Start(1920, 1080);
        for (int i = 0; i < frames && script.IsRunning(); ++i) {
            Frame::Run(1 / 60.0);
            pressed += Input::WentDown('w');
            if (Input::IsHeld('w')) held += Clock::unscaledFrameStep;
        }
        EXPECT_FALSE(script.IsRunning());
        return !script.failed();
    }
    int pressed = 0;
    double held = 0;
};
}

TEST_F(DrivingScriptTest, PressesKeysAndWaitsForValues) {
    GameState::Add("altitude", [](Json& answer) { answer = Clock::unscaledTime * 1000; });
    EXPECT_TRUE(Play("hold W 0.5  # half a second\n\nuntil altitude > 1000 5\nkey W"));
    // Once for the hold and once for the single key, whose short press also explains the extra
    // time in held.
    EXPECT_EQ(pressed, 2);
    EXPECT_NEAR(held, 0.55, 0.06);
    // The altitude never falls below 0, so the wait gives up after half a second and the key after
    // it is not pressed.
    EXPECT_FALSE(Play("until altitude < 0 0.5\nkey W"));
    EXPECT_EQ(pressed, 2);
}

TEST_F(DrivingScriptTest, WaitsForTheLowestValue) {
    // Falls to 0 at 2 seconds and grows from then on, so the script should end just after the
    // turn.
    GameState::Add("height", [](Json& answer) { answer = std::abs(2 - Clock::unscaledTime); });
    EXPECT_TRUE(Play("until height rises 5"));
    EXPECT_NEAR(Clock::unscaledTime, 2, 0.1);
}

TEST_F(DrivingScriptTest, MistakesNameTheirLine) {
    const struct {
        const char *script, *message;
    } cases[] = {
        {"wait 1\nfly", "line 2: fly: there is no such command"},
        {"key Launch", "line 1: key Launch: there is no key \"Launch\""},
        {"\n\nwait long", "line 3: wait long: \"long\" is no number"},
        {"tap \"Launch", "line 1: tap \"Launch: a closing \" is missing"},
        {"until altitude 5", "line 1: until altitude 5: it goes until VALUE [< | > | =] WANTED SECONDS"},
    };
    // Parsing alone has to find the mistakes, before a key is pressed. Without the added failure a
    // script that is wrongly accepted would pass.
    for (const auto& [script, message] : cases) {
        try {
            DrivingScript::Parse(script);
            ADD_FAILURE() << script;
        } catch (const std::exception& error) { EXPECT_STREQ(error.what(), message); }
    }
}
