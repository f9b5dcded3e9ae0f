/*
 * On each frame, turns the machine's total and available memory into a used share that sets the
 * bar's length and colour, and writes this program's own reserved memory beside it as text.
 */
#include "game/screens/developer/MemoryBar.h"

#include "engine/canvas/ImageElement.h"
#include "engine/canvas/TextElement.h"
#include "game/tools/core/DeviceMemory.h"

COMPONENT(MemoryBar)

namespace {
Colour Between(const Colour& from, const Colour& to, float share) {
    return {std::lerp(from.r, to.r, share), std::lerp(from.g, to.g, share), std::lerp(from.b, to.b, share), 1};
}
}

void MemoryBar::OnFrame() {
    constexpr Colour free{0, 1, 0, 1}, half{1, 0.92f, 0.016f, 1}, full{1, 0, 0, 1};
    const auto total = double(DeviceMemory::GetTotalMemory());
    const float used = float((total - double(DeviceMemory::GetAvailableMemory())) / total);
    allocatedMemoryBar->fillAmount = used;
    // The two blends meet at a share of 0.5: 0.25 lies halfway from green to yellow, 0.75 halfway
    // from yellow to red.
    allocatedMemoryBar->colour = used < 0.5f ? Between(free, half, 2 * used) : Between(half, full, 2 * used - 1);
    allocatedMemoryText->text = DeviceMemory::FormatBytes(DeviceMemory::GetTotalReservedMemory(), 2);
}
