/*
 * Fetches data from the card in two steps. Both forms of Of let the card copy into a buffer of its
 * own and put a fence behind that, then queue the request. Report and Finish later go through the
 * queue, read the buffers whose fences have been passed and call the answers. The queue has no
 * lock, so all of this belongs on one thread.
 */
#include "engine/graphics/textures/ReadBack.h"

#include <epoxy/gl.h>

#include "engine/graphics/shaders/GpuBuffer.h"
#include "engine/graphics/textures/Formats.h"
#include "engine/log/Log.h"

namespace {
struct Request {
    GpuName copy;
    std::size_t size;
    GLsync done;
    Lifeline asker;
    ReadBack::Answer answer;
};
std::vector<Request> waiting;

GpuName MakeCopy(std::size_t size) {
    GpuName copy = GpuName::Make(GpuName::Kind::Buffer);
    glNamedBufferData(copy, std::int64_t(size), nullptr, GL_STREAM_READ);
    return copy;
}

void Wait(GpuName copy, std::size_t size, const Object* asker, ReadBack::Answer answer) {
    // The fence must come after the copy command, as it tells only about what was asked before it.
    const GLsync done = glFenceSync(GL_SYNC_GPU_COMMANDS_COMPLETE, 0);
    waiting.push_back({std::move(copy), size, done, Lifeline(asker), std::move(answer)});
}

bool IsDone(const Request& request, std::uint64_t patience) {
    // Without the flush, the fence might stay in the driver's queue, and waiting for it would
    // never end.
    const GLenum state = glClientWaitSync(request.done, GL_SYNC_FLUSH_COMMANDS_BIT, patience);
    return state != GL_TIMEOUT_EXPIRED;
}

void Deliver(const Request& request) {
    // The fence goes first, so that it is freed for dropped answers too.
    glDeleteSync(request.done);
    // A request without an asker is always answered; one whose asker has died is not.
    if (request.asker.IsSet() && !request.asker.IsAlive()) return;
    std::vector<std::byte> bytes(request.size);
    glGetNamedBufferSubData(request.copy, 0, std::int64_t(bytes.size()), bytes.data());
    // An answer that throws must not keep the others from theirs.
    try {
        request.answer({bytes});
    } catch (const std::exception& error) { Log::Exception(error, "read-back"); }
}

void ReportThose(std::uint64_t patience) {
    // Answers may ask again: that waits for another frame.
    std::vector<Request> asked = std::exchange(waiting, {});
    // The first unfinished request ends the round, even if later ones are ready: this keeps the
    // order of asking.
    std::size_t ready = 0;
    while (ready < asked.size() && IsDone(asked[ready], patience)) Deliver(asked[ready++]);
    // What is left goes before the requests that answers have just added, as it is older.
    waiting.insert(waiting.begin(), std::make_move_iterator(asked.begin() + std::ptrdiff_t(ready)),
                   std::make_move_iterator(asked.end()));
}
}

void ReadBack::Of(const GpuBuffer& buffer, const Object* asker, Answer answer) {
    const std::size_t size = std::size_t(buffer.count) * buffer.stride;
    GpuName copy = MakeCopy(size);
    glCopyNamedBufferSubData(buffer.gpuName(), copy, 0, 0, std::int64_t(size));
    Wait(std::move(copy), size, asker, std::move(answer));
}

void ReadBack::Of(const Texture& texture, Slice slice, Area area, const Object* asker, Answer answer) {
    const FormatOnCard& format = OnCard(texture.layout().format);
    if (area.width == 0) area.width = std::max(texture.width() >> slice.mip, 1);
    if (area.height == 0) area.height = std::max(texture.height() >> slice.mip, 1);
    const std::size_t size = std::size_t(area.width) * area.height * format.bytes;
    GpuName copy = MakeCopy(size);
    // Rows follow each other without gaps, as the size above assumes: by default, 3 pixels of one
    // byte would take 4.
    glPixelStorei(GL_PACK_ALIGNMENT, 1);
    glBindBuffer(GL_PIXEL_PACK_BUFFER, copy);
    // With a pack buffer bound, the last argument is an offset into it: null means its start, and
    // the call needn't wait for the pixels.
    glGetTextureSubImage(texture.gpuName(), slice.mip, area.x, area.y, slice.index, area.width, area.height, 1,
                         format.channels, format.type, int(size), nullptr);
    // If it stayed bound, later reads into memory would take their pointers for offsets.
    glBindBuffer(GL_PIXEL_PACK_BUFFER, 0);
    Wait(std::move(copy), size, asker, std::move(answer));
}

void ReadBack::Report() { ReportThose(0); }
void ReadBack::Finish() { ReportThose(GL_TIMEOUT_IGNORED); }
