// How long work takes. Machines are shared: what other programs do meanwhile doesn't count.
#pragma once

#include <ctime>

#include "engine/graphics/Graphics.h"
#include "engine/graphics/Quality.h"

inline double ReadClock(clockid_t clock) {
    timespec now;
    clock_gettime(clock, &now);
    return double(now.tv_sec) + double(now.tv_nsec) * 1e-9;
}

// Of all threads of this program, or of this one alone
template <class F> double SecondsOf(F work, clockid_t clock = CLOCK_PROCESS_CPUTIME_ID) {
    const double start = ReadClock(clock);
    work();
    return ReadClock(clock) - start;
}

template <class F> double SecondsFor(int times, F work) {
    return SecondsOf([&] {
        for (int i = 0; i < times; ++i) work();
    });
}

// Until its picture is there. What a graphics card does meanwhile only the clock on the wall can tell.
template <class F> double SecondsToDraw(F work) {
    Graphics::WaitForCard();
    return SecondsOf(
        [&] {
            work();
            Graphics::WaitForCard();
        },
        Quality::hasCard ? CLOCK_MONOTONIC : CLOCK_PROCESS_CPUTIME_ID);
}
