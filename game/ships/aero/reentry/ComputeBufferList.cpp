/*
 * Hands out buffers in turn, making a new one only if that turn's slot is empty or differs in
 * size.
 */
#include "game/ships/aero/reentry/ComputeBufferList.h"

std::shared_ptr<GpuBuffer> ComputeBufferList::GetBuffer(int count, int stride) {
    if (nextIndex == buffers.size()) buffers.emplace_back();
    std::shared_ptr<GpuBuffer>& buffer = buffers[nextIndex++];
    if (!buffer || buffer->count != count || buffer->stride != stride)
        buffer = std::make_shared<GpuBuffer>(count, stride);
    return buffer;
}
