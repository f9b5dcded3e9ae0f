// What the machine has of memory. Bytes.
#pragma once

#include <cstdint>
#include <string>

class DeviceMemory {
public:
    static std::int64_t GetTotalReservedMemory();  // by this program; -1 where nobody says
    static std::int64_t GetTotalMemory();
    static std::int64_t GetAvailableMemory();                          // for all programs
    static void GiveBackUnused();                                      // to the system; takes some milliseconds
    static std::string FormatBytes(std::int64_t bytes, int decimals);  // "1.5 MB"
};
