#include "engine/graphics/drawing/DrawList.h"

#include <epoxy/gl.h>

#include <tuple>

#include "engine/graphics/ExtraDraw.h"
#include "engine/graphics/Renderer.h"
#include "engine/graphics/drawing/PassState.h"
#include "engine/graphics/drawing/Programs.h"
#include "engine/scene/SceneObject.h"

namespace {
const Material& MissingMaterial() {
    static const Material missing("Missing");
    return missing;
}

const Material& MaterialOf(const Renderer& renderer, int subMesh) {
    const auto& materials = renderer.materials;
    const bool known = subMesh < int(materials.size()) && materials[subMesh];
    return known ? *materials[subMesh] : MissingMaterial();
}

// Solid all over and moved by nothing but its object: its depth needs no shader of its own.
bool HasPlainDepth(const Material& material) {
    return material.queue() < DrawList::cutout && Programs::Pass(material.shader(), 0).vertex.empty();
}
const PassState& StateOf(const Material& material) { return Programs::Pass(material.shader(), 0).state; }
}

void DrawList::Begin(const Double3& from, const PropertyBlock& global) {
    eye = from;
    globals = &global;
    looks.clear();
    values.Clear();
    items.clear();
    objects.clear();
}

void DrawList::Add(const Renderer& renderer) {
    Matrix4 place = renderer.transform().localToWorld();
    place[3] -= glm::dvec4(ToGlm(eye), 0);
    const glm::mat4 rows = glm::transpose(glm::mat4(place));
    Item item{};
    item.object = int(objects.size());
    item.distance = float(glm::length(glm::dvec3(place[3])));
    item.mirrored = glm::determinant(glm::dmat3(place)) < 0;
    item.mesh = renderer.mesh.get();
    item.sortingOrder = renderer.sortingOrder;
    objects.push_back(
        {{rows[0], rows[1], rows[2]}, glm::vec4(float(renderer.object().layer), renderer.takesShadows, 0, 0)});
    if (purpose == For::Depth && AddWholeMesh(renderer, item)) return;
    for (int i = 0; i < item.mesh->subMeshCount(); ++i) AddSubMesh(renderer, i, item);
}

void DrawList::Add(const ExtraDrawing& drawing) {
    const Material& material = *drawing.material;
    const Look look = MakeLook(material, &drawing.values, nullptr);
    if (purpose == For::Depth && (look.queue >= transparent || !StateOf(material).writesDepth)) return;
    Item item{};
    item.object = int(objects.size());
    objects.push_back({{{1, 0, 0, -eye.x}, {0, 1, 0, -eye.y}, {0, 0, 1, -eye.z}}, {float(drawing.layer), 1, 0, 0}});
    item.queue = look.queue;
    item.values = look.values;
    item.shader = look.shader;
    item.mesh = drawing.mesh.get();
    item.extra = &drawing;
    if (!drawing.bounds.IsEmpty()) item.distance = float((drawing.bounds.centre() - eye).magnitude());
    item.program = Programs::For(*look.shader, 0, look.keywords, purpose == For::Depth);
    items.push_back(item);
}

bool DrawList::AddWholeMesh(const Renderer& renderer, const Item& whole) {
    const Material& first = MaterialOf(renderer, 0);
    for (int i = 0; i < whole.mesh->subMeshCount(); ++i) {
        const Material& material = MaterialOf(renderer, i);
        if (!HasPlainDepth(material) || StateOf(material).cull != StateOf(first).cull) return false;
    }
    static const Material sides[] = {Material("Depth"), Material("DepthInside"), Material("DepthBothSides")};
    const Look& look = LookOf(sides[int(StateOf(first).cull)]);
    Item item = whole;
    item.shader = look.shader;
    item.program = Programs::For(*look.shader, 0, 0);
    item.subMesh = -1;
    items.push_back(item);
    return true;
}

void DrawList::AddSubMesh(const Renderer& renderer, int subMesh, Item item) {
    const Material& material = MaterialOf(renderer, subMesh);
    const PropertyBlock &ofMaterial = renderer.block(subMesh), &ofRenderer = renderer.block();
    const bool isPlain = ofMaterial.IsEmpty() && ofRenderer.IsEmpty();
    const Look look = isPlain ? LookOf(material) : MakeLook(material, &ofMaterial, &ofRenderer);
    const bool depthOnly = purpose == For::Depth;
    if (depthOnly && (look.queue >= transparent || !StateOf(material).writesDepth)) return;
    item.subMesh = subMesh;
    item.queue = look.queue;
    item.values = look.values;
    item.shader = look.shader;
    for (item.pass = 0; item.pass < (depthOnly ? 1 : look.shader->passCount()); ++item.pass) {
        item.program = Programs::For(*look.shader, item.pass, look.keywords, depthOnly);
        items.push_back(item);
    }
}

const DrawList::Look& DrawList::LookOf(const Material& material) {
    const auto found = looks.find(&material);
    return found != looks.end() ? found->second
                                : looks.emplace(&material, MakeLook(material, nullptr, nullptr)).first->second;
}

DrawList::Look DrawList::MakeLook(const Material& material, const PropertyBlock* ofMaterial,
                                  const PropertyBlock* ofRenderer) {
    const Shader& shader = material.shader();
    const PropertyBlock* blocks[] = {ofMaterial, ofRenderer, &material, globals};
    return {&shader, material.queue(), Programs::KeywordBits(shader, &material), values.Add(shader, blocks)};
}

bool DrawList::Item::LooksLike(const Item& other) const {
    return !extra && std::tie(program, values, mesh, subMesh, mirrored, pass) ==
                         std::tie(other.program, other.values, other.mesh, other.subMesh, other.mirrored, other.pass);
}

bool DrawList::Item::operator<(const Item& b) const {
    if (queue != b.queue) return queue < b.queue;
    if (queue >= transparent)
        return std::tie(sortingOrder, b.distance, pass) < std::tie(b.sortingOrder, distance, b.pass);
    return std::tie(pass, program, values, mesh, subMesh, mirrored) <
           std::tie(b.pass, b.program, b.values, b.mesh, b.subMesh, b.mirrored);
}

void DrawList::Send() {
    std::stable_sort(items.begin(), items.end());
    sorted.clear();
    for (const Item& item : items) sorted.push_back(objects[item.object]);
    if (!buffer) buffer = GpuName::Make(GpuName::Kind::Buffer);
    glNamedBufferData(buffer, std::int64_t(sorted.size() * sizeof(ObjectPose)), sorted.data(), GL_STREAM_DRAW);
    values.Send();
}

void DrawList::Draw(int firstQueue, int endQueue) {
    drawCount = materialChanges = 0;
    values.Forget();
    for (std::size_t first = 0, end; first < items.size(); first = end) {
        const Item& item = items[first];
        for (end = first + 1; end < items.size() && items[end].LooksLike(item);) ++end;
        if (item.queue >= firstQueue && item.queue < endQueue && item.program) DrawRun(first, end);
    }
}

void DrawList::DrawRun(std::size_t first, std::size_t end) {
    const Item& item = items[first];
    PassState state = Programs::Pass(*item.shader, item.pass).state;
    if (purpose == For::Depth) state.colours = 0;
    glUseProgram(item.program);
    state.Apply(item.mirrored);
    materialChanges += values.Bind(*item.shader, item.values);
    ++drawCount;
    if (item.extra) return DrawExtra(item, first);
    glBindVertexArray(item.mesh->vertexArray());
    glBindVertexBuffer(1, buffer, 0, sizeof(ObjectPose));
    const Mesh::Piece piece = item.mesh->piece(item.subMesh);
    glDrawElementsInstancedBaseInstance(
        GL_TRIANGLES, piece.count, item.mesh->hasShortIndices() ? GL_UNSIGNED_SHORT : GL_UNSIGNED_INT,
        reinterpret_cast<const void*>(piece.firstByte), int(end - first), unsigned(first));
}

// All copies share one pose: the shader tells them apart.
void DrawList::DrawExtra(const Item& item, std::size_t place) {
    static const Mesh corners(MeshData{.subMeshes = {{}}});
    const Mesh& mesh = item.mesh ? *item.mesh : corners;
    glBindVertexArray(mesh.vertexArray());
    glBindVertexBuffer(1, buffer, std::int64_t(place * sizeof(ObjectPose)), 0);
    if (!item.mesh) glDrawArraysInstanced(GL_TRIANGLES, 0, item.extra->corners, item.extra->copies);
    else
        glDrawElementsInstanced(GL_TRIANGLES, mesh.piece(0).count,
                                mesh.hasShortIndices() ? GL_UNSIGNED_SHORT : GL_UNSIGNED_INT, nullptr,
                                item.extra->copies);
}
