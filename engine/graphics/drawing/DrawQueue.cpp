/*
 * Sorts the items, lines their poses up with them and draws neighbours in runs. Clear starts a
 * list, the two Adds fill it, and Send must come before Draw, since runs are found among sorted
 * neighbours and read their poses by place in the sorted list. A run is copies of one piece,
 * pieces of one object or a single item.
 */
#include "engine/graphics/drawing/DrawQueue.h"

#include <epoxy/gl.h>

#include <tuple>

#include "engine/graphics/DrawCounts.h"
#include "engine/graphics/ExtraDraw.h"
#include "engine/graphics/Mesh.h"
#include "engine/graphics/drawing/OpeningCut.h"
#include "engine/graphics/shaders/PassState.h"
#include "engine/graphics/shaders/Programs.h"

// An extra drawing never joins the run of an earlier item, as it brings its own number of copies.
bool DrawItem::LooksLike(const DrawItem& other) const {
    return !extra && std::tie(program, values, piece, mirrored, opens, pass) ==
                         std::tie(other.program, other.values, other.piece, other.mirrored, other.opens, other.pass);
}

bool DrawItem::BelongsTo(const DrawItem& other) const {
    return !extra && std::tie(program, values, mesh, object, pass) ==
                         std::tie(other.program, other.values, other.mesh, other.object, other.pass);
}

bool DrawItem::operator<(const DrawItem& b) const {
    if (queue != b.queue) return queue < b.queue;
    // See-through items go by sorting order, then from far to near: the distances are swapped
    // between the sides, so 20 comes before 5. The others are grouped by pass, program, values and
    // mesh.
    if (queue >= DrawQueue::transparent)
        return std::tie(sortingOrder, b.distance, pass) < std::tie(b.sortingOrder, distance, b.pass);
    return std::tie(pass, program, values, mesh, piece, mirrored, opens) <
           std::tie(b.pass, b.program, b.values, b.mesh, b.piece, b.mirrored, b.opens);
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
    // Item i gets pose i, even if that repeats a pose, so that copies read consecutive ones: a run
    // from 4 up to 7 uses 4, 5 and 6.
    for (const DrawItem& item : items) sorted.push_back(poses[std::size_t(item.object)]);
    if (!buffer) buffer = GpuName::Make(GpuName::Kind::Buffer);
    glNamedBufferData(buffer, std::int64_t(sorted.size() * sizeof(ObjectPose)), sorted.data(), GL_STREAM_DRAW);
    values.Send();
}

void DrawQueue::Draw(int firstQueue, int endQueue, bool depthOnly) {
    DrawRuns(firstQueue, endQueue, depthOnly, false);
    if (std::ranges::none_of(items, &DrawItem::opens)) return;
    OpeningCut::LookPast(true);
    DrawRuns(firstQueue, endQueue, depthOnly, true);
    OpeningCut::LookPast(false);
}

void DrawQueue::DrawRuns(int firstQueue, int endQueue, bool depthOnly, bool within) {
    // Other code may have bound a program since the last draw, so the first run must bind its own.
    usedProgram = 0;
    values.Forget();
    for (std::size_t first = 0, end; first < items.size(); first = end) {
        const DrawItem& item = items[first];
        end = EndOfRun(first);
        if (item.queue >= firstQueue && item.queue < endQueue && item.program && (!within || item.opens))
            DrawRun(first, end, depthOnly, within);
    }
}

std::size_t DrawQueue::EndOfRun(std::size_t first) const {
    const auto run = [&](bool (DrawItem::*goesOn)(const DrawItem&) const) {
        std::size_t end = first + 1;
        while (end < items.size() && (items[end].*goesOn)(items[first])) ++end;
        return end;
    };
    // With the items A, A, A, B the run from 0 ends at 3. Only when no copy follows are further
    // pieces of the same object looked for.
    const std::size_t copies = run(&DrawItem::LooksLike);
    return copies > first + 1 ? copies : run(&DrawItem::BelongsTo);
}

void DrawQueue::DrawRun(std::size_t first, std::size_t end, bool depthOnly, bool within) {
    const DrawItem& item = items[first];
    PassState state = Programs::Pass(*item.shader, item.pass).state;
    if (depthOnly) state.colours = 0;
    if (item.opens) {
        state.usesStencil = true;
        // What opens is drawn twice: first where the stencil lacks the mark, then where it has it.
        state.stencilTest = within ? Comparison::Equal : Comparison::NotEqual;
        state.stencilReference = OpeningCut::mark;
    }
    if (std::exchange(usedProgram, item.program) != item.program) {
        glUseProgram(item.program);
        ++DrawCounts::now.shaders;
    }
    state.Apply(item.mirrored);
    DrawCounts::now.materials += values.Bind(*item.shader, item.values);
    DrawCounts::now.draws += 1;
    // Copies share their piece, so a different last piece means a run made by BelongsTo.
    if (!item.extra && items[end - 1].piece != item.piece) return DrawPieces(first, end);
    const int copies = int(end - first);
    DrawCounts::now.copies += copies;
    if (item.extra) return DrawExtra(item, first);
    DrawCounts::now.triangles += item.piece->count / 3 * copies;
    item.mesh->Draw(*item.piece, buffer, first, copies);
}

void DrawQueue::DrawPieces(std::size_t first, std::size_t end) {
    pieces.clear();
    for (std::size_t i = first; i < end; ++i) {
        pieces.push_back(items[i].piece);
        DrawCounts::now.triangles += items[i].piece->count / 3;
    }
    DrawCounts::now.copies += 1;
    // The pieces belong to one object, so the pose of the first item serves them all.
    items[first].mesh->Draw(pieces, buffer, first);
}

// All copies share one pose: the shader tells them apart.
void DrawQueue::DrawExtra(const DrawItem& item, std::size_t place) {
    static const Mesh corners(MeshData{.subMeshes = {{}}});
    if (item.mesh) return item.mesh->DrawInOnePlace(buffer, place, item.extra->copies);
    // Without a mesh a layout and a pose must still be bound. This call binds them and draws
    // nothing; the shader then has to make the corners from their index.
    corners.onCard().DrawInOnePlace(buffer, place, 0);
    glDrawArraysInstanced(GL_TRIANGLES, 0, item.extra->corners, item.extra->copies);
}
