/*
 * Reads the system clock and counts its local time in ticks.
 */
#include "game/ships/saves/LocalTicks.h"

#include <chrono>
#include <ctime>

std::int64_t LocalTicks() {
    using namespace std::chrono;
    constexpr std::int64_t second = 10'000'000, from1To1970 = 62'135'596'800;  // ticks, seconds
    const auto now = system_clock::now().time_since_epoch();
    const std::time_t time = duration_cast<seconds>(now).count();
    std::tm local{};
    localtime_r(&time, &local);
    const auto fraction = duration_cast<duration<std::int64_t, std::ratio<1, second>>>(now % seconds(1));
    // At the start of 1970 UTC, one hour east, this gives (0 + 3600 + 62135596800) * 10000000 =
    // 621356004000000000.
    return (time + local.tm_gmtoff + from1To1970) * second + fraction.count();
}
