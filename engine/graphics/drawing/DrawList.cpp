/*
 * Turns renderers and extra drawings into DrawItems for one view. Begin takes the camera and
 * empties the list, the Adds fill it, and Send must then come before Draw. For a renderer,
 * ChooseMesh and FindVisibleParts leave their results in `mesh` and `visible`, which the steps
 * after them read. Looks are cached per material and refer to values kept in the queue.
 */
#include "engine/graphics/drawing/DrawList.h"

#include <climits>
#include <cmath>

#include "engine/graphics/Camera.h"
#include "engine/graphics/ExtraDraw.h"
#include "engine/graphics/Graphics.h"
#include "engine/graphics/Renderer.h"
#include "engine/graphics/drawing/Missing.h"
#include "engine/graphics/shaders/Programs.h"
#include "engine/scene/SceneObject.h"

namespace {
constexpr double unseen = 0.5;  // pixels that a coarser mesh may differ by

// Falls back to the missing material when the list is too short, the entry is null or there is no
// mesh. Without a mesh it logs nothing, as ChooseMesh has already done so.
const Material& MaterialOf(const Renderer& renderer, int subMesh) {
    const auto& materials = renderer.materials;
    const bool known = subMesh < int(materials.size()) && materials[std::size_t(subMesh)];
    if (known && renderer.mesh) return *materials[std::size_t(subMesh)];
    if (renderer.mesh) LogMissing(renderer, "material");
    return MissingMaterial();
}

const PassState& StateOf(const Material& material) { return Programs::Pass(material.shader(), 0).state; }

// Solid all over and moved by nothing but its object: its depth needs no shader of its own.
bool HasPlainDepth(const Material& material) {
    return material.queue() < DrawQueue::cutout && Programs::Pass(material.shader(), 0).vertex.empty();
}
bool HasDepth(const Material& material) {
    return material.queue() < DrawQueue::transparent && StateOf(material).writesDepth;
}
}

void DrawList::Begin(const Camera& from, const ViewVolume* seen) {
    camera = &from;
    eye = from.transform().position();
    volume = seen;
    // Looks hold places in queue.values, which queue.Clear empties, so the two must be cleared
    // together.
    looks.clear();
    queue.Clear();
}

void DrawList::Add(const Renderer& renderer, bool opens) {
    Matrix4 place = renderer.transform().localToWorld();
    // Subtracted in doubles, before the matrix becomes floats: 100 km from the origin, floats lie
    // about 8 mm apart, and objects would jitter.
    place[3] -= glm::dvec4(ToGlm(eye), 0);
    mesh = &ChooseMesh(renderer, place);
    FindVisibleParts(renderer.transform().localToWorld());
    const glm::mat4 rows = glm::transpose(glm::mat4(place));
    DrawItem item;
    item.object = queue.Add({{rows[0], rows[1], rows[2]}, {renderer.object().layer, 0, 0, 0}});
    item.distance = float(glm::length(glm::dvec3(place[3])));
    item.opens = opens;
    // A mirroring scale such as (-1, 1, 1) has a negative determinant and turns the winding of the
    // triangles round.
    item.mirrored = glm::determinant(glm::dmat3(place)) < 0;
    item.mesh = &mesh->onCard();
    item.sortingOrder = renderer.sortingOrder;
    if (purpose == For::Depth && AddWholeMesh(renderer, item)) return;
    for (int i = 0; i < mesh->subMeshCount(); ++i) AddSubMesh(renderer, i, item);
}

// `place` is seen from the eye. Shadows are thrown by what the same camera shows.
const Mesh& DrawList::ChooseMesh(const Renderer& renderer, const Matrix4& place) const {
    if (!renderer.mesh) return LogMissing(renderer, "mesh"), MissingMesh();
    const Mesh* chosen = renderer.mesh.get();
    if (!chosen->coarser) return *chosen;
    // The cube root of how much the volume grows: a scale of (2, 2, 2) has the determinant 8 and
    // gives 2.
    const double scale = std::cbrt(std::abs(glm::determinant(glm::dmat3(place))));
    const glm::dvec4 centre = place * glm::dvec4(ToGlm(chosen->bounds().centre()), 1);
    const double nearest = std::max(glm::length(glm::dvec3(centre)) - chosen->bounds().radius() * scale, 0.0);
    // If 10 m of height fill 1000 pixels, a pixel is 0.01 m, and the next coarser mesh is taken
    // while the scaled difference is under 0.005 m. `nearest` is 0 when the eye is inside the
    // bounding sphere.
    const double pixel = camera->HeightSeenAt(nearest) / camera->pixelSize().y;
    while (chosen->coarser && chosen->difference * scale < pixel * unseen) chosen = chosen->coarser.get();
    return *chosen;
}

void DrawList::FindVisibleParts(const Matrix4& place) {
    visible.clear();
    const auto& parts = mesh->onCard().parts();
    // A mesh in one part isn't tested against the volume here: its part is kept if it has
    // triangles.
    const bool isSplit = parts.size() > 1 && volume;
    for (const MeshOnCard::Part& part : parts)
        if (part.piece(-1).count > 0 && (!isSplit || volume->Touches(part.bounds.MovedBy(place))))
            visible.push_back(&part);
}

void DrawList::AddParts(DrawItem item, int subMesh) {
    for (const MeshOnCard::Part* part : visible) {
        item.piece = &part->piece(subMesh);
        if (item.piece->count > 0) queue.Add(item);
    }
}

// One draw for all sub-meshes works only if their depth is plain and they cull alike. False means
// that nothing was queued, so Add goes on sub-mesh by sub-mesh.
bool DrawList::AddWholeMesh(const Renderer& renderer, DrawItem item) {
    const Cull cull = StateOf(MaterialOf(renderer, 0)).cull;
    for (int i = 0; i < mesh->subMeshCount(); ++i)
        if (!HasPlainDepth(MaterialOf(renderer, i)) || StateOf(MaterialOf(renderer, i)).cull != cull) return false;
    // Indexed by the value of Cull, so the order must match that enum.
    static const Material sides[] = {Material("Depth"), Material("DepthInside"), Material("DepthBothSides")};
    const Look& look = LookOf(sides[int(cull)]);
    item.values = look.values;
    item.shader = look.shader;
    item.program = Programs::For(*look.shader, 0, look.keywords);
    AddParts(item, -1);
    return true;
}

void DrawList::AddSubMesh(const Renderer& renderer, int subMesh, DrawItem item) {
    const Material& material = MaterialOf(renderer, subMesh);
    const bool depthOnly = purpose == For::Depth;
    if (depthOnly && !HasDepth(material)) return;
    const PropertyBlock &ofMaterial = renderer.block(subMesh), &ofRenderer = renderer.block();
    const bool isPlain = ofMaterial.IsEmpty() && ofRenderer.IsEmpty();
    // Values set on the renderer need a look of their own, since the cached one is made from the
    // material without them.
    const Look look = isPlain ? LookOf(material) : MakeLook(material, &ofMaterial, &ofRenderer);
    item.queue = look.queue;
    item.values = look.values;
    item.shader = look.shader;
    for (item.pass = 0; item.pass < (depthOnly ? 1 : look.shader->passCount()); ++item.pass) {
        // Of see-through things, distances alone come before all colours: then only the nearest surface shows.
        const bool isFirst = !depthOnly && item.queue >= DrawQueue::transparent &&
                             Programs::Pass(*look.shader, item.pass).state.colours == 0;
        // INT_MIN sorts ahead of the other orders, but only within the same queue.
        item.sortingOrder = isFirst ? INT_MIN : renderer.sortingOrder;
        item.program = Programs::For(*look.shader, item.pass, look.keywords, depthOnly);
        AddParts(item, subMesh);
    }
}

void DrawList::Add(const ExtraDrawing& drawing) {
    const Material& material = *drawing.material;
    if (purpose == For::Depth && !HasDepth(material)) return;
    const Look look = MakeLook(material, &drawing.values, nullptr);
    const Vector3 here = eye;
    DrawItem item;
    // The corners are given in the world, so the pose only moves them by minus the eye.
    item.object =
        queue.Add({{{1, 0, 0, -here.x}, {0, 1, 0, -here.y}, {0, 0, 1, -here.z}}, {float(drawing.layer), 0, 0, 0}});
    item.queue = look.queue;
    item.values = look.values;
    item.shader = look.shader;
    item.mesh = drawing.mesh ? &drawing.mesh->onCard() : nullptr;
    // Only the address is kept, so the drawing must live until Draw.
    item.extra = &drawing;
    // Without bounds the distance stays 0, which puts a see-through drawing after the farther ones
    // of its sorting order.
    if (!drawing.bounds.IsEmpty()) item.distance = float((drawing.bounds.centre() - eye).magnitude());
    item.program = Programs::For(*look.shader, 0, look.keywords, purpose == For::Depth);
    queue.Add(item);
}

const DrawList::Look& DrawList::LookOf(const Material& material) {
    if (const auto found = looks.find(&material); found != looks.end()) return found->second;
    // References into an unordered_map survive later insertions, so the result stays good until
    // Begin clears the looks.
    return looks.emplace(&material, MakeLook(material, nullptr, nullptr)).first->second;
}

DrawList::Look DrawList::MakeLook(const Material& material, const PropertyBlock* ofMaterial,
                                  const PropertyBlock* ofRenderer) {
    const Shader& shader = material.shader();
    const PropertyBlock* blocks[] = {ofMaterial, ofRenderer, &material, &Graphics::globals};
    return {&shader, material.queue(), Programs::KeywordBits(shader, &material), queue.values.Add(shader, blocks)};
}
