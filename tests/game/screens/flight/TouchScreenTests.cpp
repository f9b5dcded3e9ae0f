#include "game/tools/core/Platform.h"
#include "game/tools/ui/screens/ScreenInputs.h"
#include "tests/engine/input/WindowEvents.h"
#include "tests/game/screens/flight/FlightScreen.h"

TEST(TouchScreen, SteersThrottlesAndPinchesAtOnce) {
    Platform::Use("Mobile");
    const glm::ivec2 size(1800, 1000);
    WindowEvents window(size);
    TestWorld world;
    Frame::services.readInput = WindowEvents::Read;
    Rocket& rocket = world.Launch("First orbit");
    MenuScreen& screen = OpenFlightScreen(world, rocket);
    ScreenInputs& background =
        world.scene.Add("World Inputs").Add<ScreenInputs>([&](ScreenInputs& made) { made.owner = screen; });
    rocket.throttle.throttlePercent = 0;
    const auto share = [&](Vector2 pixels) { return Vector2(pixels.x / 1800, 1 - pixels.y / 1000); };
    const Vector2 places[] = {{800, 500}, Canvas::Find("Throttle")->centre, Canvas::Find("Knob")->centre, {1000, 500}};
    const Vector2 pulls[] = {{-100, 0}, {0, 120}, {80, 0}, {100, 0}};
    for (int finger = 0; finger < 4; ++finger) window.Finger(SDL_FINGERDOWN, 90 + finger, share(places[finger]));
    world.Fly(0.01);
    for (int finger = 0; finger < 4; ++finger)
        window.Finger(SDL_FINGERMOTION, 90 + finger, share(places[finger] + pulls[finger]));
    world.Fly(0.01);
    EXPECT_GT(rocket.inputs->inputAxis_Direct.stick.x, 0.5f);
    EXPECT_GT(rocket.throttle.throttlePercent, 0.2f);
    ASSERT_TRUE(background.zoom);
    EXPECT_LT(background.zoom->factor, 1);

    const float throttle = rocket.throttle.throttlePercent;
    window.Finger(SDL_FINGERDOWN, 94, share(places[1]));
    world.Fly(0.01);
    window.Finger(SDL_FINGERMOTION, 94, share(places[1] + Vector2(0, 60)));
    world.Fly(0.01);
    EXPECT_EQ(rocket.throttle.throttlePercent, throttle) << "it follows the finger that holds it";
    Platform::Use("Steam_PC");
}
