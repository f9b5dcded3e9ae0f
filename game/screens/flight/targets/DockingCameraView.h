// The view out of the player's own docking port, in a small picture; noise where there is none.
#pragma once

#include <memory>
#include <optional>

#include "engine/math/Double3.h"
#include "engine/scene/ComponentType.h"
#include "game/screens/flight/cameras/DockingCameras.h"

class DockingPort;
class ImageElement;
class Material;
class Player;
class RectTransform;
class RenderTexture;
class TextElement;

class DockingCameraView : public Component {
public:
    static DockingCameraView& AddTo(RectTransform& hud);  // off

    void ToggleCamera(bool on);  // with the whole panel
    void ToggleHasTarget(bool hasTarget);
    void SetTexts(double relativeSpeed, double distance);
    // Every frame while it is on: out of the port that faces the target's place in the scene
    void DrawDockingCam(const Player& player, const std::optional<Double3>& target);

    // How strong the noise is: a ship at rest near the ground, seen from far away, sends no picture.
    static std::optional<double> ShouldShowNoise(const Player& player);

    void OnDestroyed() override;

private:
    void Build(RectTransform& panel);
    void EnableCamera();
    void DisableCamera();
    void AskForPicture(const DockingPort& port);
    void Render(const DockingPort& port);

    Ref<RectTransform> dockingCameraContainer, noDockingPortInfoContainer, noTargetText;
    Ref<ImageElement> dockingCameraRawImage;
    Ref<TextElement> distanceText, velocityText;
    std::shared_ptr<Material> noiseMaterial, finish;
    std::shared_ptr<RenderTexture> light, renderTexture;  // as the cameras see it, and as it is shown
    DockingCameras dockingCamera;
    bool isAsked = false;  // for the picture of this frame
};
