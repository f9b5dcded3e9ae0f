/*
 * Keeps the last throttle and vacuum for its getters; location is unused.
 */
#include "game/environment/FlameModule.h"

COMPONENT(FlameModule)

void FlameModule::RunUpdate(const WorldLocation*, float throttle, float vacuum) {
    lastThrottle = throttle;
    lastVacuum = vacuum;
}
