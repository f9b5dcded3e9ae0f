// For benches: how often memory was asked for so far, on all threads.
#pragma once

#include <cstddef>

std::size_t Allocations();
