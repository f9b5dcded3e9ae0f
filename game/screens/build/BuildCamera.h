// The camera of the building bay: circles the build, slides along it with two fingers, and stays above the floor.
#pragma once

#include "engine/math/Bounds.h"
#include "engine/scene/ComponentType.h"

class BayFloor;
class GameCamera;
class RectTransform;
class ScreenInputs;

class BuildCamera : public Component {
public:
    static constexpr double lyingHeight = 12;  // metres: so high lies a build on its side

    Ref<GameCamera> cam;
    Ref<BayFloor> floor;
    Ref<RectTransform> framingCenter;  // the part of the screen in whose middle the focus shows

    void Initialize(ScreenInputs& inputs);
    void Reset(bool vertical);  // as in an empty bay: the painted circle, and the open gate behind
    void OnBuildModeChange(bool vertical, const Bounds& build);  // which stays in view
    double WantedHeight() const;                                 // whatever is in the way
    void ApplyInputsAndPositionCamera(bool vertical, bool applyInputs);

private:
    void Slide(bool vertical);
    void Frame();

    Ref<ScreenInputs> screenInputs;
    Vector2 touchStartPosition{0};
    bool rotationUnlocked = false;  // two fingers turn it only after a clear movement to the side
};
