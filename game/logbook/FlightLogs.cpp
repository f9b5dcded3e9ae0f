/*
 * Holds only the component macro of FlightLogs, whose methods stand in its header.
 */
#include "game/logbook/FlightLogs.h"

COMPONENT(FlightLogs)
