#include "engine/graphics/Mesh.h"

#include <epoxy/gl.h>

#include <cstring>

namespace {
enum Attribute { Position, Normal, VertexColour, FirstCoordinates, FirstRow = 8 };

// Appends one list to each vertex of a buffer of interleaved numbers.
template <class T> void Weave(const std::vector<T>& list, std::vector<float>& buffer, int stride, int place) {
    for (std::size_t i = 0; i < list.size(); ++i) std::memcpy(&buffer[i * stride + place], &list[i], sizeof(T));
}
}

Mesh::Mesh(MeshData data) { SetData(std::move(data)); }

void Mesh::SetData(MeshData data) {
    triangles = std::move(data);
    changed = true;
    if (triangles.normals.empty()) RecomputeNormals();
    RecomputeBounds();
}

void Mesh::RecomputeBounds() {
    box = {};
    for (const Vector3& position : triangles.positions) box.Add(Double3(position));
}

void Mesh::RecomputeNormals() {
    triangles.normals.assign(triangles.positions.size(), Vector3(0));
    const auto& places = triangles.positions;
    for (const auto& list : triangles.subMeshes)
        for (std::size_t i = 0; i + 2 < list.size(); i += 3) {
            const Vector3 face =
                glm::cross(places[list[i + 1]] - places[list[i]], places[list[i + 2]] - places[list[i]]);
            for (int corner = 0; corner < 3; ++corner)
                triangles.normals[list[i + corner]] += face;  // larger ones count more
        }
    for (Vector3& normal : triangles.normals) {
        const float length = glm::length(normal);
        if (length > 0) normal /= length;
    }
    changed = true;
}

unsigned Mesh::vertexArray() const {
    if (changed) Upload();
    return layout;
}

void Mesh::Upload() const {
    changed = false;
    vertices = GpuName::Make(GpuName::Kind::Buffer);
    indices = GpuName::Make(GpuName::Kind::Buffer);
    layout = GpuName::Make(GpuName::Kind::VertexArray);
    UploadVertices();
    UploadIndices();
}

void Mesh::UploadVertices() const {
    struct Part {
        int attribute, floats, place;
    };
    std::vector<Part> parts;
    int stride = 0;
    const auto add = [&](int attribute, int floats, bool has) {
        if (has) parts.push_back({attribute, floats, std::exchange(stride, stride + floats)});
    };
    add(Position, 3, true);
    add(Normal, 3, !triangles.normals.empty());
    add(VertexColour, 4, !triangles.colours.empty());
    for (int i = 0; i < 4; ++i) add(FirstCoordinates + i, 4, !triangles.coordinates[i].empty());

    std::vector<float> buffer(triangles.positions.size() * stride);
    for (const auto& [attribute, floats, place] : parts) {
        if (attribute == Position) Weave(triangles.positions, buffer, stride, place);
        else if (attribute == Normal) Weave(triangles.normals, buffer, stride, place);
        else if (attribute == VertexColour) Weave(triangles.colours, buffer, stride, place);
        else Weave(triangles.coordinates[attribute - FirstCoordinates], buffer, stride, place);
        glEnableVertexArrayAttrib(layout, attribute);
        glVertexArrayAttribFormat(layout, attribute, floats, GL_FLOAT, false, place * 4);
        glVertexArrayAttribBinding(layout, attribute, 0);
    }
    glNamedBufferStorage(vertices, std::max<std::size_t>(buffer.size() * 4, 4), buffer.data(), 0);
    glVertexArrayVertexBuffer(layout, 0, vertices, 0, stride * 4);
    PrepareInstances();
}

// Where each object is comes from a second buffer, one entry for each copy that is drawn.
void Mesh::PrepareInstances() const {
    for (int row = 0; row < 4; ++row) {
        glEnableVertexArrayAttrib(layout, FirstRow + row);
        glVertexArrayAttribFormat(layout, FirstRow + row, 4, GL_FLOAT, false, row * 16);
        glVertexArrayAttribBinding(layout, FirstRow + row, 1);
    }
    glVertexArrayBindingDivisor(layout, 1, 1);
}

void Mesh::UploadIndices() const {
    const std::size_t size = hasShortIndices() ? 2 : 4;
    std::vector<std::byte> buffer;
    pieces.clear();
    for (const auto& list : triangles.subMeshes) {
        pieces.push_back({buffer.size(), int(list.size())});
        buffer.resize(buffer.size() + list.size() * size);
        std::byte* to = buffer.data() + pieces.back().firstByte;
        if (size == 4) std::memcpy(to, list.data(), list.size() * 4);
        else std::copy(list.begin(), list.end(), reinterpret_cast<std::uint16_t*>(to));
    }
    whole = {0, int(buffer.size() / size)};
    glNamedBufferStorage(indices, std::max<std::size_t>(buffer.size(), 4), buffer.data(), 0);
    glVertexArrayElementBuffer(layout, indices);
}

void Mesh::DrawAlone(const glm::mat4& place, const glm::vec4& extra) const {
    static const GpuName object = GpuName::Make(GpuName::Kind::Buffer);
    glm::mat4 rows = glm::transpose(place);
    rows[3] = extra;
    glNamedBufferData(object, sizeof rows, &rows, GL_STREAM_DRAW);
    glBindVertexArray(vertexArray());
    glBindVertexBuffer(1, object, 0, sizeof rows);
    glDrawElements(GL_TRIANGLES, whole.count, hasShortIndices() ? GL_UNSIGNED_SHORT : GL_UNSIGNED_INT, nullptr);
}
