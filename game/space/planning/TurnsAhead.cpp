/*
 * Counts the whole turns of an orbit before a given time and puts the count into words.
 */
#include "game/space/planning/TurnsAhead.h"

#include "game/space/orbits/Orbit.h"
#include "game/space/time/TimewarpManager.h"
#include "game/tools/localisation/Loc.h"

int TurnsAhead(const Orbit& orbit, double time) {
    const double from = std::max(TimewarpManager::WorldTime(), orbit.orbitStartTime);
    // The cast cuts towards zero: 2.7 periods give 2, and a time just gone by gives 0. Without a
    // period there are no turns.
    return orbit.period ? int((time - from) / orbit.period) : 0;
}

std::string TellTurnsAhead(const Orbit& orbit, double time) {
    const int turns = TurnsAhead(orbit, time);
    if (turns < 1) return "";
    return turns == 1 ? Loc::In_One_Orbit().ToString() : Loc::In_Orbits().Inject(std::to_string(turns), "count");
}
