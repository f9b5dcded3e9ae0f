// The clock on the wall as files keep it: steps of 100 ns since the year 1, local time.
#pragma once

#include <cstdint>

std::int64_t LocalTicks();
