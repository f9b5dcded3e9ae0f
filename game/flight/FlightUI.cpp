/*
 * Turns held and pressed keys into commands for the rocket being flown; with an astronaut or
 * nobody as active player, no key is read.
 */
#include "game/flight/FlightUI.h"

#include <algorithm>

#include "engine/frame/Clock.h"
#include "engine/input/Input.h"
#include "game/flight/PlayerController.h"
#include "game/world/Rocket.h"
#include "game/world/RocketControl.h"
#include "game/world/RocketStaging.h"

COMPONENT(FlightUI)

namespace {
constexpr int Letter(char letter) { return Key::A + (letter - 'A'); }
// Gives 1, -1 or 0; holding both keys cancels out.
float Between(int less, int more) { return float(Input::IsHeld(more)) - float(Input::IsHeld(less)); }
}

void FlightUI::ProcessInputs() {
    if (auto* rocket = dynamic_cast<Rocket*>(PlayerController::ActivePlayer())) ReadKeys(*rocket);
}

void FlightUI::ReadKeys(Rocket& rocket) {
    if (Input::WentDown(Key::Return)) rocket.staging->TriggerStage();
    float& throttle = rocket.throttle.throttlePercent;
    // Real time, so warp doesn't change the pace: half a second of holding moves the throttle by
    // 0.5.
    throttle += Between(Key::LeftControl, Key::LeftShift) * float(Clock::unscaledFrameStep);
    throttle = std::clamp(throttle, 0.f, 1.f);
    // These override the ramp above; with both pressed in one frame, X wins.
    if (Input::WentDown(Letter('Z'))) throttle = 1;
    if (Input::WentDown(Letter('X'))) throttle = 0;
    PlayerInputs::Direct& stick = rocket.inputs->inputAxis_Direct;
    // Written anew on each call, so released keys centre the stick.
    stick.stick = {Between(Letter('A'), Letter('D')), Between(Letter('S'), Letter('W'))};
    stick.roll = Between(Letter('Q'), Letter('E'));
}

void FlightUI::RunUpdate() {}
void FlightUI::OpenPauseMenuOnBackButton() {}
void FlightUI::SetTarget(Player*) {}
void FlightUI::ResetCountdown() {}
