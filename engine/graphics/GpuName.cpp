/*
 * Owns names of OpenGL objects and splits their end in two. The destructor only notes kind and
 * number under a lock, since its thread may have no OpenGL context; ForgetEnded later deletes what
 * was noted, and must run where the context is current.
 */
#include "engine/graphics/GpuName.h"

#include <epoxy/gl.h>
#include <mutex>
#include <vector>

namespace {
std::mutex mutex;
std::vector<std::pair<GpuName::Kind, unsigned>>& Ended() {
    // Never destroyed, because static names, such as the empty vertex array in FullScreen.cpp, end
    // at program exit and still add themselves here.
    static auto& ended = *new std::vector<std::pair<GpuName::Kind, unsigned>>;  // outlives every owner
    return ended;
}
}

GpuName::~GpuName() {
    // 0 means that nothing is owned: made empty, or moved from.
    if (!number) return;
    const std::scoped_lock lock(mutex);
    Ended().emplace_back(kind, number);
}

GpuName GpuName::Make(Kind kind) {
    unsigned number = 0;
    switch (kind) {
        case Kind::Buffer: glCreateBuffers(1, &number); break;
        case Kind::VertexArray: glCreateVertexArrays(1, &number); break;
        case Kind::Framebuffer: glCreateFramebuffers(1, &number); break;
        case Kind::Sampler: glCreateSamplers(1, &number); break;
        default: break;
    }
    return {kind, number};
}

void GpuName::ForgetEnded() {
    std::vector<std::pair<Kind, unsigned>> ended;
    {
        const std::scoped_lock lock(mutex);
        // Taken out under the lock and deleted after it, so destructors on other threads wait for
        // the swap and not for the driver.
        ended.swap(Ended());
    }
    for (const auto& [kind, number] : ended) switch (kind) {
            case Kind::Buffer: glDeleteBuffers(1, &number); break;
            case Kind::Texture: glDeleteTextures(1, &number); break;
            case Kind::VertexArray: glDeleteVertexArrays(1, &number); break;
            case Kind::Framebuffer: glDeleteFramebuffers(1, &number); break;
            case Kind::Sampler: glDeleteSamplers(1, &number); break;
            case Kind::Program: glDeleteProgram(number); break;
            case Kind::None: break;
        }
}
