/*
 * Steers the camera around the build: a standing one is slid along its height, a lying one along
 * its length. Each frame sets the framing, applies the inputs, keeps the focus and the camera off
 * the floor, and only then places the camera. Initialize must come first, since the other steps
 * read screenInputs.
 */
#include "game/screens/build/BuildCamera.h"

#include <algorithm>

#include "engine/canvas/RectTransform.h"
#include "engine/input/Input.h"
#include "game/screens/build/BayFloor.h"
#include "game/ships/cameras/GameCamera.h"
#include "game/tools/ui/screens/ScreenInputs.h"

COMPONENT(BuildCamera)

namespace {
constexpr double standingHeight = 7, lyingMiddle = 66;      // of the focus, metres
constexpr double lowest = 1, highest = 125, longest = 132;  // the heights above the floor
constexpr float clearMovement = 0.05f;                      // of the screen's width
}

void BuildCamera::Initialize(ScreenInputs& inputs) {
    screenInputs = inputs;
    Reset(true);
}

void BuildCamera::Reset(bool vertical) {
    cam->Initialize(*screenInputs, 26, 6, 50, {10, 140, 0});
    OnBuildModeChange(vertical, {});
}

void BuildCamera::OnBuildModeChange(bool vertical, const Bounds& build) {
    cam->focusPoint = vertical ? Double3(0, standingHeight, 0) : Double3(lyingMiddle, lyingHeight, 0);
    // An empty build, as Reset passes it, keeps the default focus. Otherwise the focus goes to the
    // middle of the build, with x held between 0 and 132.
    if (!build.IsEmpty()) cam->focusPoint = {std::clamp(build.centre().x, 0.0, longest), build.centre().y, 0};
}

// The camera stands behind the focus, against its view: looking down with forward y at -0.5 from
// 26 m away, it is 13 m above the focus.
double BuildCamera::WantedHeight() const {
    return cam->focusPoint.y - cam->cameraHolder->transform.forward().y * cam->distance;
}

void BuildCamera::ApplyInputsAndPositionCamera(bool vertical, bool applyInputs) {
    Frame();
    if (applyInputs) {
        if (!screenInputs->inputStart.empty()) touchStartPosition = screenInputs->inputStart.front().position;
        // Sliding takes a drag with two touches held. As soon as that ends, turning is locked
        // again for the next one.
        if (screenInputs->drag && screenInputs->inputStay.size() >= 2) Slide(vertical);
        else rotationUnlocked = false;
        cam->ApplyInputs(false);
    }
    // Done without inputs too, because the floor may have risen under a focus that didn't move.
    cam->focusPoint.y = std::max(cam->focusPoint.y, floor->height() + lowest);
    cam->PreventGroundClipping_Simple(floor->height());
    cam->PositionCamera(false);
}

void BuildCamera::Frame() {
    const Rect free = framingCenter->WorldRect();
    // The middle of the free area as a share of the screen: from x 400 and 1200 wide, on 1920
    // pixels, it is 1000 / 1920, about 0.52.
    cam->framingCenter = {(free.x + free.width / 2) / float(Screen::width()),
                          (free.y + free.height / 2) / float(Screen::height())};
}

void BuildCamera::Slide(bool vertical) {
    // Makes the drag independent of the resolution: at 1920x1080 the factor is 1/3, so 30 pixels
    // count as 10.
    const Vector2 drag = screenInputs->drag->delta * (1000.f / float(Screen::width() + Screen::height()));
    // From further away the same drag goes further: at a distance of 60 the pace is 2.
    const double pace = (cam->distance + 60) / 60;
    Double3& focus = cam->focusPoint;
    if (!vertical) {
        const double way = drag.x * 0.035 * pace;
        // Seen from the other side, x runs the other way across the screen, so the sign turns with
        // the view.
        focus.x = std::clamp(focus.x + (cam->cameraHolder->transform.forward().z >= 0 ? way : -way), 0.0, longest);
        return;
    }
    focus.y = std::clamp(focus.y + drag.y * 0.08 * pace, floor->height() + lowest, floor->height() + highest);
    // Turning begins only when the second touch is more than 5% of the width aside of the start,
    // 96 pixels of 1920, so that a slide up or down doesn't sway the view. The frame that unlocks
    // it doesn't turn yet.
    const float aside = std::abs(screenInputs->inputStay[1].position.x - touchStartPosition.x);
    if (rotationUnlocked) cam->ApplyRotation(-drag.x, 0);
    else if (aside > clearMovement * float(Screen::width())) rotationUnlocked = true;
}
