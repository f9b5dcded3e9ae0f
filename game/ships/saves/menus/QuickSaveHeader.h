// What the list of quicksaves shows of one, beside its picture, without reading the whole of it.
#pragma once

#include <optional>
#include <string>

#include "game/ships/logbook/LogRecord.h"

struct QuickSaveHeader {
    std::string saveTime;  // local, "2026-12-31T18:07:00.0000000+01:00"
    TrackerState trackerState;
    FIELDS(QuickSaveHeader, saveTime, trackerState)

    static QuickSaveHeader Create();  // of this moment in the flight
    static std::optional<QuickSaveHeader> Load(const std::string& quicksave);
    std::string GetAge() const;  // "1d 5m ago"; empty when the time can't be read
};
