/*
 * Holds a fixed number of equally sized elements on the card; writes are checked against that
 * size, and reading copies the whole buffer back.
 */
#include "engine/graphics/shaders/GpuBuffer.h"

#include <epoxy/gl.h>

#include <stdexcept>

GpuBuffer::GpuBuffer(int count, int stride)
    : count(count), stride(stride), buffer(GpuName::Make(GpuName::Kind::Buffer)) {
    if (count < 1 || stride < 1) throw std::runtime_error("a buffer on the graphics card needs at least one element");
    glNamedBufferData(buffer, std::int64_t(count) * stride, nullptr, GL_DYNAMIC_DRAW);
    // Clearing with a null pointer fills with zeros; new storage would otherwise hold undefined
    // bytes.
    glClearNamedBufferData(buffer, GL_R8UI, GL_RED_INTEGER, GL_UNSIGNED_BYTE, nullptr);
}

void GpuBuffer::Write(std::span<const std::byte> bytes, int fromElement) {
    // Multiplied in 64 bits, since offsets in large buffers exceed an int.
    const std::int64_t from = std::int64_t(fromElement) * stride, size = std::int64_t(bytes.size());
    if (from < 0 || from + size > std::int64_t(count) * stride) throw std::runtime_error("more than the buffer holds");
    glNamedBufferSubData(buffer, from, size, bytes.data());
}

void GpuBuffer::ReadInto(std::span<std::byte> bytes) const {
    glGetNamedBufferSubData(buffer, 0, std::int64_t(bytes.size()), bytes.data());
}
