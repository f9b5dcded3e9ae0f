// What a vessel achieved, to read when it is home: each event with the time since the start of the mission.
#pragma once

#include <string>
#include <vector>

#include "game/ships/logbook/LogRecord.h"

struct MissionSummary {
    // What is worth telling of a whole history, with launches that know their place
    static std::vector<LogRecord> Choose(std::vector<LogRecord> history);
    static std::string ToText(const std::vector<LogRecord>& chosen);  // a line each, with tags
};
