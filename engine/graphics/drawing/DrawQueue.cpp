#include "engine/graphics/drawing/DrawQueue.h"

#include <epoxy/gl.h>

#include <tuple>

#include "engine/graphics/DrawCounts.h"
#include "engine/graphics/ExtraDraw.h"
#include "engine/graphics/Mesh.h"
#include "engine/graphics/shaders/PassState.h"
#include "engine/graphics/shaders/Programs.h"

bool DrawItem::LooksLike(const DrawItem& other) const {
    return !extra && std::tie(program, values, piece, mirrored, pass) ==
                         std::tie(other.program, other.values, other.piece, other.mirrored, other.pass);
}

bool DrawItem::operator<(const DrawItem& b) const {
    if (queue != b.queue) return queue < b.queue;
    if (queue >= DrawQueue::transparent)
        return std::tie(sortingOrder, b.distance, pass) < std::tie(b.sortingOrder, distance, b.pass);
    return std::tie(pass, program, values, mesh, piece, mirrored) <
           std::tie(b.pass, b.program, b.values, b.mesh, b.piece, b.mirrored);
}

void DrawQueue::Clear() {
    values.Clear();
    items.clear();
    poses.clear();
}

int DrawQueue::Add(const ObjectPose& pose) {
    poses.push_back(pose);
    return int(poses.size()) - 1;
}

void DrawQueue::Send() {
    std::stable_sort(items.begin(), items.end());
    sorted.clear();
    for (const DrawItem& item : items) sorted.push_back(poses[std::size_t(item.object)]);
    if (!buffer) buffer = GpuName::Make(GpuName::Kind::Buffer);
    glNamedBufferData(buffer, std::int64_t(sorted.size() * sizeof(ObjectPose)), sorted.data(), GL_STREAM_DRAW);
    values.Send();
}

void DrawQueue::Draw(int firstQueue, int endQueue, bool depthOnly) {
    usedProgram = 0;
    values.Forget();
    for (std::size_t first = 0, end; first < items.size(); first = end) {
        const DrawItem& item = items[first];
        for (end = first + 1; end < items.size() && items[end].LooksLike(item);) ++end;
        if (item.queue >= firstQueue && item.queue < endQueue && item.program) DrawRun(first, end, depthOnly);
    }
}

void DrawQueue::DrawRun(std::size_t first, std::size_t end, bool depthOnly) {
    const DrawItem& item = items[first];
    const int copies = int(end - first);
    PassState state = Programs::Pass(*item.shader, item.pass).state;
    if (depthOnly) state.colours = 0;
    if (std::exchange(usedProgram, item.program) != item.program) {
        glUseProgram(item.program);
        ++DrawCounts::now.shaders;
    }
    state.Apply(item.mirrored);
    DrawCounts::now.materials += values.Bind(*item.shader, item.values);
    DrawCounts::now.draws += 1;
    DrawCounts::now.copies += copies;
    if (item.extra) return DrawExtra(item, first);
    DrawCounts::now.triangles += item.piece->count / 3 * copies;
    item.mesh->Draw(*item.piece, buffer, first, copies);
}

// All copies share one pose: the shader tells them apart.
void DrawQueue::DrawExtra(const DrawItem& item, std::size_t place) {
    static const Mesh corners(MeshData{.subMeshes = {{}}});
    if (item.mesh) return item.mesh->DrawInOnePlace(buffer, place, item.extra->copies);
    corners.onCard().DrawInOnePlace(buffer, place, 0);
    glDrawArraysInstanced(GL_TRIANGLES, 0, item.extra->corners, item.extra->copies);
}
