/*
 * Makes pictures of parts for icons. A part is created for the picture, posed, moved to the icon
 * layer, framed by a camera that looks along parallel lines, drawn under the studio light and
 * destroyed. The CreateIcon methods differ in where the part comes from and whether the result is
 * kept, and they end in RenderPartIcon. PositionCamera must come before Render, which uses the
 * camera as it stands.
 */
#include "game/ships/icons/IconRenderer.h"

#include "engine/graphics/Camera.h"
#include "engine/graphics/DirectDrawing.h"
#include "engine/graphics/Graphics.h"
#include "engine/graphics/LineStrip.h"
#include "engine/graphics/Material.h"
#include "engine/graphics/SkinnedRenderer.h"
#include "engine/log/Log.h"
#include "game/ships/icons/IconLight.h"
#include "game/ships/icons/PartPose.h"
#include "game/ships/parts/Part.h"
#include "game/ships/parts/PartsLoader.h"

COMPONENT(IconRenderer)

IconRenderer::IconRenderer() { main = this; }
IconRenderer::~IconRenderer() = default;

void IconRenderer::OnCreated() {
    cam = object().AddChild("Icon Camera").Add<Camera>([](Camera& camera) {
        camera.layers = Layer::Mask(Layer::PartIcon);
        camera.clear = CameraClear::Colour;
    });
    // The camera draws when Render asks for it, not with each frame.
    cam->SetEnabled(false);
    light = std::make_unique<IconLight>(object());
}

Icon IconRenderer::CreateIcon_UseCache(const std::string& name, bool showArrows, Vector2 size) {
    const auto known = iconCache.find({name, showArrows});
    if (known != iconCache.end()) return known->second;
    // The right side runs first, so a failure while drawing leaves no empty entry in the cache.
    return iconCache[{name, showArrows}] = CreateIcon_NoCache(name, showArrows, size);
}

Icon IconRenderer::CreateIcon_NoCache(const std::string& name, bool showArrows, Vector2 size) {
    if (const Part* known = PartsLoader::main->Find(name)) return CreateIcon_NoCache(*known, showArrows, size);
    return RenderPartIcon(PartsLoader::main->CreatePart(name), showArrows, size);
}

Icon IconRenderer::CreateIcon_NoCache(const Part& from, bool showArrows, Vector2 size) {
    // Without graphics the name is all an icon can have, so no copy of the part is made.
    if (!Graphics::IsRunning()) return {nullptr, from.GetDisplayName()};
    return RenderPartIcon(PartsLoader::CreatePart(from), showArrows, size);
}

// Takes the part over and destroys it, so callers hand in one made for this purpose.
Icon IconRenderer::RenderPartIcon(Part& part, bool showArrows, Vector2 size) {
    Icon icon{nullptr, part.GetDisplayName()};
    if (Graphics::IsRunning()) {
        const PartPose pose = PartPose::Take(part, showArrows);
        SetIconLayer(part.object());
        PositionCamera(part.object(), pose.cameraTurn, size, true, pose.lightTurn, 1);
        icon.texture = Render(int(size.x), int(size.y));
    }
    // At once, because a part left on the icon layer would show up in the next picture.
    part.object().DestroyNow();
    return icon;
}

void IconRenderer::SetIconLayer(SceneObject& object) {
    // Collider meshes keep their layer, which the icon camera does not draw.
    if (object.layer != Layer::ColliderMesh) object.layer = Layer::PartIcon;
    for (SceneObject* child : object.children()) SetIconLayer(*child);
}

namespace {
// What the camera sees of a mesh, measured along its own axes.
void AddMeshBounds(Bounds& bounds, const Renderer& renderer, const Matrix4& toCamera) {
    const glm::mat4 place(toCamera * renderer.transform().localToWorld());
    // Begins inside out, so the first point sets both ends. A mesh without points stays that way
    // and is left out below.
    Vector3 lowest(INFINITY), highest(-INFINITY);
    for (const Vector3& position : renderer.mesh->data().positions) {
        // Each point is turned into the camera's axes. Turning a finished box instead would make
        // the frame too wide for slanted parts.
        const Vector3 seen(place * glm::vec4(position, 1));
        lowest = glm::min(lowest, seen);
        highest = glm::max(highest, seen);
    }
    if (lowest.x <= highest.x) bounds.Add({Double3(lowest), Double3(highest)});
}
}

void IconRenderer::PositionCamera(SceneObject& subject, const Double3& cameraTurn, Vector2 size, bool hasMinimum,
                                  const Double3& lightTurn, double intensity) {
    const std::vector<Renderer*> renderers = subject.GetAllBelow<Renderer>();
    if (renderers.empty()) throw std::runtime_error(subject.name + " has no mesh renderers");
    // The camera needs its turn before anything is measured, since the bounds are taken in its
    // axes.
    cam->transform().SetPose(subject.transform.position(), FromEuler(cameraTurn));
    light->SetSun(lightTurn, intensity);

    Bounds bounds;
    for (const Renderer* renderer : renderers) {
        if (!renderer->IsEnabled() || dynamic_cast<const SkinnedRenderer*>(renderer)) continue;  // people sit inside
        if (dynamic_cast<const LineStrip*>(renderer)) continue;                                  // between other things
        if (renderer->mesh) AddMeshBounds(bounds, *renderer, cam->transform().worldToLocal());
        else Log::Error("Mesh is null on " + subject.name);
    }
    // With nothing to measure, a single point at the origin keeps size and centre defined.
    if (bounds.IsEmpty()) bounds.Add(Double3::zero);
    const Double3 seen = bounds.size(), middle = bounds.centre();
    // Half the height of the view, with 5 % to spare. A part 4 wide and 2 high in a 200 by 100
    // picture needs max(4 / 2, 2) * 0.5 * 1.05 = 1.05.
    cam->orthographicSize = std::max(seen.x / (size.x / size.y), seen.y) * 0.5 * 1.05;
    // Small parts are not blown up to fill the picture, they look small.
    if (hasMinimum) cam->orthographicSize = std::max(cam->orthographicSize, 0.7);
    // One unit in front of the part's bounding sphere stays free, which clears the near plane. The
    // far plane lies as much behind it.
    const double distance = bounds.radius() + 1;
    cam->nearPlane = 0.1;
    cam->farPlane = distance * 2;
    // The middle is known in the camera's axes, so its rotation brings it back to the world's
    // before the camera moves.
    cam->transform().SetPosition(cam->transform().position() +
                                 cam->transform().rotation() * (middle - Double3::forward * distance));
}

std::shared_ptr<RenderTexture> IconRenderer::Render(int width, int height, const Colour& background,
                                                    std::shared_ptr<RenderTexture> texture) {
    static const Material finish("FinishIcon");
    // The drawing target is kept between calls and made anew when the size changes.
    if (!scene || scene->width() != width || scene->height() != height)
        scene = std::make_shared<RenderTexture>(width, height, PixelFormat::Rgba16F,
                                                RenderTexture::Options{.samples = 4, .stencil = false});
    if (!texture)
        texture = std::make_shared<RenderTexture>(width, height, PixelFormat::Colour8,
                                                  RenderTexture::Options{.depth = false});
    texture->edge = Texture::Edge::Clamp;
    cam->target = scene;
    cam->background = background;
    light->During([&] { cam->Render(); });
    cam->target = nullptr;
    // Brings the multisampled float picture into the 8-bit texture that the caller gets.
    FullScreen::Draw(*scene, *texture, finish);
    return texture;
}
