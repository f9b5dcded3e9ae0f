// The HUD over a rocket of a test world.
#pragma once

#include "engine/canvas/Canvas.h"
#include "game/screens/flight/FlightUI.h"
#include "game/tools/ui/Make.h"
#include "game/tools/ui/screens/ScreenManager.h"
#include "game/tools/ui/screens/SteersBehindScreen.h"
#include "tests/game/ships/TestWorld.h"

// GameManager::main must exist already, as its screen and interface are set here. Input isn't: a
// test that presses keys sets readInput itself. The rocket becomes the player's only when the
// interface stands.
inline MenuScreen& OpenFlightScreen(TestWorld& world, Rocket& rocket) {
    Frame::services.layOut = Canvas::LayOut;
    world.Fly(0.1);
    MenuScreen& screen = Make::Screen(Canvas::New(world.scene).rect(), "Flight");
    // This screen is open throughout the flight, so it mustn't be one that halts it.
    screen.pauseWhileOpen = false;
    GameManager::main->mainScreen = screen;
    screen.object().Add<SteersBehindScreen>();
    GameManager::main->ui = screen.object().Add<FlightUI>();
    world.scene.Add("Screens").Add<ScreenManager>().Initialize(screen);
    PlayerController::SetPlayer(&rocket);
    world.Fly(0.1);
    return screen;
}
