/*
 * Shows the view out of a rocket's free docking port in a small picture, with speed and distance
 * beside it. ToggleCamera makes or drops the textures; DrawDockingCam then decides between a clear
 * picture, noise, and noise with words over it, and asks for a drawing when the picture is clear.
 * That drawing runs later, in a callback of the world camera: two cameras fill light, and finish
 * turns it into renderTexture. Whether renderTexture is set also tells the methods that the view
 * is on.
 */
#include "game/screens/flight/targets/DockingCameraView.h"

#include <algorithm>
#include <cmath>

#include "engine/graphics/Camera.h"
#include "engine/graphics/DirectDrawing.h"
#include "engine/graphics/Graphics.h"
#include "engine/graphics/Material.h"
#include "engine/graphics/Renderer.h"
#include "game/screens/flight/GameManager.h"
#include "game/screens/flight/HudPlaces.h"
#include "game/screens/flight/cameras/RendererExcluder.h"
#include "game/ships/cameras/WorldCameras.h"
#include "game/ships/parts/gear/DockingPort.h"
#include "game/ships/rockets/Rocket.h"
#include "game/ships/rockets/TargetQueries.h"
#include "game/space/world/WorldView.h"
#include "game/tools/core/numbers/Units.h"
#include "game/tools/localisation/Loc.h"

COMPONENT(DockingCameraView)

namespace {
constexpr int pixels = 512;
constexpr float pictureSide = 220, inset = 10;
constexpr double behindPort = 2;  // metres from the port's face back to the lens

// Places a text to the right of the picture: its left edge lies at 220 + 2 * 10 + 10 = 250. The
// shift by height is counted from where Fill puts it, so it has to come after.
TextElement& AddText(RectTransform& panel, float height, const Caption& text = "") {
    TextElement& made = Make::Text(panel, text, Look::second);
    made.rect().Fill(pictureSide + 2 * inset + 10, 0, inset, 0);
    made.lines = TextElement::Lines::Top;
    made.rect().SetAnchoredPosition(made.rect().anchoredPosition() - Vector2(0, height));
    return made;
}
}

DockingCameraView& DockingCameraView::AddTo(RectTransform& hud) {
    RectTransform& panel = Make::Panel(hud, HudPlaces::dockingCamera.landscape, HudPlaces::dockingCamera.portrait);
    panel.object().name = "Docking Camera";
    DockingCameraView& made = panel.object().Add<DockingCameraView>();
    made.Build(panel);
    // Off until ToggleCamera wakes it; the textures are made there too, so a view that stays shut
    // holds none.
    panel.object().SetActive(false);
    return made;
}

void DockingCameraView::Build(RectTransform& panel) {
    dockingCameraContainer = Make::Area(panel);
    dockingCameraContainer->Pin(Corner::left, {inset, 0}, Vector2(pictureSide));
    dockingCameraRawImage = Make::Image(*dockingCameraContainer, Sprite::Box(Look::tileRadius), {});
    RectTransform& missing = Make::Area(*dockingCameraContainer);
    Make::Image(missing, Sprite::Box(Look::tileRadius), Look::ink.WithAlpha(0.5f));  // words are read over noise
    Make::Icon(missing, "part-dock", 72).rect().Pin(Corner::top, {0, 20}, {72, 72});
    TextElement& why = Make::Text(missing, Loc::No_Free_Docking_Port, Look::small);
    why.rect().Fill(inset, inset, inset, 100);
    why.align = TextElement::Align::Centre;
    noDockingPortInfoContainer = missing;
    velocityText = AddText(panel, 20);
    distanceText = AddText(panel, 110);
    // At the same height as the velocity, since ToggleHasTarget shows one or the other.
    noTargetText = AddText(panel, 20, Loc::No_Target_Set).rect();
    noiseMaterial = std::make_shared<Material>("UI/NoReception");
}

// The cameras sit on the flight's camera object and not on this panel, so they would keep their
// target after the view is gone.
void DockingCameraView::OnDestroyed() { DisableCamera(); }

// On and off

void DockingCameraView::ToggleCamera(bool on) {
    object().SetActive(on);
    on ? EnableCamera() : DisableCamera();
}

void DockingCameraView::EnableCamera() {
    // A second call while the view is on changes nothing. Without the flight's cameras or running
    // graphics renderTexture stays null, and DrawDockingCam asks for no picture.
    if (renderTexture || !GameManager::main->cameras || !Graphics::IsRunning()) return;
    // Floats keep light brighter than 1 until finish applies exposure and tone mapping; only the
    // result goes into the plain colour texture.
    light = std::make_shared<RenderTexture>(pixels, pixels, PixelFormat::Rgba16F, RenderTexture::Options{});
    renderTexture = std::make_shared<RenderTexture>(
        TextureLayout{.format = PixelFormat::Colour8, .width = pixels, .height = pixels, .mipmaps = true});
    renderTexture->edge = Texture::Edge::Clamp;
    finish = std::make_shared<Material>("Hidden/PostProcess/Composite");
    finish->SetKeyword("GRADE_ON");
    finish->SetKeyword("TONEMAP_ACES");
    finish->Set("_Exposure", 1.2);
    // Made when there are none yet and kept when the view goes off, as DisableCamera takes away
    // their target and not the cameras.
    if (!dockingCamera.holder) dockingCamera = DockingCameras::AddTo(GameManager::main->cameras->object());
    dockingCamera.worldCamera->target = dockingCamera.scaledWorldCamera->target = light;
}

void DockingCameraView::DisableCamera() {
    if (!renderTexture) return;
    // The image and the cameras let go first, so that dropping the two pointers below leaves
    // nothing here that holds the textures.
    dockingCameraRawImage->texture = nullptr;
    for (const auto& camera : {dockingCamera.worldCamera, dockingCamera.scaledWorldCamera})
        if (camera) camera->target = nullptr;
    renderTexture = light = nullptr;
}

// Texts

void DockingCameraView::ToggleHasTarget(bool hasTarget) {
    velocityText->object().SetActive(hasTarget);
    distanceText->object().SetActive(hasTarget);
    noTargetText->object().SetActive(!hasTarget);
}

void DockingCameraView::SetTexts(double speed, double distance) {
    velocityText->text = Loc::Velocity().ToString() + ": " + Units::ToSpeedString(speed);
    distanceText->text = Loc::Distance().ToString() + ": " + Units::ToDistanceString(distance);
}

// The picture

std::optional<double> DockingCameraView::ShouldShowNoise(const Player& player) {
    const double distance =
        (GameManager::main->worldCamera().cam->transform().position() - TargetPositions::InScene(player.GetLocation()))
            .magnitude();
    // Height and distance are in metres. The vertical speed keeps its sign, so a sinking ship
    // passes this test as well as a resting one.
    const bool isSilent =
        player.location->GetHeightFromTerrain() < 500 && player.location->VerticalVelocity() < 3 && distance >= 100;
    // At 250 m the strength is 250 / 1000 = 0.25, and from 1000 m on it stays at 1. It starts at
    // 0.1, because nearer than 100 m there is no noise.
    return isSilent ? std::optional(std::min(distance / 1000, 1.0)) : std::nullopt;
}

void DockingCameraView::DrawDockingCam(const Player& player, const std::optional<Double3>& target) {
    const auto* rocket = dynamic_cast<const Rocket*>(&player);
    dockingCameraContainer->object().SetActive(rocket);
    if (!rocket) return;
    const DockingPort* port = DockingQueries::GetFreeDockingPort(*rocket, target);
    noDockingPortInfoContainer->object().SetActive(!port);
    // A missing port counts as full noise. An empty value therefore means that there is a port,
    // which the dereference in the last line relies on.
    const std::optional<double> noise = port ? ShouldShowNoise(player) : std::optional(1.0);
    if (noise) noiseMaterial->Set("_Intensity", *noise);
    // Noise comes from its material alone, without a texture; the clear picture needs the texture
    // and no material of its own.
    dockingCameraRawImage->material = noise ? noiseMaterial : nullptr;
    dockingCameraRawImage->texture = noise ? nullptr : renderTexture;
    if (!noise && renderTexture) AskForPicture(*port);
}

// With the flight's own cameras, when planets and air stand where they see them.
void DockingCameraView::AskForPicture(const DockingPort& port) {
    // One request stands until the callback has run; further calls before that are dropped, and
    // the port of the first one is drawn.
    if (std::exchange(isAsked, true)) return;
    // View and port can both be destroyed between the request and the drawing, so the callback
    // holds Refs and checks them.
    GameManager::main->worldCamera().cam->BeforeNextDrawing(
        [view = Ref<DockingCameraView>(*this), from = Ref<const DockingPort>(port)] {
            if (!view) return;
            // Cleared before the port is checked, or a port lost in the meantime would block later
            // pictures.
            view->isAsked = false;
            if (from && view->renderTexture) view->Render(*from);
        });
}

// From a little behind the port, which doesn't stand in its own way. Upright as the pilot's view is: his keys move the
// ship the same way in both.
void DockingCameraView::Render(const DockingPort& port) {
    const Transform& eye = port.transform();
    // The port's up axis leads out of it and becomes the way the cameras look; the world view's up
    // only settles the roll.
    const Rotation direction = LookRotation(eye.up(), WorldView::main->up);
    const std::vector<Renderer*> own = port.renderers();
    dockingCamera.excluder->excludeRenderers.assign(own.begin(), own.end());
    Camera &near = *dockingCamera.worldCamera, &far = *dockingCamera.scaledWorldCamera;
    near.transform().SetPose(eye.position() - eye.up() * behindPort, direction);
    // The far camera stays where the flight's own scaled camera is and takes over the direction
    // alone; the step back from the port is for the near one.
    far.transform().SetPose(GameManager::main->cameras->scaledWorldCamera->transform().position(), direction);
    // A port of size 1 with scale (1, 1, 1), a vector 1.73 long, gives atan(0.87) = 40.9 degrees,
    // and three quarters of that are 30.7. Wider ports see more.
    near.fieldOfView = far.fieldOfView = 0.75 * std::atan(0.5 * port.size * eye.localScale().magnitude()) / degrees;
    // Far before near, as both fill the same target and the near things belong in front.
    far.Render();
    near.Render();
    FullScreen::Draw(*light, *renderTexture, *finish);
    renderTexture->MakeMipmaps();  // it is shown smaller
}
