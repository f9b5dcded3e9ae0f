/*
 * Plays the flight screen as a mobile device would show it, once with several fingers at a time
 * and once with a planned burn and a target on screen. Input is queued first and takes effect when
 * the world next flies, so each step is followed by a short flight before anything is checked. The
 * platform is shared by the whole program, which is why each test sets it before building its
 * world and puts it back at the end.
 */
#include "engine/input/ScriptedInput.h"
#include "game/space/planning/Navigation.h"
#include "game/space/world/ObjectPhysics.h"
#include "game/tools/core/Platform.h"
#include "game/tools/settings/Settings.h"
#include "game/tools/ui/FreePlace.h"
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
    // Finger events carry fractions of the window with y running down, while these places are
    // pixels with y running up. A pull of 120 pixels upwards therefore lowers the fraction by
    // 0.12.
    const auto share = [&](Vector2 pixels) { return Vector2(pixels.x / 1800, 1 - pixels.y / 1000); };
    const Vector2 places[] = {{800, 500}, Canvas::Find("Throttle")->centre, Canvas::Find("Knob")->centre, {1000, 500}};
    const Vector2 pulls[] = {{-100, 0}, {0, 120}, {80, 0}, {100, 0}};
    // Fingers 0 and 3 land on open ground, 200 pixels apart, and are pulled to 400 apart, which
    // must give a zoom factor below 1. The throttle and knob fingers come down between them and
    // must not be taken for part of the pinch.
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
    // Finger 91 has not been lifted, so this is a second finger on a throttle already held.
    window.Finger(SDL_FINGERDOWN, 94, share(places[1]));
    world.Fly(0.01);
    window.Finger(SDL_FINGERMOTION, 94, share(places[1] + Vector2(0, 60)));
    world.Fly(0.01);
    EXPECT_EQ(rocket.throttle.throttlePercent, throttle) << "it follows the finger that holds it";
    Platform::Use("Steam_PC");
}

TEST(TouchScreen, TheTargetsNameCoversNothingBelowABurn) {
    Platform::Use("Mobile");
    TestWorld world;
    ScriptedInput script;
    script.Resize(1560, 720);
    Frame::services.readInput = Input::Read;
    Navigation navigation;
    Rocket& rocket = world.Launch("First orbit");
    OpenFlightScreen(world, rocket);
    // No gravitational constant appears, so mass must already include it for this to be the speed
    // of a circular orbit.
    const double radius = world.earth().radius + 60e3, speed = std::sqrt(world.earth().mass / radius);
    rocket.physics->SetLocationAndState({0, &world.earth(), false, {radius, 0, 0}, {0, 0, speed}}, {}, {},
                                        PhysicsLoadState::Loaded_Rails);
    // The node is put on the first orbit of the trajectory, so the rocket must have its orbital
    // state before this.
    rocket.maneuvers.InsertNode(rocket.GetTrajectory().orbits.front(), 300, nullptr);
    navigation.SetTarget(&world.earth());
    GeneralSettings settings;
    for (const float scale : {1.0f, 1.2f}) {
        settings.uiScale = scale;
        settings.ApplyUIScale();
        // The new scale needs a flown step before the label's rectangle is read.
        world.Fly(0.1);
        const SceneObject& name = *Canvas::Find("Target")->element;
        const Rect place = name.Get<RectTransform>()->WorldRect();
        EXPECT_TRUE(FreePlace::IsFree(place, FreePlace::Panels(*world.scene.FindRoot("Canvas"), &name))) << scale;
    }
    Platform::Use("Steam_PC");
}
