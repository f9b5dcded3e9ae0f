/*
 * Works out what a planned burn leads to and follows how much of it is left. Create fixes the
 * states before and after and the resulting trajectory; UpdateRemainingDeltaV then compares that
 * goal with the real way. The tests at the end combine what is left with a time window centred on
 * the planned moment, which depends on the flown craft's acceleration.
 */
#include "game/space/planning/Burn.h"

#include "game/space/planning/Craft.h"
#include "game/space/time/TimewarpManager.h"
#include "game/tools/core/numbers/Units.h"
#include "game/tools/localisation/Loc.h"

Burn Burn::Create(const Orbit& orbit, double time, const LocalDeltaV& deltaV) {
    Burn burn;
    burn.locationBefore = burn.locationAfter = orbit.GetLocation(time);
    // Needs locationBefore, against which the local delta-v is turned into world directions.
    burn.remainingDeltaV = deltaV.GetWorldDeltaV(burn.locationBefore);
    burn.locationAfter.vel += Double3(burn.remainingDeltaV);
    burn.localDeltaV = deltaV;
    burn.fullTrajectory = burn.drawnTrajectory = Trajectory::CreateTrajectory(burn.locationAfter);
    return burn;
}

const Orbit* Burn::GetOutputOrbit() const { return fullTrajectory.GetOrbit(locationAfter.time); }

void Burn::EndDrawingAt(double time) {
    // Starting again from the full trajectory lets a later call move the end either way.
    drawnTrajectory = fullTrajectory;
    auto& orbits = drawnTrajectory.orbits;
    for (std::size_t i = 0; i < orbits.size(); ++i) {
        Orbit& orbit = orbits[i];
        // An eternal orbit is drawn for one turn at most: from 1000 with a period of 600, a time
        // of 1700 lies past 1600 and leaves it uncut.
        const double lastDrawn = orbit.orbitType == OrbitType::Eternal ? orbit.orbitStartTime + orbit.period : time;
        if (time >= orbit.orbitEndTime || time > lastDrawn) continue;
        orbit.SetEncounter(nullptr, time, false);
        orbits.resize(i + 1);
        return;
    }
}

void Burn::UpdateRemainingDeltaV(const Trajectory& real) {
    const Orbit* orbit = real.GetOrbit(locationAfter.time);
    if (!orbit || orbit->planet != locationAfter.planet) return;
    const Location there = orbit->GetLocation(locationAfter.time);
    // The craft must be nearer to the burn's place than that place is to the planet's centre;
    // otherwise the old value stays.
    if (!(there.pos - locationAfter.pos).IsShorterThan(locationAfter.pos.magnitude())) return;
    constexpr double trimming = 60;  // seconds
    // IsDone judges by the old remainder, so this comes before it is overwritten. More than a
    // minute after a finished burn, only a smaller remainder is accepted.
    const bool wasFlown = IsDone() && GetBurnStartEnd().end + trimming < TimewarpManager::WorldTime();
    const Vector3 left = locationAfter.vel - there.vel;
    if (!wasFlown || glm::length(left) < glm::length(remainingDeltaV)) remainingDeltaV = left;
}

std::string Burn::GetRemainingDeltaVText() const {
    return Loc::DeltaV_Left().Inject(Units::ToSpeedString(glm::length(remainingDeltaV)), "speed");
}

// Without a player or a known acceleration it counts as one second, and without thrust as none,
// which avoids dividing by zero.
double Burn::GetBurnDuration(double deltaV) {
    const Craft* player = Craft::flown.get();
    const auto acceleration = player ? player->GetAcceleration() : std::nullopt;
    if (!acceleration) return 1;
    return *acceleration > 0 ? deltaV / *acceleration : 0;
}

// Uses the whole planned delta-v, so the window does not shrink while flying. For 100 m/s at 20
// m/s² around time 1000 it runs from 997.5 to 1002.5.
Burn::Window Burn::GetBurnStartEnd() const {
    const double half = GetBurnDuration(localDeltaV.magnitude()) / 2;
    return {locationAfter.time - half, locationAfter.time + half};
}

bool Burn::IsOver() const { return GetBurnStartEnd().end < TimewarpManager::WorldTime(); }

bool Burn::IsMissed() const {
    constexpr double flown = 0.1;  // what may be left of it
    return IsOver() && glm::length(remainingDeltaV) > flown * localDeltaV.magnitude();
}

// Below 1 m/s is always done; below 5 only if also under 1% of the plan. Of 400 m/s, 3.9 left is
// done and 4.1 is not.
bool Burn::IsDone() const {
    const double left = glm::length(remainingDeltaV);
    return left < 1 || (left < 5 && left < 0.01 * localDeltaV.magnitude());
}

// Also true once the burn has started or gone by, as there is no lower limit.
bool Burn::StartsWithin(double seconds) const {
    return GetBurnStartEnd().start < TimewarpManager::WorldTime() + seconds;
}
