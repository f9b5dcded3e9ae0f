/*
 * Keeps a mesh's corners and indices in buffers on the card and draws them with poses from a
 * second binding. The first constructor settles the layout from the kinds of values present. The
 * others build on it: one sends a whole mesh, the other reserves room that WriteCorners and
 * WriteTriangles fill slot by slot. Pack turns triangles into parts and pieces, whose first byte
 * and count are what the drawing methods need.
 */
#include "engine/graphics/drawing/MeshOnCard.h"

#include <epoxy/gl.h>

#include <cstring>

namespace {
enum Attribute { Position, Normal, VertexColour, FirstCoordinates, FirstRow = 8 };
// Four rows of four floats, 64 bytes, the same as an ObjectPose.
constexpr std::size_t poseSize = sizeof(glm::mat4);
constexpr std::size_t largestPart = 5000;  // triangles

// Writes one list into each vertex of a buffer of interleaved numbers.
template <class T> void Weave(const std::vector<T>& list, std::vector<float>& buffer, int stride, int place) {
    // The buffer has room for as many corners as there are positions, so no list may be longer
    // than that.
    for (std::size_t i = 0; i < list.size(); ++i) std::memcpy(&buffer[i * stride + place], &list[i], sizeof(T));
}

template <class T> void Send(unsigned buffer, const std::vector<T>& data) {
    const std::int64_t size = std::int64_t(data.size() * sizeof(T));
    // An empty list still gets a buffer of 4 bytes, left unfilled.
    glNamedBufferData(buffer, std::max<std::int64_t>(size, 4), size > 0 ? data.data() : nullptr, GL_STATIC_DRAW);
}
template <class T> void Write(unsigned buffer, std::size_t firstByte, const std::vector<T>& data) {
    // This can't enlarge the buffer: the room must have been made before.
    glNamedBufferSubData(buffer, std::int64_t(firstByte), std::int64_t(data.size() * sizeof(T)), data.data());
}

// OpenGL takes byte offsets into a bound buffer as pointers.
const void* Offset(std::size_t bytes) { return reinterpret_cast<const void*>(bytes); }
}

MeshOnCard::MeshOnCard(const MeshData& kinds)
    : vertices(GpuName::Make(GpuName::Kind::Buffer)),
      indices(GpuName::Make(GpuName::Kind::Buffer)),
      layout(GpuName::Make(GpuName::Kind::VertexArray)) {
    const auto add = [&](int attribute, int floats, bool has) {
        // The old stride is the field's place: positions, normals and one set of coordinates lie
        // at 0, 3 and 6, and the stride ends at 10 floats.
        if (has) fields.push_back({attribute, floats, std::exchange(stride, stride + floats)});
    };
    add(Position, 3, true);
    add(Normal, 3, !kinds.normals.empty());
    add(VertexColour, 4, !kinds.colours.empty());
    for (int i = 0; i < 4; ++i) add(FirstCoordinates + i, 4, !kinds.coordinates[i].empty());
    for (const auto& [attribute, floats, place] : fields) {
        glEnableVertexArrayAttrib(layout, attribute);
        glVertexArrayAttribFormat(layout, attribute, floats, GL_FLOAT, false, place * 4);
        glVertexArrayAttribBinding(layout, attribute, 0);
    }
    glVertexArrayVertexBuffer(layout, 0, vertices, 0, stride * 4);
    glVertexArrayElementBuffer(layout, indices);
    PreparePoses();
}

void MeshOnCard::PreparePoses() {
    for (int row = 0; row < 4; ++row) {
        glEnableVertexArrayAttrib(layout, FirstRow + row);
        glVertexArrayAttribFormat(layout, FirstRow + row, 4, GL_FLOAT, false, row * 16);
        glVertexArrayAttribBinding(layout, FirstRow + row, 1);
    }
    // Poses advance once per copy instead of once per corner.
    glVertexArrayBindingDivisor(layout, 1, 1);
}

MeshOnCard::MeshOnCard(const MeshData& data, const Bounds& bounds, bool isScenery) : MeshOnCard(data) {
    // 65536 corners have indices up to 65535, which just fit 16 bits. This must be set before
    // SendTriangles, as Pack writes indices by it.
    isShort = data.positions.size() <= 0x10000;
    Send(vertices, Interleaved(data));
    SendTriangles(data, bounds, isScenery);
}

std::vector<float> MeshOnCard::Interleaved(const MeshData& data) const {
    std::vector<float> buffer(data.positions.size() * std::size_t(stride));
    // Follows the layout and not the data: a list that is missing leaves zeros, and one that the
    // layout lacks is left out.
    for (const auto& [attribute, floats, place] : fields) {
        if (attribute == Position) Weave(data.positions, buffer, stride, place);
        else if (attribute == Normal) Weave(data.normals, buffer, stride, place);
        else if (attribute == VertexColour) Weave(data.colours, buffer, stride, place);
        else Weave(data.coordinates[std::size_t(attribute - FirstCoordinates)], buffer, stride, place);
    }
    return buffer;
}

void MeshOnCard::SendTriangles(const MeshData& data, const Bounds& bounds, bool isScenery) {
    std::vector<std::byte> buffer;
    all.clear();
    // Scenery is split into parts with bounds of their own, so that a view can leave some out;
    // other meshes stay in one part.
    for (const MeshPart& part :
         isScenery ? MeshPart::Split(data, largestPart) : std::vector<MeshPart>{{bounds, data.subMeshes}})
        all.push_back(Pack(part, buffer.size(), 0, buffer));
    Send(indices, buffer);
}

// Adds its triangles to what goes to the card, where they begin at that byte.
MeshOnCard::Part MeshOnCard::Pack(const MeshPart& part, std::size_t firstByte, std::uint32_t firstCorner,
                                  std::vector<std::byte>& buffer) const {
    // Piece 0 spans all sub-meshes, which works because they lie one after another. With 16-bit
    // indices from byte 0, lists of 6 and 3 give the pieces (0, 9), (0, 6) and (12, 3).
    Part packed{part.bounds, {{firstByte, 0}}};
    for (const auto& list : part.subMeshes) {
        packed.pieces.push_back({firstByte, int(list.size())});
        packed.pieces[0].count += int(list.size());
        firstByte += list.size() * indexSize();
        const std::size_t before = buffer.size();
        buffer.resize(before + list.size() * indexSize());
        const auto write = [&](auto* to) {
            // Adding firstCorner turns a slot's own numbering into that of the whole buffer:
            // corner 5 of a slot that begins at 200 becomes 205.
            for (const std::uint32_t corner : list)
                *to++ = std::remove_reference_t<decltype(*to)>(firstCorner + corner);
        };
        if (isShort) write(reinterpret_cast<std::uint16_t*>(buffer.data() + before));
        else write(reinterpret_cast<std::uint32_t*>(buffer.data() + before));
    }
    return packed;
}

// In slots

MeshOnCard::MeshOnCard(const MeshData& kinds, const Slots& room) : MeshOnCard(kinds) {
    slots = room;
    // Indices count through all slots, so their total decides: 64 slots of 1000 corners make 64000
    // and fit 16 bits, 66 make 66000 and don't.
    isShort = room.count * room.corners <= 0x10000;
    all.resize(std::size_t(room.count), {{}, std::vector<Piece>(kinds.subMeshes.size() + 1)});
    glNamedBufferData(vertices, std::int64_t(room.count) * room.corners * stride * 4, nullptr, GL_STATIC_DRAW);
    glNamedBufferData(indices, std::int64_t(room.count) * room.indices * std::int64_t(indexSize()), nullptr,
                      GL_STATIC_DRAW);
}

void MeshOnCard::WriteCorners(int slot, const MeshData& data) {
    // Slot 2, with room for 100 corners of 10 floats, begins at byte 8000. The data must fit the
    // slot's room, or it would run on into the next.
    Write(vertices, std::size_t(slot * slots.corners * stride) * 4, Interleaved(data));
}

void MeshOnCard::WriteTriangles(int slot, const MeshPart& part) {
    std::vector<std::byte> buffer;
    const std::size_t firstByte = std::size_t(slot * slots.indices) * indexSize();
    all[std::size_t(slot)] = Pack(part, firstByte, std::uint32_t(slot * slots.corners), buffer);
    // After a shorter list, older indices stay behind in the buffer, but the new counts don't
    // reach them.
    if (!buffer.empty()) Write(indices, firstByte, buffer);
}

// Drawing

unsigned MeshOnCard::indexType() const { return isShort ? GL_UNSIGNED_SHORT : GL_UNSIGNED_INT; }

void MeshOnCard::Draw(const Piece& piece, unsigned poses, std::size_t first, int copies) const {
    glBindVertexArray(layout);
    glBindVertexBuffer(1, poses, 0, poseSize);
    // The base instance makes copy n read pose first + n.
    glDrawElementsInstancedBaseInstance(GL_TRIANGLES, piece.count, indexType(), Offset(piece.firstByte), copies,
                                        unsigned(first));
}

void MeshOnCard::Draw(std::span<const Piece* const> pieces, unsigned poses, std::size_t place) const {
    static std::vector<int> counts;
    static std::vector<const void*> offsets;
    counts.clear();
    offsets.clear();
    for (const Piece* piece : pieces) {
        counts.push_back(piece->count);
        offsets.push_back(Offset(piece->firstByte));
    }
    glBindVertexArray(layout);
    // glMultiDrawElements takes no base instance, so the binding itself begins at the pose.
    glBindVertexBuffer(1, poses, std::int64_t(place * poseSize), poseSize);
    glMultiDrawElements(GL_TRIANGLES, counts.data(), indexType(), offsets.data(), int(pieces.size()));
}

void MeshOnCard::DrawInOnePlace(unsigned poses, std::size_t place, int copies) const {
    glBindVertexArray(layout);
    // A stride of 0 gives all copies the same pose.
    glBindVertexBuffer(1, poses, std::int64_t(place * poseSize), 0);
    for (const Part& part : all)
        glDrawElementsInstanced(GL_TRIANGLES, part.piece(-1).count, indexType(), Offset(part.piece(-1).firstByte),
                                copies);
}

void MeshOnCard::DrawAlone(const glm::mat4& place, const glm::vec4& extra) const {
    static const GpuName pose = GpuName::Make(GpuName::Kind::Buffer);
    // The last row of a matrix that only moves, turns and scales is 0, 0, 0, 1, so its place is
    // free for `extra`.
    glm::mat4 rows = glm::transpose(place);
    rows[3] = extra;
    glNamedBufferData(pose, sizeof rows, &rows, GL_STREAM_DRAW);
    DrawInOnePlace(pose, 0, 1);
}
