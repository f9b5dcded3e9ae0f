#include "engine/graphics/drawing/MeshOnCard.h"

#include <epoxy/gl.h>

#include <cstring>

namespace {
enum Attribute { Position, Normal, VertexColour, FirstCoordinates, FirstRow = 8 };
constexpr std::size_t poseSize = sizeof(glm::mat4);
constexpr std::size_t largestPart = 5000;  // triangles

// Writes one list into each vertex of a buffer of interleaved numbers.
template <class T> void Weave(const std::vector<T>& list, std::vector<float>& buffer, int stride, int place) {
    for (std::size_t i = 0; i < list.size(); ++i) std::memcpy(&buffer[i * stride + place], &list[i], sizeof(T));
}
}

MeshOnCard::MeshOnCard(const MeshData& data, const Bounds& bounds, bool isScenery)
    : isShort(data.positions.size() <= 0xffff),
      vertices(GpuName::Make(GpuName::Kind::Buffer)),
      indices(GpuName::Make(GpuName::Kind::Buffer)),
      layout(GpuName::Make(GpuName::Kind::VertexArray)) {
    SendVertices(data);
    PreparePoses();
    if (isScenery) SendIndices(MeshPart::Split(data, largestPart));
    else SendIndices({{bounds, data.subMeshes}});
}

void MeshOnCard::SendVertices(const MeshData& data) {
    struct Field {
        int attribute, floats, place;
    };
    std::vector<Field> fields;
    int stride = 0;
    const auto add = [&](int attribute, int floats, bool has) {
        if (has) fields.push_back({attribute, floats, std::exchange(stride, stride + floats)});
    };
    add(Position, 3, true);
    add(Normal, 3, !data.normals.empty());
    add(VertexColour, 4, !data.colours.empty());
    for (int i = 0; i < 4; ++i) add(FirstCoordinates + i, 4, !data.coordinates[i].empty());

    std::vector<float> buffer(data.positions.size() * stride);
    for (const auto& [attribute, floats, place] : fields) {
        if (attribute == Position) Weave(data.positions, buffer, stride, place);
        else if (attribute == Normal) Weave(data.normals, buffer, stride, place);
        else if (attribute == VertexColour) Weave(data.colours, buffer, stride, place);
        else Weave(data.coordinates[attribute - FirstCoordinates], buffer, stride, place);
        glEnableVertexArrayAttrib(layout, attribute);
        glVertexArrayAttribFormat(layout, attribute, floats, GL_FLOAT, false, place * 4);
        glVertexArrayAttribBinding(layout, attribute, 0);
    }
    glNamedBufferStorage(vertices, std::max<std::int64_t>(std::int64_t(buffer.size() * 4), 4), buffer.data(), 0);
    glVertexArrayVertexBuffer(layout, 0, vertices, 0, stride * 4);
}

void MeshOnCard::PreparePoses() {
    for (int row = 0; row < 4; ++row) {
        glEnableVertexArrayAttrib(layout, FirstRow + row);
        glVertexArrayAttribFormat(layout, FirstRow + row, 4, GL_FLOAT, false, row * 16);
        glVertexArrayAttribBinding(layout, FirstRow + row, 1);
    }
    glVertexArrayBindingDivisor(layout, 1, 1);
}

void MeshOnCard::SendIndices(const std::vector<MeshPart>& parts) {
    const std::size_t size = isShort ? 2 : 4;
    std::vector<std::byte> buffer;
    for (const MeshPart& part : parts) {
        std::vector<Piece>& pieces = all.emplace_back(Part{part.bounds, {{buffer.size(), 0}}}).pieces;
        for (const auto& list : part.subMeshes) {
            pieces.push_back({buffer.size(), int(list.size())});
            pieces[0].count += int(list.size());
            buffer.resize(buffer.size() + list.size() * size);
            std::byte* to = buffer.data() + pieces.back().firstByte;
            if (size == 4) std::memcpy(to, list.data(), list.size() * 4);
            else std::copy(list.begin(), list.end(), reinterpret_cast<std::uint16_t*>(to));
        }
    }
    glNamedBufferStorage(indices, std::max<std::int64_t>(std::int64_t(buffer.size()), 4), buffer.data(), 0);
    glVertexArrayElementBuffer(layout, indices);
}

void MeshOnCard::Draw(const Piece& piece, unsigned poses, std::size_t first, int copies) const {
    glBindVertexArray(layout);
    glBindVertexBuffer(1, poses, 0, poseSize);
    glDrawElementsInstancedBaseInstance(GL_TRIANGLES, piece.count, isShort ? GL_UNSIGNED_SHORT : GL_UNSIGNED_INT,
                                        reinterpret_cast<const void*>(piece.firstByte), copies, unsigned(first));
}

void MeshOnCard::DrawInOnePlace(unsigned poses, std::size_t place, int copies) const {
    glBindVertexArray(layout);
    glBindVertexBuffer(1, poses, std::int64_t(place * poseSize), 0);
    for (const Part& part : all)
        glDrawElementsInstanced(GL_TRIANGLES, part.piece(-1).count, isShort ? GL_UNSIGNED_SHORT : GL_UNSIGNED_INT,
                                reinterpret_cast<const void*>(part.piece(-1).firstByte), copies);
}

void MeshOnCard::DrawAlone(const glm::mat4& place, const glm::vec4& extra) const {
    static const GpuName pose = GpuName::Make(GpuName::Kind::Buffer);
    glm::mat4 rows = glm::transpose(place);
    rows[3] = extra;
    glNamedBufferData(pose, sizeof rows, &rows, GL_STREAM_DRAW);
    DrawInOnePlace(pose, 0, 1);
}
