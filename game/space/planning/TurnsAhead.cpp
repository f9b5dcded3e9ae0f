#include "game/space/planning/TurnsAhead.h"

#include "game/space/orbits/Orbit.h"
#include "game/space/time/TimewarpManager.h"
#include "game/tools/localisation/Loc.h"

std::string TellTurnsAhead(const Orbit& orbit, double time) {
    const int turns = orbit.period ? int((time - TimewarpManager::WorldTime()) / orbit.period) : 0;
    if (turns < 1) return "";
    return turns == 1 ? Loc::In_One_Orbit().ToString() : Loc::In_Orbits().Inject(std::to_string(turns), "count");
}
