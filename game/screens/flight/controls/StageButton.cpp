/*
 * Fires the next stage of the flown rocket when pressed. The first press on the home planet, while
 * the rocket is nearly at rest, starts a countdown of five seconds instead; another press during
 * it launches at once. A stage that would strand the crew first brings a warning and needs a
 * second, deliberate press. Changing to another craft stops the countdown.
 */
#include "game/screens/flight/controls/StageButton.h"

#include "engine/frame/Clock.h"
#include "game/screens/flight/controls/StageList.h"
#include "game/screens/flight/readouts/StagingHint.h"
#include "game/ships/logbook/FlightLogs.h"
#include "game/ships/rockets/Rocket.h"
#include "game/ships/rockets/RocketStaging.h"
#include "game/space/planets/Planetarium.h"
#include "game/space/time/WorldClock.h"
#include "game/tools/audio/MusicPlayer.h"
#include "game/tools/audio/SoundPlayer.h"
#include "game/tools/core/Platform.h"
#include "game/tools/localisation/Loc.h"
#include "game/tools/ui/MsgDrawer.h"
#include "game/tools/ui/widgets/UIButton.h"

COMPONENT(StageButton)

namespace {
constexpr double swaying = 1;                     // m/s: so fast at most is who still waits for his launch
constexpr double reading = 0.7, remembering = 5;  // seconds: who presses again between them means it
}

bool StageButton::IsFor(const Player* player) const {
    // On phones the button gives way while the stage list is open for this player.
    return FlightPanel::IsFor(player) && (Platform::IsPC() || !StageList::IsOpenFor(player));
}

void StageButton::SetTarget(Player* player) {
    auto* next = dynamic_cast<Rocket*>(player);
    // Must run before rocket is replaced, as it compares the old one with the new.
    if (IsCountingDown() && (!next || rocket != next)) ResetCountdown();
    // A time so far back makes the next pause too long to count as an answer, so a warning given
    // for one rocket is never confirmed on another.
    if (rocket != next) asked = -1e9;
    rocket = next;
    staging = next ? next->staging.get() : nullptr;
}

void StageButton::SetEnabled(bool hasControl) { stageButton->SetEnabled(hasControl); }

void StageButton::TryTriggerStage() {
    if (!WorldClock::IsRealtime()) return MsgDrawer::ShowMsg(Loc::Cannot_Activate_Parts_During_TW());
    if (!staging || !rocket->hasControl) return MsgDrawer::ShowMsg(Loc::No_Control());
    if (staging->WouldStrandItsCrew() && !IsAnswer()) return MsgDrawer::ShowMsg(Loc::Leaves_Your_Engines_Behind());
    if (StagingHint::main) StagingHint::main->OnStageTriggered();
    // The exchange comes first, so any first stage marks the rocket as launched, wherever it is. A
    // press during the countdown finds the mark set and goes on to the lines below.
    if (!std::exchange(staging->hasLaunched, true) && StandsOnHomePlanet()) {
        countdownRoutine = Start(CountDown());
        return;
    }
    if (IsCountingDown()) EndCountdown();
    ActivateNextStage();
}

// A double tap is none.
bool StageButton::IsAnswer() {
    // Each call restarts the pause. Warned at 10.0 s, a press at 10.3 is too quick and warns
    // again; one at 12.0 comes 1.7 s after that and counts.
    const double pause = Clock::unscaledTime - std::exchange(asked, Clock::unscaledTime);
    return pause > reading && pause < remembering;
}

bool StageButton::StandsOnHomePlanet() const {
    const Location place = rocket->GetLocation();
    return place.vel.IsShorterThan(swaying) && place.planet == Planetarium::main->originPlanet;
}

Task<> StageButton::CountDown() {
    for (int count = 5; count > 0; --count) {
        MsgDrawer::ShowMsg(Loc::LaunchCountdown().Inject(std::to_string(count), "countdown"), true);
        SoundPlayer::PlayUIClip({"countDownTick"});
        co_await Seconds(1);
    }
    EndCountdown();
    ActivateNextStage();
}

void StageButton::EndCountdown() {
    ResetCountdown();
    // The launch is logged here, so a first stage fired without a countdown is not logged by this
    // button.
    if (auto* logs = rocket->object().Get<FlightLogs>()) logs->Log_Launch();
    MusicPlayer::PlayLaunchStarted();
}

void StageButton::ResetCountdown() {
    countdownRoutine.Stop();
    MsgDrawer::ShowMsg("");
}

void StageButton::ActivateNextStage() {
    // Tested again because time may have been sped up while the countdown ran.
    if (!WorldClock::IsRealtime()) return MsgDrawer::ShowMsg(Loc::Cannot_Activate_Parts_During_TW());
    staging->TriggerStage();
}
