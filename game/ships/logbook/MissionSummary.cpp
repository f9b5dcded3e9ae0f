/*
 * Thins out a vessel's log and writes it as rich text, one clocked line for each record. Choose
 * works on its own copy: it drops lesser records from long lists, hands spawn data on to launches
 * and then removes the spawns. ToText counts time from the earliest record it is given, so after
 * Choose that is often no longer the spawn.
 */
#include "game/ships/logbook/MissionSummary.h"

#include <algorithm>
#include <cstdio>

#include "engine/math/NumberText.h"
#include "game/ships/logbook/LogText.h"
#include "game/tools/core/RichText.h"

namespace {
constexpr std::size_t manyRecords = 6, tooMany = 8;
constexpr double longPause = 1800;  // seconds after which an empty line follows
constexpr float stampSize = 40, figureWidth = 24, aroundFigures = 98;

void Remove(std::vector<LogRecord>& records, LogType type) {
    std::erase_if(records, [&](const LogRecord& record) { return record.type == type; });
}

// Drops the fraction: 3725.9 seconds read 01:02:05. From 100 hours on, the hours simply take a
// third digit.
std::string Clock(double seconds) {
    const int whole = int(seconds);
    char text[32];
    std::snprintf(text, sizeof text, "%02d:%02d:%02d", whole / 3600, whole / 60 % 60, whole % 60);
    return text;
}

std::string Line(const LogRecord& record, double sinceStart) {
    const std::string clock = Clock(sinceStart);
    const std::string stamp = RichText::WithSize(RichText::ToDimText("<cspace=5><b>T</b>+" + clock), stampSize);
    // An eight-character clock gives 8 * 24 + 98 = 290; a longer clock pushes the text further
    // right.
    const std::string indent = DecimalText(double(clock.size()) * figureWidth + aroundFigures, 0);
    return stamp + "</cspace>   <indent=" + indent + ">" + LogText::GetText(record) + "</indent>\n";
}
}

std::vector<LogRecord> MissionSummary::Choose(std::vector<LogRecord> records) {
    // Six records stay as they are. With more, the heights go, and the Karman line follows only if
    // over eight are still left.
    if (records.size() > manyRecords) {
        Remove(records, LogType::ReachedHeight);
        if (records.size() > tooMany) Remove(records, LogType::ReachedKarmanLine);
    }
    const LogRecord* spawn = nullptr;
    // The pointer into the list holds because nothing is added or erased in this loop. A launch
    // takes the data of the last spawn before it.
    for (LogRecord& record : records) {
        if (record.type == LogType::Spawn) spawn = &record;
        else if (record.type == LogType::Launch && spawn) record.data = spawn->data;
    }
    // After an erase the next record sits at i, so i stays. A spawn that is the last record left
    // is kept.
    for (std::size_t i = 0; i < records.size();)
        if (records[i].type == LogType::Spawn && records.size() > 1) records.erase(records.begin() + long(i));
        else ++i;
    return records;
}

std::string MissionSummary::ToText(const std::vector<LogRecord>& records) {
    double start = records.empty() ? 0 : records.front().time, before = 0;
    for (const LogRecord& record : records) start = std::min(start, record.time);
    std::string text;
    for (const LogRecord& record : records) {
        const double sinceStart = record.time - start;
        if (sinceStart - before > longPause || record.type == LogType::Launch) text += "\n";
        text += Line(record, sinceStart);
        before = sinceStart;
    }
    return text;
}
