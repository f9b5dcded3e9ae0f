/*
 * Makes the small record that stands for a quicksave in the list, and works out its age. Create
 * stamps it with local time and the state of the active player's log; GetAge reads that text back
 * as a moment in UTC.
 */
#include "game/ships/saves/menus/QuickSaveHeader.h"

#include <chrono>
#include <cstdio>
#include <ctime>

#include "game/ships/logbook/FlightLogs.h"
#include "game/ships/players/Player.h"
#include "game/ships/players/PlayerController.h"
#include "game/ships/saves/WorldSession.h"
#include "game/tools/core/files/JsonWrapper.h"
#include "game/tools/localisation/Loc.h"

namespace {
std::string LocalTime() {
    const auto now = std::chrono::system_clock::now();
    const std::time_t seconds = std::chrono::system_clock::to_time_t(now);
    const auto parts = std::chrono::duration_cast<std::chrono::nanoseconds>(now.time_since_epoch()).count() / 100;
    std::tm local{};
    localtime_r(&seconds, &local);
    char day[32], text[64];
    std::strftime(day, sizeof day, "%Y-%m-%dT%H:%M:%S", &local);
    const long offset = local.tm_gmtoff / 60;
    // The remainder gives seven digits of 100 ns. The sign is printed apart, so hours and minutes
    // are absolute: an offset of -210 minutes becomes "-03:30".
    std::snprintf(text, sizeof text, "%s.%07lld%c%02ld:%02ld", day, static_cast<long long>(parts % 10'000'000),
                  offset < 0 ? '-' : '+', std::labs(offset) / 60, std::labs(offset) % 60);
    return text;
}

std::optional<std::time_t> Read(const std::string& time) {
    std::tm parts{};
    char sign = '+';
    int hours = 0, minutes = 0;
    // The fraction is skipped and not counted. Text that ends after the seconds gives 6 and is
    // taken as UTC.
    const int read = std::sscanf(time.c_str(), "%d-%d-%dT%d:%d:%d%*[.0-9]%c%d:%d", &parts.tm_year, &parts.tm_mon,
                                 &parts.tm_mday, &parts.tm_hour, &parts.tm_min, &parts.tm_sec, &sign, &hours, &minutes);
    if (read < 6) return std::nullopt;
    parts.tm_year -= 1900;
    --parts.tm_mon;
    const int offset = (hours * 60 + minutes) * 60;
    // Local time minus its offset is UTC: 18:07 at +01:00 is 17:07.
    return timegm(&parts) - (sign == '-' ? -offset : offset);
}
}

QuickSaveHeader QuickSaveHeader::Create() {
    Player* player = PlayerController::ActivePlayer();
    // With no player or no log the tracker state stays empty.
    FlightLogs* logs = player ? player->object().Get<FlightLogs>() : nullptr;
    if (logs) logs->Record();  // its last look may be from before the launch
    return {LocalTime(), logs ? logs->GetTrackerState() : TrackerState()};
}

std::optional<QuickSaveHeader> QuickSaveHeader::Load(const std::string& quicksave) {
    return JsonWrapper::TryLoad<QuickSaveHeader>(WorldSession::main->reference->GetQuicksaveHeaderPath(quicksave));
}

std::string QuickSaveHeader::GetAge() const {
    const auto saved = Read(saveTime);
    if (!saved) return "";
    const auto minutes = static_cast<long long>(std::difftime(std::time(nullptr), *saved) / 60);
    std::string text;
    // 1505 minutes give "1d 1h 5m", and 1445 give "1d 5m", since zero hours are left out.
    if (minutes >= 24 * 60) text += std::to_string(minutes / (24 * 60)) + "d ";
    if (minutes / 60 % 24 >= 1) text += std::to_string(minutes / 60 % 24) + "h ";
    // After the clock was set back a save can lie in the future; it then shows "0m".
    text += std::to_string(std::max(minutes % 60, 0LL)) + "m";
    return Loc::Time_Ago().Inject(text, "value");
}
