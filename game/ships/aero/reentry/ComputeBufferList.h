// Buffers on the graphics card that one frame fills and the next one takes up again, in the order of asking.
#pragma once

#include <memory>
#include <vector>

#include "engine/graphics/shaders/GpuBuffer.h"

class ComputeBufferList {
public:
    std::shared_ptr<GpuBuffer> GetBuffer(int count, int stride);  // exactly so many elements of so many bytes
    template <class T> std::shared_ptr<GpuBuffer> Fill(const std::vector<T>& list) {
        const auto buffer = GetBuffer(int(list.size()), sizeof(T));
        buffer->Set(list);
        return buffer;
    }
    void Reset() { nextIndex = 0; }  // at the start of each frame
    void ReleaseAll() { buffers.clear(), nextIndex = 0; }

private:
    std::vector<std::shared_ptr<GpuBuffer>> buffers;
    std::size_t nextIndex = 0;
};
