#include "engine/graphics/drawing/SceneDrawing.h"

#include <epoxy/gl.h>

#include "engine/frame/Clock.h"
#include "engine/graphics/Camera.h"
#include "engine/graphics/Graphics.h"
#include "engine/graphics/Light.h"
#include "engine/graphics/Lighting.h"
#include "engine/graphics/RenderTexture.h"
#include "engine/graphics/Renderer.h"
#include "engine/graphics/drawing/PassState.h"
#include "engine/graphics/drawing/Programs.h"
#include "engine/scene/SceneObject.h"

namespace {
constexpr int transparentQueue = 2500;

// As include/Engine.glsl declares it.
struct ViewBlock {
    glm::mat4 worldToScreen, screenToWorld, worldToView;
    glm::vec4 cameraPosition, pixels, planes, time;
    glm::vec4 sunDirection, sunLight, ambient;
};

struct Shared {
    GpuName view = GpuName::Make(GpuName::Kind::Buffer);
    GpuName objects = GpuName::Make(GpuName::Kind::Buffer);
    SurfaceValues values;
};
Shared& OnCard() {
    static Shared shared;
    return shared;
}

const Light* StrongestSun(int layers) {
    const Light* strongest = nullptr;
    for (const Light* light : Light::All())
        if (light->kind == LightKind::Sun && (light->layers & layers) &&
            (!strongest || light->strength > strongest->strength))
            strongest = light;
    return strongest;
}
}

SceneDrawing::SceneDrawing(Camera& camera)
    : camera(camera), target(camera.target ? *camera.target : Graphics::Picture()), eye(camera.transform().position()) {
    worldToScreen = camera.projection() * glm::mat4_cast(Inverse(camera.transform().rotation()));
}

void SceneDrawing::Run() {
    FindVisible();
    Sort();
    SendView();
    ClearTarget();
    Draw(0, transparentQueue);
    Draw(transparentQueue, INT_MAX);
    target.Resolve();
    OnCard().values.Clear();
}

void SceneDrawing::FindVisible() {
    for (const Renderer* renderer : Renderer::All()) {
        if (!renderer->mesh || !(Layer::Mask(renderer->object().layer) & camera.layers)) continue;
        AddItems(*renderer, renderer->transform().localToWorld());
    }
}

void SceneDrawing::AddItems(const Renderer& renderer, const Matrix4& toWorld) {
    Matrix4 place = toWorld;
    place[3] -= glm::dvec4(ToGlm(eye), 0);
    const glm::mat4 rows = glm::transpose(glm::mat4(place));
    const int object = int(objects.size());
    objects.push_back({{rows[0], rows[1], rows[2]}});
    const bool mirrored = glm::determinant(glm::dmat3(place)) < 0;
    const auto& materials = renderer.materials;
    for (int i = 0; i < renderer.mesh->subMeshCount(); ++i) {
        static const auto missing = std::make_shared<Material>("Missing");
        const Material* material = i < int(materials.size()) && materials[i] ? materials[i].get() : missing.get();
        const Shader& shader = material->shader();
        const PropertyBlock* blocks[] = {&renderer.block(i), &renderer.block(), material, &Graphics::globals};
        const SurfaceValues::Place values = OnCard().values.Add(shader, blocks);
        const std::uint64_t keywords = Programs::KeywordBits(shader, material);
        for (int pass = 0; pass < shader.passCount(); ++pass)
            items.push_back({material->queue(), renderer.sortingOrder, float(glm::length(place[3])),
                             Programs::For(shader, pass, keywords), values, renderer.mesh.get(), i, mirrored, &shader,
                             pass, object});
    }
}

bool SceneDrawing::Item::LooksLike(const Item& other) const {
    return std::tie(program, values, mesh, subMesh, mirrored, pass) ==
           std::tie(other.program, other.values, other.mesh, other.subMesh, other.mirrored, other.pass);
}

void SceneDrawing::Sort() {
    std::stable_sort(items.begin(), items.end(), [](const Item& a, const Item& b) {
        if (a.queue != b.queue) return a.queue < b.queue;
        if (a.queue >= transparentQueue)
            return std::tie(a.sortingOrder, b.distance, a.pass) < std::tie(b.sortingOrder, a.distance, b.pass);
        return std::tie(a.pass, a.program, a.values, a.mesh, a.subMesh, a.mirrored) <
               std::tie(b.pass, b.program, b.values, b.mesh, b.subMesh, b.mirrored);
    });
    for (const Item& item : items) sorted.push_back(objects[item.object]);
}

void SceneDrawing::SendView() {
    ViewBlock view;
    view.worldToScreen = worldToScreen;
    view.screenToWorld = glm::inverse(worldToScreen);
    view.worldToView = glm::mat4_cast(Inverse(camera.transform().rotation()));
    view.cameraPosition = glm::vec4(eye.ToVector3(), 1);
    view.pixels = {target.width(), target.height(), 1.0f / target.width(), 1.0f / target.height()};
    view.planes = {camera.nearPlane, camera.farPlane, camera.orthographicSize > 0, 0};
    view.time = {Clock::time, Clock::unscaledTime, Clock::frameStep, 0};
    const Light* sun = StrongestSun(camera.layers);
    view.sunDirection = glm::vec4(sun ? (sun->transform().forward() * -1).ToVector3() : Vector3(0, 1, 0), 0);
    view.sunLight = sun ? sun->colour.Linear() * float(sun->strength) : glm::vec4(0);
    view.ambient = Lighting::ambient.Linear() * float(Lighting::ambientStrength);

    Shared& shared = OnCard();
    glNamedBufferData(shared.view, sizeof view, &view, GL_STREAM_DRAW);
    glBindBufferBase(GL_UNIFORM_BUFFER, 0, shared.view);
    glNamedBufferData(shared.objects, std::int64_t(sorted.size() * sizeof(ObjectPose)), sorted.data(), GL_STREAM_DRAW);
    shared.values.Send();
}

void SceneDrawing::ClearTarget() {
    glBindFramebuffer(GL_FRAMEBUFFER, target.framebuffer());
    glViewport(0, 0, target.width(), target.height());
    glDisable(GL_SCISSOR_TEST);
    PassState().Apply();
    const glm::vec4 colour = camera.background.Linear();
    if (camera.clear <= CameraClear::Colour) glClearBufferfv(GL_COLOR, 0, &colour.x);
    if (camera.clear <= CameraClear::Depth) glClearBufferfi(GL_DEPTH_STENCIL, 0, 0, 0);
}

void SceneDrawing::Draw(int firstQueue, int endQueue) {
    Shared& shared = OnCard();
    for (std::size_t i = 0; i < items.size();) {
        const Item& item = items[i];
        std::size_t end = i + 1;
        while (end < items.size() && items[end].LooksLike(item)) ++end;
        if (item.queue >= firstQueue && item.queue < endQueue && item.program) {
            glUseProgram(item.program);
            Programs::Pass(*item.shader, item.pass).state.Apply(item.mirrored);
            shared.values.Bind(*item.shader, item.values);
            glBindVertexArray(item.mesh->vertexArray());
            glBindVertexBuffer(1, shared.objects, 0, sizeof(ObjectPose));
            const Mesh::Piece piece = item.mesh->piece(item.subMesh);
            glDrawElementsInstancedBaseInstance(
                GL_TRIANGLES, piece.count, item.mesh->hasShortIndices() ? GL_UNSIGNED_SHORT : GL_UNSIGNED_INT,
                reinterpret_cast<const void*>(piece.firstByte), int(end - i), unsigned(i));
        }
        i = end;
    }
}
