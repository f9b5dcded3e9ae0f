/*
 * Collects the drawings asked for in the current frame; the first call in another frame, whether
 * it adds or reads, empties the list.
 */
#include "engine/graphics/ExtraDraw.h"

#include <utility>

#include "engine/frame/Clock.h"

namespace {
std::vector<ExtraDrawing> drawings;
std::int64_t askedIn = -1;  // frame

void ForgetOld() {
    // Notes the current frame and compares the one noted before, so later calls in this frame
    // clear nothing.
    if (std::exchange(askedIn, Clock::frame) != Clock::frame) drawings.clear();
}
}

void ExtraDraw(ExtraDrawing drawing) {
    ForgetOld();
    drawings.push_back(std::move(drawing));
}

const std::vector<ExtraDrawing>& ExtraDrawings() {
    ForgetOld();
    return drawings;
}
