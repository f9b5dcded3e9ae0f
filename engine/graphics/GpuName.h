// The number by which the graphics card knows a thing. Whoever owns it may end on any thread;
// the card forgets the thing on the main one.
#pragma once

#include <cstdint>
#include <utility>

class GpuName {
public:
    enum class Kind : std::uint8_t { None, Buffer, Texture, VertexArray, Framebuffer, Program, Sampler };

    GpuName() = default;
    GpuName(Kind kind, unsigned number) : kind(kind), number(number) {}
    GpuName(GpuName&& other) noexcept : kind(other.kind), number(std::exchange(other.number, 0)) {}
    GpuName& operator=(GpuName&& other) noexcept {
        std::swap(kind, other.kind);
        std::swap(number, other.number);
        return *this;
    }
    ~GpuName();

    operator unsigned() const { return number; }
    static GpuName Make(Kind kind);  // not for programs and textures, which need to know more

    static void ForgetEnded();  // once a frame

private:
    Kind kind = Kind::None;
    unsigned number = 0;
};
