// Plain numbers on the graphics card: what kernels fill and shaders read.
// Records stand as close as in the struct: a shader declares three floats as float[3], since a vec3 takes the room of
// four.
#pragma once

#include <span>
#include <type_traits>
#include <vector>

#include "engine/graphics/GpuName.h"

class GpuBuffer {
public:
    GpuBuffer(int count, int stride);  // bytes of an element; all begin as 0
    template <class List>
    requires(std::is_trivially_copyable_v<typename List::value_type>) explicit GpuBuffer(const List& list)
        : GpuBuffer(int(std::size(list)), sizeof(typename List::value_type)) {
        Set(list);
    }

    const int count, stride;

    // From the first element on
    template <class List> void Set(const List& list) { Write(std::as_bytes(std::span(list))); }
    void Write(std::span<const std::byte> bytes, int fromElement = 0);

    // Waits for the card. See engine/graphics/textures/ReadBack.h for the way without waiting.
    template <class T> std::vector<T> Read() const {
        std::vector<T> list(std::size_t(count) * stride / sizeof(T));
        ReadInto(std::as_writable_bytes(std::span(list)));
        return list;
    }

    unsigned gpuName() const { return buffer; }

private:
    void ReadInto(std::span<std::byte> bytes) const;
    GpuName buffer;
};
