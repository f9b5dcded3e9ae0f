// The orbit camera of every scene: circles a focus point, turned by drag and stick, zoomed by wheel and fingers,
// and shows the point where its owner wants it on the screen. The owner sets the focus and asks for one update a frame.
//
// A chain of objects: space (what the angles are measured in) > holder (the angles) > shake > lens.
#pragma once

#include "engine/math/Double3.h"
#include "engine/scene/SceneObject.h"

class Camera;
class ScreenInputs;

struct CameraUpdate {
    bool applyInputs = true;
    bool zeroDistance = false;  // it stands in the focus point
    bool keepAboveGround = false;
};

class GameCamera : public Component {
public:
    static GameCamera& AddTo(Scene& scene, std::string name);  // with its whole chain, on the space

    Ref<Camera> cam;
    Ref<SceneObject> cameraSpace, cameraHolder, shakeHolder;
    Ref<ScreenInputs> screenInputs;

    // Where it looks, in the scene
    Double3 focusPoint;
    double distance = 25, minDistance = 1, maxDistance = 1e5;
    double minVerticalAngle = -85, maxVerticalAngle = 85;  // degrees

    // Where the focus shows: parts of the screen from its lower left corner. Glides to the target.
    Vector2 framingCenter{0.5f}, targetFramingCenter{0.5f};

    // Angles: pitch, yaw and roll in degrees. A distance below the limits means: not chosen yet.
    void Initialize(ScreenInputs& inputs, double distance, double minDistance, double maxDistance,
                    const Double3& angles);

    // Once a frame: one of these two, or their parts for owners with inputs of their own.
    void RunUpdate_AndApplyInputs(CameraUpdate how);
    void PositionCamera(bool keepAboveGround);

    void ApplyInputs(bool zeroDistance);
    void ApplyRotation(double x, double y);           // degrees of input, before sensitivity
    void PreventGroundClipping_Simple(double floor);  // which is level; its height

private:
    Vector2 RotationInput() const;
    Double3 AboveGround(const Double3& place, double distance) const;

    Vector2 framingCenterVelocity{0};
    double clipDistance = std::numeric_limits<double>::max();
};
