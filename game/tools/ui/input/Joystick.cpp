/*
 * Turns the pull of a finger into an axis value and moves the rod along with it. OnDown stores
 * where the touch began, OnHold measures from there and sets both rod and axis, and OnUp zeroes
 * the axis at once, while OnFrame lets the rod glide back.
 */
#include "game/tools/ui/input/Joystick.h"

#include <algorithm>
#include <cmath>

#include "engine/canvas/ImageElement.h"
#include "engine/canvas/RectTransform.h"
#include "engine/frame/Clock.h"
#include "engine/math/Motion.h"
#include "game/tools/core/scene/TransformUtility.h"
#include "game/tools/ui/Look.h"

DEFINE_FIELDS(Joystick, radius, outerRadius, horizontal, vertical, splitAxis, noDeadZone, joystickRod, joystickImage)
COMPONENT(Joystick)

namespace {
constexpr Vector2 centre{0.5f, 0.5f};
}

void Joystick::SetEnabled(bool on) {
    isUsable = on;
    if (joystickImage) joystickImage->colour.a = on ? 1 : Look::faded;
}

bool Joystick::IsInside(Vector2 position) const { return glm::length(joystickRod->ToLocal(position)) <= radius; }

void Joystick::OnDown(const DownData& data) {
    if (!isUsable) return onInputDisabled();
    holding = true;
    // Pulls count from here, not from the middle, so grabbing the knob off its centre gives no
    // pull yet.
    touchStart = object().Get<RectTransform>()->ToLocal(data.position);
}

void Joystick::OnHold(const HoldData& data) {
    if (!isUsable || !holding) return;
    Vector2 pull = object().Get<RectTransform>()->ToLocal(data.position) - touchStart;
    // Zeroes the weaker component; when both are equal, x goes.
    if (splitAxis) (std::abs(pull.x) > std::abs(pull.y) ? pull.y : pull.x) = 0;
    pull *= Vector2(horizontal, vertical);
    // The finger may leave the ring, the rod may not: with an outerRadius of 100 a pull of 150
    // counts as 100.
    const float length = glm::length(pull), shown = std::min(length, outerRadius);
    const Vector2 direction = length > 0.00001f ? pull / length : Vector2(0);
    PlaceRod(direction * shown);
    axis = direction * Response(shown);
}

// Gentle around the middle
float Joystick::Response(float pull) const {
    if (!noDeadZone && pull < 0.3f * outerRadius) return 0;
    const float dead = noDeadZone ? 0 : 0.3f;  // not a share: it jumps to 0.09 at the end of the dead zone
    const float share = (pull - dead) / (outerRadius - dead);
    // With noDeadZone and an outerRadius of 100, a pull of 50 gives 0.5 * 0.5 = 0.25.
    return std::min(share * share, 1.0f);
}

void Joystick::OnUp(const ClickData&) {
    holding = false;
    axis = Vector2(0);
}

void Joystick::OnFrame() {
    if (holding) return;
    const float seconds = float(Clock::unscaledFrameStep);
    Vector2 place = TransformUtility::GetPositionByPivots(*joystickRod, centre, centre);
    // SmoothDamp keeps its speed in rodVelocity from one frame to the next.
    for (const int way : {0, 1}) place[way] = SmoothDamp(place[way], 0, rodVelocity[way], 0.05f, seconds);
    PlaceRod(place);
}

void Joystick::PlaceRod(Vector2 place) { TransformUtility::SetPositionByPivots(*joystickRod, place, centre, centre); }
