/*
 * Applies COMPONENT to FlightLogs and defines nothing else for it.
 */
#include "game/world/FlightLogs.h"

COMPONENT(FlightLogs)
