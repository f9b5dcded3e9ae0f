/*
 * Keeps the index of the warp speed and switches between physics run faster, at 1x to 3x, and
 * flight on rails from 5x up. Buttons, requests, loading and stops all end in SetState, the one
 * place that changes the speed, the mode and the pause manager together. Here the index only
 * selects a speed; world time moves on in AdvanceTime, which also reads the flag that SetState
 * leaves for the first frame on rails.
 */
#include "game/space/time/TimewarpManager.h"

#include "engine/math/NumberText.h"
#include "game/space/planets/Planetarium.h"
#include "game/space/planning/Craft.h"
#include "game/space/time/Mornings.h"
#include "game/space/time/TimewarpTo.h"
#include "game/tools/localisation/Loc.h"
#include "game/tools/ui/MsgDrawer.h"
#include "game/tools/ui/screens/PauseManager.h"

namespace {
constexpr int FirstOnRails = 3;

// At full speed, the longest year of the solar system takes from half a minute to two.
constexpr double quickestYear = 24;  // seconds
constexpr double speedStep = 4.72;   // on rails, each speed is about so much faster than the one before

// 1x and 2x go straight on rails; from 3x nobody wants to go back to 5x.
int FasterOnRails(int index) { return index < 2 ? FirstOnRails : index == 2 ? FirstOnRails + 1 : index + 1; }
}

TimewarpManager::~TimewarpManager() {
    // Another manager may have taken over as main; then its speed must be left alone.
    if (main != this) return;
    main = nullptr;
    PauseManager::SetSpeed(1);
}

// Indices 0 to 2 give 1, 2 and 3. From there a pattern of three repeats, a hundred times larger
// each round: 5, 25, 100, then 500, 2500, 10,000. Index 6 is rail 4, so 5 times 100.
double TimewarpManager::SpeedAt(int index) {
    if (index < FirstOnRails) return index + 1;
    const int rail = index - FirstOnRails + 1;
    return (rail % 3 == 0 ? 1 : rail % 3 == 1 ? 5 : 25) * std::pow(100, rail / 3);
}

int TimewarpManager::HighestIndex() const {
    double longest = quickestYear * speedStep;  // enough for the first speed on rails
    for (const Planet* planet : Planetarium::main->planets) longest = std::max(longest, planet->orbit.period);
    // For a longest year of 100,000,000 seconds the quotient is about 9.8, cut to 9, which makes
    // index 11. Its speed is 1,000,000, and the year passes in 100 seconds.
    return int(std::log(longest / quickestYear) / std::log(speedStep)) + 2;
}

double TimewarpManager::MaxTimewarpSpeed() const { return SpeedAt(HighestIndex()); }

void TimewarpManager::AccelerateTime() {
    // While a warp to a set time runs, the press only ends that warp.
    if (StopWarpRequest() || timewarpIndex == HighestIndex()) return;
    // If rails are allowed, 1x goes to 5x and 3x to 25x. If not, 1x goes to 2x and on to 3x
    // without a message; only from there does a refusal say why.
    if (CanTimewarp(timewarpIndex > 1 ? Refusal::NoneFaster : Refusal::Silent)) StepTo(FasterOnRails(timewarpIndex));
    else if (timewarpIndex < 2) StepTo(timewarpIndex + 1);
}

void TimewarpManager::DecelerateTime() {
    if (StopWarpRequest() || timewarpIndex == 0) return;
    // From 5x straight back to 1x, not through 3x.
    StepTo(timewarpIndex == FirstOnRails ? 0 : timewarpIndex - 1);
}

void TimewarpManager::StepTo(int index) {
    timewarpIndex = index;
    SetState(SpeedAt(index), {.realtime = index < FirstOnRails, .showMsg = true});
}

bool TimewarpManager::StopWarpRequest() {
    if (!TimewarpTo::main || !TimewarpTo::main->warp) return false;
    StopTimewarp(false);
    return true;
}

void TimewarpManager::StopTimewarp(bool showMsg) {
    if (TimewarpTo::main) TimewarpTo::main->OnStopTimewarp();
    timewarpIndex = 0;
    SetState(1, {.showMsg = showMsg});
}

void TimewarpManager::TimewarpToMorning() {
    // Works only from normal speed, so it never replaces a warp that is running.
    if (timewarpIndex != 0 || !TimewarpTo::main) return;
    const Craft* player = Craft::flown.get();
    const auto morning = player && player->IsAtRest()
                             ? Mornings::NextAt(player->GetLocation(), worldTime)
                             : Mornings::NextAtSpaceCentre(*Planetarium::main->originPlanet, worldTime);
    // There may be no morning, where the sun doesn't climb; then nothing happens.
    if (morning) TimewarpTo::main->TimewarpToTime(*morning, false, 3);
}

void TimewarpManager::SetState(double speed, WarpState state) {
    const bool realtime = state.realtime;
    const double before = std::exchange(timewarpSpeed, speed);
    // Has to come before realtimePhysics is overwritten, as only the change from physics to rails
    // sets the flag.
    if (realtimePhysics && !realtime) leavesPhysics = true;
    realtimePhysics = realtime;
    // On rails the pause manager stays at 1, because DeltaTime multiplies by the speed itself.
    PauseManager::SetSpeed(realtime ? speed : 1);
    if (state.showMsg) MsgDrawer::ShowMsg(Loc::Timewarp_Speed().ToString() + ": " + GetSpeedText());
    // Comes last, so that listeners find the new state complete, and is left out when the speed
    // stays the same.
    if (speed != before) onSpeedChanged(before, speed);
}

void TimewarpManager::Load(double time, int index) {
    if (TimewarpTo::main) TimewarpTo::main->OnStopTimewarp();
    // Set before SetState, so that listeners to the speed already see the loaded time.
    worldTime = time;
    timewarpIndex = index;
    SetState(SpeedAt(index), {.realtime = index < FirstOnRails});
}

std::string TimewarpManager::GetSpeedText() const { return DecimalText(timewarpSpeed, timewarpSpeed < 1) + "x"; }
