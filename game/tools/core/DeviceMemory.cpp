/*
 * Reads memory figures from Linux's /proc files and turns byte counts into short text.
 */
#include "game/tools/core/DeviceMemory.h"

#include <fstream>

#ifdef __GLIBC__
#include <malloc.h>
#endif

#include "engine/math/NumberText.h"

namespace {
// "MemAvailable:   123 kB"
std::int64_t ReadKilobytes(const char* file, const std::string& name) {
    std::ifstream lines(file);
    // Goes word by word, so the name must include its colon. A missing file, a missing name or an
    // unreadable number all end in -1.
    for (std::string word; lines >> word;)
        if (std::int64_t kilobytes; word == name && lines >> kilobytes) return kilobytes * 1024;
    return -1;
}
}

std::int64_t DeviceMemory::GetTotalReservedMemory() { return ReadKilobytes("/proc/self/status", "VmRSS:"); }
std::int64_t DeviceMemory::GetTotalMemory() { return ReadKilobytes("/proc/meminfo", "MemTotal:"); }
std::int64_t DeviceMemory::GetAvailableMemory() { return ReadKilobytes("/proc/meminfo", "MemAvailable:"); }

void DeviceMemory::GiveBackUnused() {
#ifdef __GLIBC__
    malloc_trim(0);
#endif
}

std::string DeviceMemory::FormatBytes(std::int64_t bytes, int decimals) {
    const char* const sizeUnits[] = {"B", "KB", "MB", "GB", "TB"};
    double value = double(bytes);
    int unit = 0;
    // 1536 becomes 1.5 and "KB". Stops at TB, so larger values just grow; negative ones stay in
    // bytes.
    for (; value >= 1024 && unit < 4; ++unit) value /= 1024;
    return DecimalText(value, decimals) + " " + sizeUnits[unit];
}
