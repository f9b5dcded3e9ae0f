// What helps to come alongside: the reticle on the target, and the view out of the own docking port.
#pragma once

#include "engine/math/Double3.h"
#include "engine/scene/ComponentType.h"

class DockingCameraView;
class ISelectable;
class Player;
class RectTransform;
class TargetReticle;

class DockingInterface : public Component {
public:
    static DockingInterface& AddTo(RectTransform& hud);

    void SetCameraActive(bool on);  // with its panel
    void SetTargetInfoActive(bool hasTarget);
    void DrawDockingTarget(const Player& player, const ISelectable& target, bool withArrows);
    void HideTarget();
    void DrawDockingCam(const Player& player, const ISelectable* target);  // also on the map

    // Of the player against the target, as the pilot sees it: to the right, up, and away from it. m/s, in the scene's
    // frame like everything it takes.
    static Double3 GetDockingVelocity(const Double3& fromPlayerToTarget, const Double3& viewUp,
                                      const Double3& targetVelocity);

private:
    Ref<DockingCameraView> dockingCamera;
    Ref<TargetReticle> arrowDrawer;
};
