// When the clock may not run fast, and where it has to stop.
#include "engine/frame/Clock.h"
#include "game/space/planets/Planet.h"
#include "game/space/planning/Craft.h"
#include "game/space/time/TimewarpManager.h"
#include "game/space/time/TimewarpTo.h"
#include "game/tools/core/numbers/Units.h"
#include "game/tools/localisation/Loc.h"
#include "game/tools/ui/MsgDrawer.h"

namespace {
// Must agree with SpeedAt for the last index before FirstOnRails.
constexpr const char* fastestRealtime = "3x";

void ShowHeightMsg(double height, bool fasterThan) {
    const std::string below = Units::ToDistanceString(height, {.decimal = false});
    const TranslationText text = fasterThan ? Loc::Timewarp_Limit_Below_Height() : Loc::No_Timewarp_Below_Height();
    MsgDrawer::ShowMsg(text.Inject(fastestRealtime, "speed").Inject(below, "height"));
}

void ShowEngineMsg() { MsgDrawer::ShowMsg(Loc::Timewarp_Limit_With_Engines_On().Inject(fastestRealtime, "speed")); }

// On the way down a warp ends twice: in time to get ready for the air and, if the player warps on, where it has to.
std::optional<TimewarpStop> NextStop(const Trajectory& way, double from, double to) {
    // Looks further ahead than this frame, so that a stop can be brought forward in time. If
    // notice were 10, a frame from 90 to 100 would search up to 110, find a limit at 105 and stop
    // at 95.
    constexpr double notice = TimewarpManager::notice, margin = 0.001;  // seconds
    auto stop = way.GetTimewarpStop(from, to + notice);
    // When the player warps on from 95, the limit at 105 is no longer more than notice away and
    // stays where it is. The margin keeps rounding from bringing it forward again, to the very
    // moment the warp begins.
    if (stop && stop->time > from + notice + margin) stop->time -= notice;
    return stop && stop->time <= to ? stop : std::nullopt;
}

double WarpHeight(const Location& location) {
    // Position times velocity is positive while the distance to the planet's centre grows. Level
    // flight and standing still fall below the threshold and count as descent.
    const bool climbs = Double3::Dot(location.pos, location.vel) > 0.001;
    return climbs ? location.planet->timewarpHeight_Ascend : location.planet->timewarpHeight_Descend;
}
}

// Without a flown craft nothing limits the warp. Height is checked before engines, so at most one
// message shows.
bool TimewarpManager::CanTimewarp(Refusal refusal) {
    const Craft* player = Craft::flown.get();
    if (!player) return true;

    const Location location = player->GetLocation();
    const double height = WarpHeight(location);
    // A craft at rest may warp at any height.
    if (location.Height() < height && !player->IsAtRest()) {
        if (refusal != Refusal::Silent) ShowHeightMsg(height, refusal == Refusal::NoneFaster);
        return false;
    }
    if (player->HasBurningEngines()) {
        if (refusal != Refusal::Silent) ShowEngineMsg();
        return false;
    }
    return true;
}

void TimewarpManager::CheckStopTimewarp_ForChangePlayer() {
    if (timewarpSpeed == 1) return;
    Craft* player = Craft::flown.get();
    // A path can be stationary though the craft isn't at rest; such a craft may not warp, even
    // where CanTimewarp would allow it.
    const bool waitsInTheAir = player && player->GetTrajectory().stationary && !player->IsAtRest();
    if (waitsInTheAir || !CanTimewarp(Refusal::NoneFaster)) StopTimewarp(false);
}

double TimewarpManager::AdvanceTime() {
    // The first frame after physics counts at normal speed, even though the warp speed is already
    // set; the exchange clears the flag, so this happens once for each change.
    const double step = std::exchange(leavesPhysics, false) ? Clock::frameStep : DeltaTime();
    const double from = worldTime, to = from + step;
    worldTime = to;
    // In real time the physics runs on, and neither limits nor requests are looked at.
    if (realtimePhysics) return step;

    Craft* player = Craft::flown.get();
    const auto stop = player ? NextStop(player->GetTrajectory(), from, to) : std::nullopt;
    const auto* request = TimewarpTo::main && TimewarpTo::main->warp ? &*TimewarpTo::main->warp : nullptr;
    // Whichever comes first ends the warp, and a tie goes to the request: a target of 95 wins over
    // a stop at 97, one of 99 doesn't. The target time is read before StopTimewarp, which tells
    // TimewarpTo that the warp is over.
    if (request && request->targetTime <= (stop ? stop->time : to)) {
        worldTime = request->targetTime;
        StopTimewarp(false);
    } else if (stop) {
        ShowHeightMsg(stop->planet->timewarpHeight_Descend, false);
        worldTime = stop->time;
        StopTimewarp(false);
    }
    return step;
}

// In real time SetState has handed the speed to PauseManager, so it isn't multiplied in here.
double TimewarpManager::DeltaTime() const { return Clock::frameStep * (realtimePhysics ? 1 : timewarpSpeed); }

double TimewarpManager::FixedDeltaTime() const { return Clock::stepLength * (realtimePhysics ? 1 : timewarpSpeed); }

double TimewarpManager::UnscaledGameDeltaTime() { return Clock::timeScale == 0 ? 0 : Clock::unscaledFrameStep; }
