/*
 * Replaces the global operator new and delete with malloc and free, and counts requests in an
 * atomic, as threads may allocate at once.
 */
#include <atomic>
#include <cstdlib>
#include <new>

#include "tests/Allocations.h"

namespace {
std::atomic<std::size_t> count = 0;
}

std::size_t Allocations() { return count; }

void* operator new(std::size_t size) {
    ++count;
    if (void* room = std::malloc(size)) return room;
    throw std::bad_alloc();
}
void operator delete(void* room) noexcept { std::free(room); }
void operator delete(void* room, std::size_t) noexcept { std::free(room); }
