#include "game/space/planning/Burn.h"

#include "game/space/planning/Craft.h"
#include "game/space/time/TimewarpManager.h"
#include "game/tools/core/numbers/Units.h"
#include "game/tools/localisation/Loc.h"

Burn Burn::Create(const Orbit& orbit, double time, const LocalDeltaV& deltaV) {
    Burn burn;
    burn.locationBefore = burn.locationAfter = orbit.GetLocation(time);
    burn.remainingDeltaV = deltaV.GetWorldDeltaV(burn.locationBefore);
    burn.locationAfter.vel += Double3(burn.remainingDeltaV);
    burn.localDeltaV = deltaV;
    burn.fullTrajectory = burn.drawnTrajectory = Trajectory::CreateTrajectory(burn.locationAfter);
    return burn;
}

const Orbit* Burn::GetOutputOrbit() const { return fullTrajectory.GetOrbit(locationAfter.time); }

void Burn::EndDrawingAt(double time) {
    drawnTrajectory = fullTrajectory;
    auto& orbits = drawnTrajectory.orbits;
    for (std::size_t i = 0; i < orbits.size(); ++i) {
        Orbit& orbit = orbits[i];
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
    const bool ledThere = (there.pos - locationAfter.pos).IsShorterThan(locationAfter.pos.magnitude());
    if (ledThere) remainingDeltaV = locationAfter.vel - there.vel;
}

std::string Burn::GetRemainingDeltaVText() const {
    return Loc::DeltaV_Left().Inject(Units::ToSpeedString(glm::length(remainingDeltaV)), "speed");
}

double Burn::GetBurnDuration(double deltaV) {
    const Craft* player = Craft::flown.get();
    const auto acceleration = player ? player->GetAcceleration() : std::nullopt;
    if (!acceleration) return 1;
    return *acceleration > 0 ? deltaV / *acceleration : 0;
}

Burn::Window Burn::GetBurnStartEnd() const {
    const double half = GetBurnDuration(localDeltaV.magnitude()) / 2;
    return {locationAfter.time - half, locationAfter.time + half};
}

bool Burn::IsOver() const { return GetBurnStartEnd().end < TimewarpManager::main->worldTime; }

bool Burn::StartsWithin(double seconds) const {
    return GetBurnStartEnd().start < TimewarpManager::main->worldTime + seconds;
}
